import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, forbidden, refused, type SandboxService } from '../service'
import { commodityWithId } from '../world/commodities'
import { placeWithId } from '../world/places'
import { hasPartIn, kept, type Role, type Trader, type World } from '../world/world'
import { isMobile } from './one-time-codes'
import { traderItem, virtualAccountOf, withChanges } from './trader-documents'

const pageSize = 10

/** The demo's buyer knows two suppliers from a paper list, without their numbers. */
const withoutNumber = kept((world) => {
  const [buyer] = world.traders
  return new Set(buyer && world.partiesOf(buyer).slice(3, 5))
})

/** What is still to be paid between a trader and each of his counterparties. */
function duesOf(world: World, trader: Trader) {
  const dues = new Map<string, number>()
  for (const order of world.ordersOf(trader)) {
    const partyId = order.caId === trader.id ? order.laId : order.caId
    dues.set(partyId, (dues.get(partyId) ?? 0) + world.unsettledAmount(order))
  }
  return dues
}

/** The latest first. */
function partiesOf(world: World, trader: Trader) {
  const own = world.partnerships.filter((partnership) => hasPartIn(trader, partnership))
  const since = new Map(own.map((one) => [one.caId === trader.id ? one.laId : one.caId, one.since]))
  return world.partiesOf(trader).sort((one, other) => since.get(other.id)! - since.get(one.id)!)
}

/** What a test changes in his profile shows wherever he is a counterparty. */
const partyDocument = (world: World, party: Trader, dues: object) =>
  withChanges(party, 'profile', {
    ...traderItem(party),
    ...(withoutNumber(world).has(party) && { username: '', has_invalid_number: true }),
    // Two of three suppliers can be paid through an account at the operator's bank.
    virtual_account: party.role === 'la' ? virtualAccountOf(party, Number(party.id) % 3 > 0) : null,
    ...dues,
  })

/** As the lists bring a counterparty. */
const partyItem = (world: World, party: Trader, due = 0) =>
  partyDocument(world, party, { pending_amount: due.toFixed(1) })

function showProfile({ world, trader, params }: Ask) {
  const party = world.partiesOf(trader).find(({ id }) => id === params.id)
  if (!party) return refused('This trader is not among your counterparties')
  const document = partyDocument(world, party, { total_due: duesOf(world, trader).get(party.id) ?? 0 })
  // Who was asked for isn't repeated.
  return done({ ...document, user_id: undefined })
}

const partnershipOf = (trader: Trader, party: Trader, partyRole: Role) =>
  partyRole === 'la' ? { caId: trader.id, laId: party.id } : { caId: party.id, laId: trader.id }

/** Buyers have suppliers, suppliers have buyers. */
const listOf =
  (role: Role) =>
  ({ world, trader, query }: Ask) => {
    if (trader.role === role) return refused('You trade with the other side')
    const wanted = (query.search ?? '').trim().toLowerCase()
    const dues = duesOf(world, trader)
    const found = partiesOf(world, trader).filter((party) => {
      const names = [party.name, party.businessName, party.mobile]
      return (
        names.some((name) => name.toLowerCase().includes(wanted)) &&
        (!query.commodity || party.commodityIds.includes(Number(query.commodity))) &&
        (!query.district_id || party.placeId === query.district_id) &&
        (!query.due_amount || (dues.get(party.id) ?? 0) > 0 === (query.due_amount === 'True'))
      )
    })
    const start = (Math.max(Number(query.page) || 1, 1) - 1) * pageSize
    const page = found.slice(start, start + pageSize)
    return done({
      count: found.length,
      next: start + pageSize < found.length ? String(start / pageSize + 2) : null,
      previous: start > 0 ? String(start / pageSize) : null,
      results: page.map((party) => partyItem(world, party, dues.get(party.id))),
    })
  }

function lookUp({ world, trader, query }: Ask) {
  const found = world.traderWithMobile(query.mobile ?? '')
  if (!found) return refused('Nobody is registered with this number')
  const isParty = found === trader || world.partiesOf(trader).includes(found)
  const message = found === trader ? 'This is your own number' : 'This number is among your counterparties already'
  return done({ ...partyItem(world, found), is_party: isParty }, isParty ? message : '')
}

function link({ world, trader, body }: Ask) {
  const party = world.traderWithId(getMapCheckedString(body, 'cp_id'))
  const role = getMapCheckedString(body, 'add_as_role')
  if (!party || party === trader || (role !== 'ca' && role !== 'la')) return refused('This trader can not be added')
  if (world.partiesOf(trader).includes(party)) return refused('This trader is among your counterparties already')
  world.partnerships.push({ ...partnershipOf(trader, party, role), since: Date.now() })
  return done(partyItem(world, party))
}

/** Whoever is added by his number alone finds his account begun when he signs in. */
function add({ world, trader, body }: Ask) {
  const text = (key: string) => getMapCheckedString(body, key).trim()
  const [mobile, role, placeId] = [text('mobile_number'), text('role'), text('district_id')]
  const commodityId = Number(text('commodity_id'))
  if (!isMobile(mobile)) return refused('Please check the mobile number')
  if (world.traderWithMobile(mobile)) return refused('This number is already registered')
  if (role !== 'ca' && role !== 'la') return refused('Please choose a role')
  if (!text('user_name')) return refused('Please enter a name')
  if (!commodityWithId(commodityId)) return refused('Please choose a commodity from the list')
  if (!placeWithId(placeId)) return refused('Please choose a location from the list')
  const party = world.addTrader(mobile, {
    role,
    placeId,
    name: text('user_name'),
    businessName: text('business_name'),
    location: text('location'),
    commodityIds: [commodityId],
  })
  world.partnerships.push({ ...partnershipOf(trader, party, role), since: Date.now() })
  return done(partyItem(world, party))
}

function changeNumber({ world, trader, params, body }: Ask) {
  const party = world.partiesOf(trader).find(({ id }) => id === params.id)
  const mobile = getMapCheckedString(body, 'mobile_number')
  if (!party) throw forbidden()
  if (!isMobile(mobile)) return refused('Please check the mobile number')
  if (world.traderWithMobile(mobile)) return refused('This number is already registered')
  party.mobile = mobile
  withoutNumber(world).delete(party)
  return done({}, 'Number saved')
}

export const counterparties: SandboxService = {
  signedIn: {
    'GET APP /account/filter/la': listOf('la'),
    'GET APP /account/filter/ca': listOf('ca'),
    'GET APP /account/profile/details/:id': showProfile,
    'GET APP /account/contact/details': lookUp,
    'POST APP /account/add/counter-party': link,
    'POST APP /account/add/party': add,
    'PUT APP /account/update/party/contact/:id': changeNumber,
  },
}

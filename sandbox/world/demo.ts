import { commodities, commodityWithId } from './commodities'
import { registeredContacts } from './phone-book'
import { placeNamed, places } from './places'
import { isPayback, type Order, type Payment, type Role, type Trader, type World } from './world'

interface DemoTrader {
  mobile: string
  role: Role
  name: string
  businessName: string
  town: string
  commodityIds: number[]
  about: string
}

/** With whom one can sign in at once. The first two know each other. */
export const demoTraders: readonly DemoTrader[] = [
  {
    mobile: '9000000001',
    role: 'ca',
    name: 'Ramesh Gupta',
    businessName: 'Gupta Fruit and Vegetable Company',
    town: 'Azadpur',
    commodityIds: [2, 1, 3, 4],
    about: 'a buyer with a year of business',
  },
  {
    mobile: '9000000002',
    role: 'la',
    name: 'Sunil Patil',
    businessName: 'Patil Onion Suppliers',
    town: 'Lasalgaon',
    commodityIds: [2, 3, 15, 17],
    about: 'a supplier with a year of business',
  },
  {
    mobile: '9000000003',
    role: 'ca',
    name: 'Kavita Sharma',
    businessName: 'Sharma Trading Company',
    town: 'Indore',
    commodityIds: [24, 23],
    about: 'a buyer who has nothing yet',
  },
]

const firstNames = 'Anil Baldev Chetan Dinesh Farhan Ganesh Harish Imran Jagdish Kiran Mahesh Naresh Vijay'.split(' ')
const surnames = 'Agarwal Bansal Chauhan Garg Iyer Jadhav Khan Malik More Naidu Pawar Reddy Singh Yadav'.split(' ')
const firms = ['Traders', 'and Sons', 'Trading Company', 'Brothers', 'Agro', 'Mandi Store']

const dayLength = 86_400_000
const span = 150 * dayLength

/** The day in India, as yyyy-MM-dd. */
export const dayOf = (time: number) => new Date(time + 5.5 * 3_600_000).toISOString().slice(0, 10)

const oppositeOf = (role: Role): Role => (role === 'ca' ? 'la' : 'ca')

/** Who the n-th trader is. */
export function registeredTrader(n: number) {
  const surname = surnames[n % surnames.length]!
  return {
    name: `${firstNames[(n * 7) % firstNames.length]} ${surname}`,
    businessName: `${surname} ${firms[n % firms.length]}`,
    placeId: places[(n * 11) % places.length]!.id,
    commodityIds: [0, 9, 17].map((step) => commodities[(n + step) % commodities.length]!.id),
    isRegistered: true,
    rating: (3 + (n % 20) / 10).toFixed(1),
    joinedAt: Date.now() - span,
  }
}

/** Each is an account of its own that one can sign in to. */
function addCounterparty(world: World, role: Role): Trader {
  const n = world.traders.length
  return world.addTrader(String(9_100_000_000 + n), { role, ...registeredTrader(n) })
}

const sidesOf = (trader: Trader, party: Trader) =>
  trader.role === 'ca' ? { caId: trader.id, laId: party.id } : { caId: party.id, laId: trader.id }

const slips = ['weighing-slip', 'bill']

/** Two of three orders have photos of the slips that go with the goods. */
const photosOf = ({ id: creatorId }: Trader, index: number, orderedAt: number): Order['photos'] =>
  slips.slice(0, index % 3).map((name, nth) => ({
    id: `${creatorId}-${index}-${nth}`,
    url: `/pages/pictures/slips/${name}.svg`,
    creatorId,
    createdAt: orderedAt + nth * 3_600_000,
  }))

/** Every sixth order has a truck, each of which stands in another way. */
const truckStatuses = ['approved', 'pending', 'rejected', 'cancelled'] as const

function orderBetween(world: World, trader: Trader, party: Trader, index: number, createdAt: number): Order {
  const id = world.nextId()
  const commodityId = trader.commodityIds[index % trader.commodityIds.length] ?? 1
  const quantity = 10 + ((index * 13) % 50)
  return {
    id,
    displayId: `ZO${id}`,
    ...sidesOf(trader, party),
    creatorRole: index % 3 ? 'ca' : 'la',
    commodityId,
    amount: quantity * (commodityWithId(commodityId)!.rate + ((index * 37) % 9) * 10),
    quantity,
    unit: 'Quintal',
    date: dayOf(createdAt),
    createdAt,
    status: 'approved',
    photos: photosOf(trader, index, createdAt),
    ...(index % 6 === 5 && { truckStatus: truckStatuses[((index - 5) / 6) % 4]! }),
  }
}

type Way = Pick<Payment, 'type' | 'mode' | 'state'> & { hasNoOrder?: boolean }

const way = (type: Way['type'], mode: Way['mode'], state: Way['state'] = 'successful'): Way => ({ type, mode, state })

/** How one payment after the other is made. In the last way a buyer pays back what he has used of his credit. */
const ways: readonly Way[] = [
  way('record', 'bank'),
  way('live', 'bank'),
  way('record', 'cash'),
  way('zorvi_credit', 'zorvi'),
  { ...way('record', 'upi'), hasNoOrder: true },
  way('live', 'bank', 'refunded'),
  way('record', 'cheque'),
  way('live', 'bank', 'in_progress'),
  { ...way('live', 'zorvi'), hasNoOrder: true },
]

/** Money for the older orders: the first time round in part, the last time the rest. */
function addPayments(world: World, trader: Trader, parties: readonly Trader[], count: number) {
  const ids = new Set(parties.map(({ id }) => id))
  const orders = world
    .ordersOf(trader)
    .filter(({ caId, laId }) => ids.has(caId) || ids.has(laId))
    .sort((one, other) => one.createdAt - other.createdAt)
  const older = orders.slice(0, Math.ceil(orders.length * 0.75))
  const waysOfTrader = trader.role === 'la' ? ways.slice(0, -1) : ways
  for (let index = 0; index < count; index++) {
    const { hasNoOrder, ...made } = waysOfTrader[index % waysOfTrader.length]!
    const order = hasNoOrder ? undefined : older[index % older.length]
    const due = order ? world.unsettledAmount(order) : 0
    const amount = index + older.length < count ? Math.floor(due / 2) : due
    const startedAt = order?.createdAt ?? Date.now() - span * (1 - index / count)
    const createdAt = Math.min(startedAt + (3 + (index % 5)) * dayLength, Date.now())
    const sides = sidesOf(trader, parties[index % parties.length]!)
    const id = world.nextId()
    world.payments.push({
      id: String(id),
      displayId: `ZP${id}`,
      ...(order && amount > 0
        ? { orderId: order.id, caId: order.caId, laId: order.laId, amount }
        : { ...sides, ...(isPayback(made) && { laId: '' }), amount: 5000 + index * 100 }),
      date: dayOf(createdAt),
      createdAt,
      ...made,
      receipts: made.type === 'record' && index % 4 === 0 ? ['/pages/pictures/slips/bill.svg'] : [],
    })
  }
}

/** Gives a trader counterparties, orders and payments until he has as many as wanted. */
export function furnish(world: World, trader: Trader, wanted: { parties: number; orders: number; payments: number }) {
  const role = trader.role || 'ca'
  const parties = world.partiesOf(trader)
  const needed = Math.max(wanted.parties, wanted.orders || wanted.payments ? 1 : 0)
  while (parties.length < needed) {
    const party = addCounterparty(world, oppositeOf(role))
    world.partnerships.push({ ...sidesOf(trader, party), since: party.joinedAt })
    parties.push(party)
  }
  // Whoever has been furnished himself has as much as he should.
  const partners = parties.filter((party) => world.ordersOf(party).length === 0)
  const missing = wanted.orders - world.ordersOf(trader).length
  for (let index = 0; index < missing; index++) {
    const createdAt = Date.now() - ((index + 0.5) * span) / missing
    world.orders.push(orderBetween(world, trader, partners[index % partners.length]!, index, createdAt))
  }
  addPayments(world, trader, partners, wanted.payments - world.paymentsOf(trader).length)
}

export function fillWithDemo(world: World) {
  const [buyer, supplier] = demoTraders.map(({ mobile, town, about: _, ...details }) => {
    const place = placeNamed(town)
    return world.addTrader(mobile, {
      ...details,
      placeId: place.id,
      location: `${place.city.en}, ${place.state.en}`,
      isRegistered: true,
      rating: '4.5',
    })
  })
  world.partnerships.push({ caId: buyer!.id, laId: supplier!.id, since: Date.now() - span })
  for (const trader of [buyer!, supplier!]) furnish(world, trader, { parties: 25, orders: 60, payments: 60 })
  // Customer care acts for one of each demo trader's counterparties.
  for (const trader of [buyer!, supplier!]) world.partiesOf(trader)[2]!.isManagedClient = true
  registeredContacts.forEach((contact, index) => {
    world.addTrader(contact.mobile, { ...registeredTrader(index), ...contact })
  })
}

/*
 * Fills a world with the people and the trade that the demo starts with. Signing in needs no
 * invented details, since the fixed traders come from a table; all others are computed from a
 * running number, so the same number gives the same name, firm, place and goods. The fixed buyer
 * and supplier are first joined to each other, then furnished with counterparties, orders and
 * payments, and only then given trucks and accounts, because those later steps build on the
 * partners.
 */
import { commodities } from './commodities'
import { demoSpan } from './days'
import { openAccounts } from './demo-accounts'
import { addOrders } from './demo-orders'
import { addPayments } from './demo-payments'
import { registeredContacts } from './phone-book'
import { placeNamed, places } from './places'
import { bookTrucks } from './trucks'
import { type Role, sidesOf, type Trader, type World } from './world'

interface DemoTrader {
  mobile: string
  role: Role
  name: string
  businessName: string
  /**
   * Has to match the English name of a town in the places table exactly, since its id is looked up
   * by that name.
   */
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
    about: 'a buyer with half a year of business',
  },
  {
    mobile: '9000000002',
    role: 'la',
    name: 'Sunil Patil',
    businessName: 'Patil Onion Suppliers',
    town: 'Lasalgaon',
    commodityIds: [2, 3, 15, 17],
    about: 'a supplier with half a year of business',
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

/**
 * There are 13 first names and 14 surnames, which share no divisor, so a full name comes back only
 * after 182 numbers. Number 3 gives Jagdish Garg of Garg Brothers.
 */
const firstNames = 'Anil Baldev Chetan Dinesh Farhan Ganesh Harish Imran Jagdish Kiran Mahesh Naresh Vijay'.split(' ')
const surnames = 'Agarwal Bansal Chauhan Garg Iyer Jadhav Khan Malik More Naidu Pawar Reddy Singh Yadav'.split(' ')
const firms = ['Traders', 'and Sons', 'Trading Company', 'Brothers', 'Agro', 'Mandi Store']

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
    joinedAt: Date.now() - demoSpan,
  }
}

/** Each is an account of its own that one can sign in to, and deals in some of what his partner does. */
function addCounterparty(world: World, { role, commodityIds }: Trader): Trader {
  const n = world.traders.length
  const details = registeredTrader(n)
  // Two neighbouring goods of the partner, wrapping round at the end of his list: with n = 2, [2,
  // 3, 15, 17] gives 15 and 17. A partner without goods gives none. They stand first below, so the
  // cut to three never drops them.
  const shared = [0, 1].flatMap((step) => commodityIds[(n + step) % commodityIds.length] ?? [])
  return world.addTrader(String(9_100_000_000 + n), {
    role: oppositeOf(role || 'ca'),
    ...details,
    commodityIds: [...new Set([...shared, ...details.commodityIds])].slice(0, 3),
  })
}

/** Gives a trader counterparties, orders and payments until he has as many as wanted. */
export function furnish(world: World, trader: Trader, wanted: { parties: number; orders: number; payments: number }) {
  const parties = world.partiesOf(trader)
  // Orders and payments need somebody on the other side, so one party is made even where none was
  // asked for.
  const needed = Math.max(wanted.parties, wanted.orders || wanted.payments ? 1 : 0)
  while (parties.length < needed) {
    const party = addCounterparty(world, trader)
    world.partnerships.push({ ...sidesOf(trader, party), since: party.joinedAt })
    parties.push(party)
  }
  // Whoever has been furnished himself has as much as he should.
  const partners = parties.filter((party) => world.ordersOf(party).length === 0)
  // Only the difference to what he already has is asked for. The partners were picked before this
  // call, as those who receive orders here would no longer pass that filter for the payments.
  addOrders(world, trader, partners, wanted.orders - world.ordersOf(trader).length)
  addPayments(world, trader, partners, wanted.payments - world.paymentsOf(trader).length)
}

export function fillWithDemo(world: World) {
  // The third demo trader is added too, but not picked out here, and so stays without business.
  const [buyer, supplier] = demoTraders.map(({ mobile, town, about: _, ...details }) => {
    const place = placeNamed(town)
    return world.addTrader(mobile, {
      ...details,
      placeId: place.id,
      location: `${place.city.en}, ${place.state.en}`,
      isRegistered: true,
      rating: '4.5',
      joinedAt: Date.now() - demoSpan,
    })
  })
  const traders = [buyer!, supplier!]
  // Comes before the furnishing, so that each already counts as one of the other's 25 parties.
  world.partnerships.push({ caId: buyer!.id, laId: supplier!.id, since: Date.now() - demoSpan })
  for (const trader of traders) {
    furnish(world, trader, { parties: 25, orders: 60, payments: 60 })
    // After the furnishing, because a booking takes its other side from the trader's parties.
    bookTrucks(world, trader, 4)
  }
  openAccounts(world, traders)
  // Customer care acts for one of each demo trader's counterparties.
  for (const trader of traders) world.partiesOf(trader)[2]!.isManagedClient = true
  registeredContacts.forEach((contact, index) => {
    // The contact's own role and names override the computed ones; place, goods and rating stay
    // computed.
    world.addTrader(contact.mobile, { ...registeredTrader(index), ...contact })
  })
}

/*
 * Fills a world with past orders between a trader and his partners. Goods, quantity, price,
 * creator, photos and trucks all follow from the index of an order instead of chance, while its
 * time is counted back from now.
 */
import { commodityWithId } from './commodities'
import { dayOf, demoSpan } from './days'
import { slipAddress } from './slip-address'
import { bookTruckFor } from './trucks'
import { type Order, sidesOf, type Trader, type World } from './world'

const slips = ['weighing', 'bill'] as const

/** Two of three orders have photos of the slips that go with the goods. */
const photosOf = (id: number, index: number, creatorId: string, orderedAt: number): Order['photos'] =>
  slips.slice(0, index % 3).map((name, nth) => ({
    id: `${id}-${nth}`,
    url: slipAddress(name, id),
    creatorId,
    createdAt: orderedAt + nth * 3_600_000,
  }))

function orderBetween(world: World, trader: Trader, party: Trader, index: number, createdAt: number): Order {
  const id = world.nextId()
  const shared = trader.commodityIds.filter((one) => party.commodityIds.includes(one))
  // Without shared goods the index is NaN, which finds nothing, and commodity 1 steps in.
  const commodityId = shared[index % shared.length] ?? 1
  // Between 10 and 59. Index 1 gives 23 quintals; for potatoes at 1400 + 10 rupees that makes an
  // amount of 32,430.
  const quantity = 10 + ((index * 13) % 50)
  const [buyer, supplier] = trader.role === 'ca' ? [trader, party] : [party, trader]
  const creatorRole = index % 3 ? 'ca' : 'la'
  return {
    id,
    displayId: `ZO${id}`,
    ...sidesOf(trader, party),
    creatorRole,
    commodityId,
    amount: quantity * (commodityWithId(commodityId)!.rate + ((index * 37) % 9) * 10),
    quantity,
    unit: 'Quintal',
    sourceId: supplier.placeId,
    targetId: buyer.placeId,
    date: dayOf(createdAt),
    createdAt,
    status: 'approved',
    photos: photosOf(id, index, (creatorRole === 'ca' ? buyer : supplier).id, createdAt),
  }
}

/** Every sixth order had a truck booked for it. */
const truckStatuses = ['approved', 'rejected', 'cancelled'] as const

/** The oldest comes first, so that numbers count up with time. */
export function addOrders(world: World, trader: Trader, partners: readonly Trader[], count: number) {
  // Partners must not be empty unless the count is 0.
  for (let index = count - 1; index >= 0; index--) {
    // With three orders the steps are 59 days: they lie 147.5, 88.5 and 29.5 days back.
    const createdAt = Date.now() - ((index + 0.5) * demoSpan) / count
    const order = orderBetween(world, trader, partners[index % partners.length]!, index, createdAt)
    world.orders.push(order)
    // Index 5 gets an approved truck, 11 a rejected one, 17 a cancelled one, and 23 starts over.
    if (index % 6 === 5) bookTruckFor(world, order, truckStatuses[((index - 5) / 6) % truckStatuses.length]!)
  }
}

import { dayLength } from '../../src/core/day-length'
import { dayOf } from './days'
import { type Place, placeNamed, places, placeWithId } from './places'
import { slipAddress } from './slip-address'
import { hasPartIn, type Order, type Trader, type World } from './world'

export type TruckStatus = 'pending' | 'approved' | 'rejected' | 'cancelled'

export interface TruckBooking {
  id: number
  logisticsId: string
  /** The order whose goods it carries. */
  orderId?: number
  creatorId: string
  /** Nobody until the buyer, or the supplier, is named. */
  caId: string
  laId: string
  commodityId: number
  variantId: number
  sourceId: string
  targetId: string
  /** yyyy-MM-dd */
  dispatchDate: string
  status: TruckStatus
  createdAt: number
  updatedAt: number
  papers: readonly string[]
}

/** No trucks are booked across the mountains and into the north-east. */
const statesWithoutTrucks = ['Jammu and Kashmir', 'Himachal Pradesh', 'Uttarakhand', 'Assam']

export const hasTrucks = ({ state }: Place) => !statesWithoutTrucks.includes(state.en)

/** In tonnes. The last is no longer on offer. */
export const truckWeights = [1.5, 2.5, 4, 7, 9, 12.25, 16, 21, 25].map((weight, index, all) => ({
  id: index + 1,
  weight,
  isOffered: index < all.length - 1,
}))

/** A truck is found from one day to the next: the midnight in India from which one can be had. */
export const firstTruckDay = () => Date.parse(`${dayOf(Date.now() + dayLength)}T00:00:00+05:30`)

export const numberPlate = (id: number) => `MH 15 GT ${String((id * 37) % 10_000).padStart(4, '0')}`

/** Only the newest can still be waiting. */
const statuses: readonly TruckStatus[] = ['approved', 'approved', 'rejected', 'cancelled']
const statusOf = (n: number) => (n === 0 ? 'pending' : statuses[(n - 1) % statuses.length]!)

/** A truck that carries the goods of an order, or was to do so; nothing where none are booked. */
export function bookTruckFor(world: World, order: Order, status: TruckStatus) {
  const ends = [placeWithId(order.sourceId), placeWithId(order.targetId)]
  if (!ends.every((place) => place && hasTrucks(place))) return
  const id = world.nextId()
  // A buyer records the goods when they have come.
  const dispatchedAt = order.createdAt - (order.creatorRole === 'ca' ? 2 * dayLength : 0)
  const createdAt = dispatchedAt - 2 * dayLength
  const { caId, laId, commodityId, sourceId, targetId } = order
  world.truckBookings.push({
    id,
    logisticsId: `L${id}`,
    orderId: order.id,
    creatorId: order.creatorRole === 'ca' ? caId : laId,
    ...{ caId, laId, commodityId, sourceId, targetId, status, createdAt },
    variantId: truckWeights.find(({ weight }) => weight * 10 >= order.quantity)!.id,
    dispatchDate: dayOf(dispatchedAt),
    updatedAt: createdAt + 5 * 3_600_000,
    papers: status === 'approved' ? [slipAddress('transport', id)] : [],
  })
}

/** The n-th of a trader's bookings without an order, counted from the newest. Some have no other side so far. */
function demoBooking(world: World, trader: Trader, n: number): TruckBooking {
  const isBuyer = trader.role === 'ca'
  const parties = world.partiesOf(trader)
  const party = n % 3 === 0 ? undefined : parties[n % parties.length]
  const status = statusOf(n)
  const createdAt = Date.now() - (n * 5 + 1) * dayLength
  const home = trader.placeId || placeNamed('Indore').id
  const others = places.filter((place) => hasTrucks(place) && place.id !== home)
  const away = (others.find(({ id }) => id === party?.placeId) ?? others[(n * 7) % 40]!).id
  const id = world.nextId()
  return {
    id,
    logisticsId: `L${id}`,
    creatorId: (n % 4 === 2 && party?.id) || trader.id,
    caId: isBuyer ? trader.id : (party?.id ?? ''),
    laId: isBuyer ? (party?.id ?? '') : trader.id,
    commodityId: trader.commodityIds[n % trader.commodityIds.length] ?? 2,
    variantId: truckWeights[(n * 3) % 8]!.id,
    sourceId: isBuyer ? away : home,
    targetId: isBuyer ? home : away,
    dispatchDate: dayOf(createdAt + 3 * dayLength),
    status,
    createdAt,
    updatedAt: createdAt + (status === 'pending' ? 0 : 5 * 3_600_000),
    papers: status === 'approved' && n % 2 ? [slipAddress('transport', id)] : [],
  }
}

export const bookTrucks = (world: World, trader: Trader, count: number) =>
  void world.truckBookings.push(...Array.from({ length: count }, (_, n) => demoBooking(world, trader, n)))

/** The newest first. */
export const truckBookingsOf = (world: World, trader: Trader) =>
  world.truckBookings
    .filter((booking) => hasPartIn(trader, booking))
    .sort((one, other) => other.createdAt - one.createdAt)

/** The operator has found all the trucks for which he still waits. */
export function approveTrucks(world: World, trader: Trader) {
  for (const booking of truckBookingsOf(world, trader)) if (booking.status === 'pending') booking.status = 'approved'
}

import { dayOf, demoTraders } from './demo'
import { type Place, placeNamed, places } from './places'
import { hasPartIn, kept, type Trader, type World } from './world'

export type TruckStatus = 'pending' | 'approved' | 'rejected' | 'cancelled'

export interface TruckBooking {
  id: number
  logisticsId: string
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

const dayLength = 86_400_000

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

const statuses: readonly TruckStatus[] = ['pending', 'approved', 'approved', 'rejected', 'cancelled']

/** The n-th of a trader's bookings, counted from the newest. Some were made by the other side, and some have none. */
function demoBooking(world: World, trader: Trader, n: number): TruckBooking {
  const isBuyer = trader.role === 'ca'
  const parties = world.partiesOf(trader)
  const partyId = n % 3 === 0 ? '' : (parties[n % parties.length]?.id ?? '')
  const status = statuses[n % statuses.length]!
  const createdAt = Date.now() - (n * 5 + 1) * dayLength
  const home = trader.placeId || placeNamed('Indore').id
  const away = places.filter((place) => hasTrucks(place) && place.id !== home)[(n * 7) % 40]!.id
  const id = world.nextId()
  return {
    id,
    logisticsId: `L${id}`,
    creatorId: n % 4 === 2 && partyId ? partyId : trader.id,
    caId: isBuyer ? trader.id : partyId,
    laId: isBuyer ? partyId : trader.id,
    commodityId: trader.commodityIds[n % trader.commodityIds.length] ?? 2,
    variantId: truckWeights[(n * 3) % 8]!.id,
    sourceId: isBuyer ? away : home,
    targetId: isBuyer ? home : away,
    dispatchDate: dayOf(createdAt + 3 * dayLength),
    status,
    createdAt,
    updatedAt: createdAt + (status === 'pending' ? 0 : 5 * 3_600_000),
    papers: status === 'approved' && n % 2 ? ['/pages/pictures/slips/bill.svg'] : [],
  }
}

/** The newest first. The first two demo traders have booked before. */
const bookings = kept((world) => {
  const traders = demoTraders.slice(0, 2).flatMap(({ mobile }) => world.traderWithMobile(mobile) ?? [])
  return traders.flatMap((trader) => Array.from({ length: 14 }, (_, n) => demoBooking(world, trader, n)))
})

export const bookTrucks = (world: World, trader: Trader, count: number) =>
  void bookings(world).push(...Array.from({ length: count }, (_, n) => demoBooking(world, trader, n)))

export const addTruckBooking = (world: World, booking: TruckBooking) => void bookings(world).unshift(booking)

export const truckBookingsOf = (world: World, trader: Trader) =>
  bookings(world).filter((booking) => hasPartIn(trader, booking))

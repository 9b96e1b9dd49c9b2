import { Creation } from '../../core/creation'
import type { WhenRead } from '../../core/when-seen'
import { WishBook } from '../../core/wishes'
import { findRows } from '../records/pages'
import type { TruckBooking } from './truck-booking'
import { createTruckBooking, getTruckBookings } from './truck-graph-repo'

/** What a trader means by a truck. */
export interface TruckWish {
  userId: string
  variantId: number
  /** That of the variant. */
  weight: number
  commodityId: number
  sourceId: string
  targetId: string
  /** yyyy-MM-dd */
  dispatchDate: string
}

/** Every truck that a trader wants to come. */
const truckWishes = new WishBook<TruckWish>('truck_booking')

export type CreatedBooking = Pick<TruckBooking, 'logisticsId'>

const idOf = ({ logisticsId }: CreatedBooking) => logisticsId

/** The list names commodity and places in the language of the day, so they say nothing for certain. */
const looksLike = (wish: TruckWish) => (booking: TruckBooking) =>
  booking.creatorId === wish.userId && booking.dispatchDate === wish.dispatchDate && booking.weight === wish.weight

const findEqualBookings = (wish: TruckWish) => findRows<TruckBooking>(getTruckBookings, looksLike(wish))

/** Hand it to `whenSeen` with each list of trucks that he is shown: those that he reads tell what became of his own. */
export const tellSeenBookings = (bookings: readonly TruckBooking[], whenRead?: WhenRead) =>
  truckWishes.see((wish) => bookings.filter(looksLike(wish)).map(idOf), whenRead)

/** Books one truck, once. */
export const createTruckBookingCreation = () =>
  new Creation<TruckWish, CreatedBooking>(
    {
      service: 'GRAPHQL',
      create: (wish, key) =>
        createTruckBooking(
          {
            variant_id: wish.variantId,
            commodity_id: wish.commodityId,
            user_id: wish.userId,
            target_district_id: wish.targetId,
            source_district_id: wish.sourceId,
            dispatch_date: wish.dispatchDate,
          },
          key,
        ),
      list: findEqualBookings,
      idOf,
      adds: 'truck',
    },
    truckWishes,
  )

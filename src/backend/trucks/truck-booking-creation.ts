import type { WhenRead } from '../../core/loading/when-seen'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { mayBe } from '../records/may-be'
import { findNewest, findRows } from '../records/pages'
import type { TruckBooking } from './truck-booking'
import { createTruckBooking, getTruckBookings } from './truck-graph-repo'

/** A truck that a trader wants to book. */
export interface TruckWish {
  userId: string
  variantId: number
  /** What a truck of this variant carries. */
  weight: number
  commodityId: number
  sourceId: string
  targetId: string
  /** yyyy-MM-dd */
  dispatchDate: string
}

/** All trucks that the trader has asked for, until he knows what became of them. */
const truckWishes = new WishBook<TruckWish>('truck_booking')

export type CreatedBooking = Pick<TruckBooking, 'logisticsId'>

const idOf = ({ logisticsId }: CreatedBooking) => logisticsId

/** Commodity and places say nothing for certain: the list names them in the language that the app has at the time. */
const looksLike = (wish: TruckWish) => (booking: TruckBooking) =>
  mayBe(booking.creatorId, wish.userId) &&
  mayBe(booking.dispatchDate, wish.dispatchDate) &&
  mayBe(booking.weight, wish.weight)

const findEqualBookings = (wish: TruckWish, known: readonly string[] = []) =>
  findRows<TruckBooking>(getTruckBookings, looksLike(wish), (booking) => known.includes(idOf(booking)))

/** Hand it to `whenSeen` with each list of trucks he is shown: one that he has booked and reads there is settled. */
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
      listNewest: () => findNewest<TruckBooking>(getTruckBookings),
      isPaged: true,
      idOf,
      adds: 'truck',
    },
    truckWishes,
  )

/*
 * Checks that an open wish is settled as soon as the trader sees a record of the same day,
 * whatever time follows that day. Each row names a wish book, a wish and a function that reads a
 * record with a given day and tells the book of it. The test lays the wish into local storage as
 * an open one, calls that function and counts what is left.
 */
import { beforeEach, expect, test } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { readOrder } from './orders/order'
import { tellSeenOrders } from './orders/order-creation'
import { tellSeenPayments } from './payments/payment-creation'
import { readTruckBooking } from './trucks/truck-booking'
import { tellSeenBookings } from './trucks/truck-booking-creation'

beforeEach(() => {
  AppPreferences.userId = '1'
})

const order = { order_id: 'ZO7', creator_role: 'ca', total_amount: '900' }

test.each([
  [
    'order',
    { caId: '1', laId: '2', commodityId: '5', creatorRole: 'ca', date: '2024-03-05', totalAmount: '900' },
    (day: string): void => tellSeenOrders([readOrder({ ...order, received_date: day })]),
  ],
  [
    'recorded_payment',
    { orderId: 'ZO7', partyId: '2', amount: 900, mode: 'bank', date: '2024-03-05' },
    (date: string) => {
      const payment = { payment_id: 'P1', mode: 'bank', amount: '900', date }
      tellSeenPayments(readOrder({ ...order, related_payments: [payment] }))
    },
  ],
  [
    'truck_booking',
    { userId: '1', variantId: 3, weight: 9, commodityId: 5, dispatchDate: '2024-03-05' },
    (day: string): void =>
      tellSeenBookings([
        readTruckBooking({ logistics_id: 'L1', user_id: '1', dispatch_date: day, variant: { weight: 9 } }),
      ]),
  ],
] as const)('a %s is told by its day, whatever time comes with it', (book, wish, see) => {
  const left = (day: string) => {
    const held = { key: 'k', sentAt: Date.now(), known: [], isInDoubt: true }
    // Wishes lie under the trader (the userId set above), then the book, then the wish's own JSON
    // text.
    localStorage.setItem('openWishes', JSON.stringify({ 1: { [book]: { [JSON.stringify(wish)]: held } } }))
    see(day)
    return Object.keys(JSON.parse(localStorage.getItem('openWishes')!)[1][book]).length
  }
  // The first three name the wish's own day and leave nothing; 6 March is another day, so that
  // wish stays open.
  expect(['2024-03-05', '2024-03-05T00:00:00Z', '2024-03-05 18:30:00', '2024-03-06T00:00:00Z'].map(left)).toEqual([
    0, 0, 0, 1,
  ])
})

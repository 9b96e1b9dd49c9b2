/*
 * Checks the money and the standing that are derived from an order's raw fields, without any
 * request. Raw maps go through readOrder, which works out paid, due and whether a rejection is
 * allowed; mergeOrders then decides which earlier fields survive a later answer. The way back and
 * the truck's pill are checked on their own functions.
 */
import { expect, test } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { mergeOrders, readOrder } from './order'
import { getTruckStanding } from './order-standing'
import { getWayBack } from './order-withdrawal'

// Paid is the total less what is unsettled, and neither amount goes below zero: with -500
// unsettled, 1000 + 500 = 1500 is paid and 0 is due; with 1150, paid would be -150 and becomes 0.
// An unknown amount leaves both empty instead of 0.
test.each([
  ['approved', '400', { paidAmount: '600', balanceAmount: '400', rejectionAllowed: true }],
  ['approved', '-500', { paidAmount: '1500', balanceAmount: '0', rejectionAllowed: true }],
  ['approved', '1150', { paidAmount: '0', balanceAmount: '1150', rejectionAllowed: true }],
  ['rejected', '0', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['Rejected', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['cancelled', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['approved', null, { paidAmount: '', balanceAmount: '' }],
  ['', '1000', { paidAmount: '0', balanceAmount: '1000', rejectionAllowed: true }],
  ['rejected', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
])('an order over 1000 that is %s, with %s to be settled', (status, unsettled_amount, standing) => {
  const order = { status, total_amount: '1000', unsettled_amount, rejection_allowed: true }
  expect(readOrder(order)).toMatchObject(standing)
})

const cash = { mode: 'cash', payment_type: 'record', amount: '21000' }

// The list implies that 21000 - 17000 = 4000 was paid. Payments that sum to more, such as 21000,
// contradict the 17000, so both amounts become unknown; exactly 4000 does not, and a failed
// payment adds nothing to the sum.
test.each([
  ['is paid', { is_paid: true }, ['21000', '0']],
  ['is paid, and more than that', { is_paid: true, unsettled_amount: '-500' }, ['21500', '0']],
  ['names payments that leave no such balance', { related_payments: [cash] }, ['', '']],
  ['names payments that leave it', { related_payments: [{ ...cash, amount: '4000' }] }, ['4000', '17000']],
  [
    'names one that has failed',
    { related_payments: [{ mode: 'bank', payment_type: 'live', payout_status: 'transaction_failed', amount: '9000' }] },
    ['4000', '17000'],
  ],
])('an order over 21000, of which a list has named 17000 as due, %s', (_, answer, amounts) => {
  const listed = readOrder({ total_amount: '21000', unsettled_amount: '17000' })
  const { paidAmount, balanceAmount } = mergeOrders(listed, readOrder(answer))
  expect([paidAmount, balanceAmount]).toEqual(amounts)
})

// A named amount outranks the earlier is_paid, which findBelied drops; if the flag survived the
// merge, the balance would read 0.
test('an order that was paid is due again once an answer names an amount', () => {
  const paid = readOrder({ total_amount: '21000', is_paid: true })
  expect(mergeOrders(paid, readOrder({ unsettled_amount: '9000' })).balanceAmount).toBe('9000')
})

// A rejection_type decides alone, whoever recorded the order; creator_role counts only without it.
test.each([
  [{ rejection_type: 'Rejected', creator_role: 'ca' }, 'rejected'],
  [{ rejection_type: 'cancelled', creator_role: 'la' }, 'cancelled'],
  [{ creator_role: 'LA' }, 'rejected'],
  [{ creator_role: 'ca' }, 'cancelled'],
])('a buyer takes the order %j back: it is %s', (order, way) => {
  AppPreferences.userRole = 'ca'
  expect(getWayBack(readOrder(order))).toBe(way)
})

test('a truck of which nothing is said has not been cancelled', () => {
  expect(['approved', 'ended', ''].map((status) => getTruckStanding(status)?.text)).toEqual([
    'approved',
    'label_cancelled',
    undefined,
  ])
})

import { expect, test } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { readOrder } from './order'
import { getTruckStanding } from './order-standing'
import { getWayBack } from './order-withdrawal'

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

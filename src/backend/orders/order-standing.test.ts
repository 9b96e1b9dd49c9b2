import { expect, test } from 'vitest'
import { readOrder } from './order'

test.each([
  ['approved', '400', { paidAmount: '600', balanceAmount: '400', rejectionAllowed: true }],
  ['approved', '-500', { paidAmount: '1500', balanceAmount: '0', rejectionAllowed: true }],
  ['approved', '1150', { paidAmount: '0', balanceAmount: '1150', rejectionAllowed: true }],
  ['rejected', '0', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['Rejected', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['cancelled', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
  ['', '1000', { paidAmount: '0', balanceAmount: '1000', rejectionAllowed: true }],
  ['rejected', '1000', { paidAmount: '0', balanceAmount: '0', rejectionAllowed: false }],
])('an order over 1000 that is %s, with %s to be settled', (status, unsettled_amount, standing) => {
  const order = { status, total_amount: '1000', unsettled_amount, rejection_allowed: true }
  expect(readOrder(order)).toMatchObject(standing)
})

// @vitest-environment node
import { expect, test } from 'vitest'
import { orderDocument } from '../services/order-documents'
import { truckBookingsOf } from './trucks'
import { World } from './world'

const world = new World()
const traders = world.traders.slice(0, 2)

test('what has been paid for an order and what is due make up its amount', () => {
  for (const order of world.orders) {
    const { related_payments: payments, unsettled_amount: due } = orderDocument(world, traders[0]!, order)
    const paid = payments.reduce((sum, { amount }) => sum + Number(amount), 0)
    expect([order.id, paid + Number(due)]).toEqual([order.id, order.amount])
  }
})

test('every truck goes somewhere', () => {
  const trucks = traders.flatMap((trader) => truckBookingsOf(world, trader))
  expect(trucks.length).toBeGreaterThan(20)
  expect(trucks.filter(({ sourceId, targetId }) => sourceId === targetId)).toEqual([])
})

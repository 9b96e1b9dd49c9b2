import { expect, test } from 'vitest'
import { readOrderConfig } from './order-config'
import { hasUnpaidOrders } from './payment-start'

test.each([
  [{ unsettled_order_count: 0 }, false],
  [{ unsettled_order_count: 3 }, true],
  [{ unsettled_order_count: null }, true],
  [{}, true],
])('%j: there may be orders to pay: %s', (config, mayBe) => {
  expect(hasUnpaidOrders(readOrderConfig(config))).toBe(mayBe)
})

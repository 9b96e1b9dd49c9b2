/*
 * Checks that payments without ids survive the reading of a page and get distinct row ids.
 */
import { expect, test } from 'vitest'
import { readPaymentPage } from './payment-model'

test('payments whose list names no ids are all there, each told apart from the others', () => {
  const cash = { amount: '500', mode: 'cash', date: '2024-03-05', payment_type: 'record' }
  // The three equal payments share one content, and the later two get " 1" and " 2" added; 7
  // serves as a row id itself. The empty entry yields no row id and is dropped, which leaves 5.
  const results = [cash, { ...cash, serial_number: 7 }, cash, { ...cash, amount: '900' }, {}, cash]
  const page = readPaymentPage({ count: 6, results })
  expect(page.results.map(({ amount }) => amount)).toEqual(['500', '500', '500', '900', '500'])
  expect(new Set(page.results.map(({ rowId }) => rowId)).size).toBe(5)
})

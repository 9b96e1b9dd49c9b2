import { expect, test } from 'vitest'
import {
  type Amount,
  getExpenseToSend,
  getFormattedAmount,
  getFormattedAmountWithRupeeSymbol,
  toAmount,
  toCommaSeparateWithRupeeSymbol,
  toWholeRupees,
  unitPricePerKg,
} from './money'

test.each<[Amount, string]>([
  [0, '0'],
  [100, '100'],
  [1000, '1,000'],
  [100_000, '1,00,000'],
  [123_456_789, '12,34,56,789'],
  ['12345678901234567890.5', '1,23,45,67,89,01,23,45,67,890.5'],
  [10_000_000.5, '1,00,00,000.5'],
  [-2500.75, '-2,500.75'],
  [-100_000, '-1,00,000'],
  [0.005, '0.01'],
  [1.005, '1.01'],
  [-0.001, '0'],
  [99.999, '100'],
  ['₹ 1,50,000', '1,50,000'],
  ['₹ १,५०,०००', '1,50,000'],
  [toAmount('0.1')?.plus(0.2), '0.3'],
  ['', ''],
  ['abc', ''],
  [null, ''],
  [Number.NaN, ''],
])('the amount %s is shown as "%s"', (amount, shown) => {
  expect(getFormattedAmount(amount)).toBe(shown)
  expect(getFormattedAmountWithRupeeSymbol(amount)).toBe(`₹${shown || '0'}`)
  expect(toCommaSeparateWithRupeeSymbol(amount)).toBe(`₹ ${shown || '0'}`)
})

test.each([
  ['1234.9', 1234],
  [0.29 * 100, 28],
  ['-500.5', -500],
  ['abc', 0],
  [undefined, 0],
])('of %s the whole rupees are %i', (amount, rupees) => {
  expect(toWholeRupees(amount)).toBe(rupees)
})

test.each([
  ['1', '1234', '1.234'],
  ['2', '2500', '25.0'],
  ['4', '1000', '20.0'],
  ['7', '100', '100.0'],
  ['', '100', undefined],
  ['2', '', undefined],
  ['2', 'abc', undefined],
])('a price for unit "%s" of %s is %s a kilogram', (unit, price, perKg) => {
  expect(unitPricePerKg(unit, price)).toBe(perKg)
})

test('expenses go out as a text of at most 99 characters', () => {
  expect(getExpenseToSend({ labour: 20, freight: '150.5' })).toBe('{labour: 20, freight: 150.5}')
  expect(getExpenseToSend({ note: 'x'.repeat(200) })).toHaveLength(99)
})

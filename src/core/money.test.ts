/*
 * Checks how amounts are read, shown and reckoned with, in tables of inputs and expected results.
 * The inputs mix texts, numbers, a sum and nothing at all, since amounts go through `toAmount`
 * before anything is rounded or multiplied. A change there shows in several tables at once.
 */
import { expect, test } from 'vitest'
import {
  type Amount,
  getExpenseToSend,
  getFormattedAmount,
  getFormattedAmountWithRupeeSymbol,
  getTotalAmount,
  toAmount,
  toWholeRupees,
  unitPricePerKg,
} from './money'

// A number is taken by its decimal text, so 1.005 rounds up to 1.01. Groups by threes are read and
// written anew by lakhs: "1,500,000" becomes "15,00,000". Of "1,250,.5" the comma check sees
// "1,250,", which is no proper grouping, so nothing is shown.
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
  ['1,500,000', '15,00,000'],
  ['25.', '25'],
  ['25,', ''],
  ['25,5', ''],
  ['1,250,.5', ''],
  ['1800-', ''],
  ['1800.-', ''],
  ['1800+', ''],
  ['20 25', ''],
  ['-₹ 2,500 ', '-2,500'],
  [toAmount('0.1')?.plus(0.2), '0.3'],
  ['', ''],
  ['abc', ''],
  [null, ''],
  [Number.NaN, ''],
])('the amount %s is shown as "%s"', (amount, shown) => {
  expect(getFormattedAmount(amount)).toBe(shown)
  expect(getFormattedAmountWithRupeeSymbol(amount)).toBe(`₹${shown || '0'}`)
})

// Cut towards zero: 0.29 * 100 is 28.999999999999996 in binary and gives 28, and -500.5 gives
// -500.
test.each([
  ['1234.9', 1234],
  [0.29 * 100, 28],
  ['-500.5', -500],
  ['abc', 0],
  [undefined, 0],
])('of %s the whole rupees are %i', (amount, rupees) => {
  expect(toWholeRupees(amount)).toBe(rupees)
})

// Unit "4" holds 50 kilograms, so 1000 / 50 gives "20.0". An unknown code such as "7" divides by
// 1, while an empty one gives nothing.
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

// First row: 2.5 × 100 kg × 1999.99 / 50 kg is 9999.95, cut to 9999. Here an unknown unit such as
// "9" gives nothing.
test.each([
  ['2.5', '2', '1999.99', '4', 9999],
  // In binary fractions one rupee less.
  ['1.1', '1', '1000', '2', 11_000],
  ['4.35', '2', '100', '2', 435],
  ['1,250.5', '1', 2000, '2', 25_010_000],
  ['3', '4', '10', '3', 1500],
  ['500', '3', '2450', '2', 12_250],
  ['10', '2', '2450', '9', undefined],
  ['10', '', '2450', '2', undefined],
  ['', '2', '2450', '2', undefined],
  ['10', '2', undefined, '2', undefined],
])('%s of unit "%s" at %s for unit "%s" cost %s', (weight, weightUnit, rate, rateUnit, total) => {
  expect(getTotalAmount({ weight, weightUnit }, { rate, rateUnit })).toBe(total)
})

// The cut at 99 characters takes the closing brace of a long text too.
test('expenses go out as a text of at most 99 characters', () => {
  expect(getExpenseToSend({ labour: 20, freight: '150.5' })).toBe('{labour: 20, freight: 150.5}')
  expect(getExpenseToSend({ note: 'x'.repeat(200) })).toHaveLength(99)
})

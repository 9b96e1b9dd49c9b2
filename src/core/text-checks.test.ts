/*
 * Pins down, as tables of input and expected output, how text from traders and back ends is
 * masked, checked and rounded, with missing and blank input among the rows.
 */
import { expect, test } from 'vitest'
import { formatAccountNumber, maskAccountNumber } from './account-numbers'
import { toProperRating } from './ratings'
import { capitalize, containEmoji, containSpecialCharsOrNum, validateEmail } from './text-checks'

// From eight digits on, four stay readable at each end; with seven, the formatted text keeps two
// at each end. The masked text fills up to sixteen places and needs four digits to show any.
test.each([
  ['123456789012', '1234-XXXX-XXXX-9012', '1234XXXXXXXX9012'],
  ['12345678', '1234-XXXX-XXXX-5678', '1234XXXXXXXX5678'],
  ['1234567', '12-XXXX-67', 'XXXXXXXXXXXX4567'],
  ['123', '123', 'XXXXXXXXXXXXXXXX'],
  ['   ', '', ''],
  [undefined, '', ''],
])('the account number %s is shown as %s and as %s', (number, formatted, masked) => {
  expect(formatAccountNumber(number)).toBe(formatted)
  expect(maskAccountNumber(number)).toBe(masked)
})

test.each([
  ['Ramesh', false],
  ['Ramesh.K', false],
  ["D'Souza, रमेश", false],
  ['Ramesh1', true],
  ['Ramesh-K', true],
  ['Ramesh]', true],
])('whether %s holds what a name may not: %s', (name, holds) => {
  expect(containSpecialCharsOrNum(name)).toBe(holds)
})

// Devanagari lies below U+2000 and passes; "₹" is U+20B9 and counts as a picture.
test.each([
  ['रमेश & Sons', false],
  ['Onion 🧅', true],
  ['🚚', true],
  ['₹', true],
])('whether %s holds a picture: %s', (text, holds) => {
  expect(containEmoji(text)).toBe(holds)
})

test.each([
  ['a.b@mandi.co.in', true],
  ['"a b"@[10.0.0.1]', true],
  ['a..b@mandi.in', false],
  ['a@mandi', false],
  ['a b@mandi.in', false],
  [null, false],
])('%s as an e-mail address: %s', (text, isValid) => {
  expect(validateEmail(text)).toBe(isValid)
})

// 4.7 gives 5 and not 4.5: a half star needs an exact half.
test.each([
  ['4.2', 4],
  ['4.5', 4.5],
  ['4.7', 5],
  ['4', 4],
  ['--', 0],
  [undefined, 0],
])('the rating %s fills %s stars', (rating, stars) => {
  expect(toProperRating(rating)).toBe(stars)
})

test('a word begins with a capital', () => {
  expect(['mANDI', '', undefined].map(capitalize)).toEqual(['Mandi', '', ''])
})

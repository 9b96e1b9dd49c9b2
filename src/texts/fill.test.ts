/*
 * Checks how placeholders find their values, as text with `fill` and as list parts with
 * `fillParts`.
 */
import { expect, test } from 'vitest'
import { fill, fillParts } from './fill'

// Each row holds a template, its values and the result. The row with "%s2" and "$&" as values
// proves that what was put in is neither searched again nor read as a replacement pattern.
test.each([
  ['Payment History (%s1)', [12], 'Payment History (12)'],
  ['%s1 lots for %s2, %s1 in all', [3, 'Onion'], '3 lots for Onion, 3 in all'],
  ['Buy %1$s at best prices', ['Onion'], 'Buy Onion at best prices'],
  ['Amount cannot exceed %1d', ['₹5,000'], 'Amount cannot exceed ₹5,000'],
  ['%2s ( %1s ) से बात करें', ['Ravi', 'A'], 'A ( Ravi ) से बात करें'],
  ['Redeem %s%s ?', ['₹', 200], 'Redeem ₹200 ?'],
  ['दर/%sमें', ['kg'], 'दर/kgमें'],
  ['%s1 owes %s2', ['%s2', '$&'], '%s2 owes $&'],
  ['No payment to %1s', [''], 'No payment to '],
  ['Your Commission (%) of 100%', [5], 'Your Commission (%) of 100%'],
  ['Between %1s and %2s', [1], 'Between 1 and %2s'],
])('"%s" with %j reads "%s"', (template, values, expected) => expect(fill(template, ...values)).toBe(expected))

test('what is drawn stands where its placeholder stood', () => {
  // An object stays the same object in the list, where `fill` would join it into the text.
  const name = { isBold: true }
  expect(fillParts('Call %1s now', [name])).toEqual(['Call ', name, ' now'])
})

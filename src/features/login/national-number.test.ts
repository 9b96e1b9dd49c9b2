/*
 * Each row is an edit from one text to another with the caret at the end, and both text and caret
 * of the result are compared.
 */
import { expect, test } from 'vitest'
import { nationalNumber } from './national-number'

test.each([
  ['', '+91 98765 43210', '9876543210'],
  ['', '09876543210', '9876543210'],
  ['', '987654321012', '9876543210'],
  ['9198765432', '91987654321', '9198765432'],
  ['98765', '98765a', '98765'],
])('%s, then %s, leaves %s', (before, edited, left) => {
  const at = (text: string) => ({ text, caret: text.length })
  expect(nationalNumber(at(before), at(edited))).toEqual(at(left))
})

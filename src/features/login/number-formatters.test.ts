/*
 * Runs edits through both formatters, each row naming its own. With digits(6) a pasted text loses
 * its other characters, while a seventh digit gives back the old text.
 */
import { expect, test } from 'vitest'
import { digits, nationalNumber } from './number-formatters'

test.each([
  ['', '+91 98765 43210', '9876543210', nationalNumber],
  ['', '09876543210', '9876543210', nationalNumber],
  ['', '987654321012', '9876543210', nationalNumber],
  ['9198765432', '91987654321', '9198765432', nationalNumber],
  ['98765', '98765a', '98765', nationalNumber],
  ['', 'OTP: 123 456', '123456', digits(6)],
  ['123456', '1234567', '123456', digits(6)],
])('"%s", then "%s", leaves %s', (before, edited, left, format) => {
  const at = (text: string) => ({ text, caret: text.length })
  expect(format(at(before), at(edited))).toEqual(at(left))
})

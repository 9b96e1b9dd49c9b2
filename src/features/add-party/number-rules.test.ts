/*
 * Puts written numbers through getMobileNumberWithoutSpaces first and tests the other two rules on
 * its result. Those two may differ: 919876543210 is shown as 9876543210 but is no mobile number,
 * as its 91 follows neither "+" nor "0".
 */
import { expect, test } from 'vitest'
import { getMobileNumberWithoutSpaces, isValidMobileNumber, phoneNoToTenDigitConverter } from './number-rules'

test.each([
  ['+91 98765-43210', true, '9876543210'],
  ['(0) 98765 43210', true, '9876543210'],
  ['091 98765 43210', true, '9876543210'],
  ['\u202a+91 98765\u00a043210\u202c', true, '9876543210'],
  ['98765 43210', true, '9876543210'],
  ['919876543210', false, '9876543210'],
  ['5876543210', false, '5876543210'],
  ['98765432101', false, '8765432101'],
  ['0253 200 0014', false, '2532000014'],
  ['2345678', false, '2345678'],
])('%s: a mobile number %s, shown as %s', (written, isMobile, shown) => {
  const number = getMobileNumberWithoutSpaces(written)
  expect(isValidMobileNumber(number)).toBe(isMobile)
  expect(phoneNoToTenDigitConverter(number)).toBe(shown)
})

/*
 * Checks initials for extra spaces, a third name, Devanagari vowel signs and an empty name.
 */
import { expect, test } from 'vitest'
import { getInitials } from './initials'

test.each([
  ['ravi', 'R'],
  [' ravi  kumar sharma ', 'RK'],
  ['किशोर कुमार', 'किकु'],
  ['', ''],
])('%j is shown as %s', (name, initials) => {
  expect(getInitials(name)).toBe(initials)
})

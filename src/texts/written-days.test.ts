import { expect, test } from 'vitest'
import { getDay } from '../core/dates'
import { switchLanguage } from './localization'
import { writeDay } from './written-days'

test.each([
  ['hr', '02-Jan-2027'],
  ['hi', '02-जन-2027'],
  ['pa', '02-ਜਨ-2027'],
  ['ta', '02-ஜன-2027'],
])('a day in short reads well in %s', async (language, written) => {
  await switchLanguage(language)
  expect(writeDay(getDay('2027-01-02')!, { month: 'short', separator: '-' })).toBe(written)
})

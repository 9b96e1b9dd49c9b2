import { afterEach, expect, test, vi } from 'vitest'
import { switchLanguage } from '../../texts/localization'
import { getPriceRange, nameDay } from './rate-wording'

afterEach(() => vi.useRealTimers())

test.each([
  ['en', new Date(2024, 2, 1), "Today's Rate"],
  ['en', new Date(2024, 1, 29), "Yesterday's Rate"],
  ['en', new Date(2024, 1, 5), '05 February 2024'],
  ['en', new Date(2024, 2, 2), '02 March 2024'],
  ['hi', new Date(2024, 1, 5), '05 फ़रवरी 2024'],
  ['mr', new Date(2024, 1, 5), '05 फेब्रुवारी 2024'],
  ['hr', new Date(2024, 1, 5), '05 February 2024'],
])('in %s, soon after midnight, %s is called "%s"', async (language, day, name) => {
  vi.useFakeTimers({ now: new Date(2024, 2, 1, 0, 5) })
  await switchLanguage(language)
  expect(nameDay(day, 'todayRate', 'yesterdayRate')).toBe(name)
})

test('a price that was not sent is not shown as nothing', async () => {
  await switchLanguage('en')
  expect(getPriceRange({ minPrice: '1480', maxPrice: '125000' })).toBe('Min ₹1,480 - Max ₹1,25,000')
  expect(getPriceRange({ minPrice: '1480', maxPrice: '' })).toBe('Not Available')
})

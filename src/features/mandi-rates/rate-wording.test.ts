import { afterEach, expect, test, vi } from 'vitest'
import { getDay } from '../../core/dates'
import { switchLanguage } from '../../texts/localization'
import { getPriceRange, nameDay } from './rate-wording'

afterEach(() => vi.useRealTimers())

test.each([
  ['en', '2024-03-01', "Today's Rate"],
  ['en', '2024-02-29', "Yesterday's Rate"],
  ['en', '2024-02-05', '05 February 2024'],
  ['en', '2024-03-02', '02 March 2024'],
  ['hi', '2024-02-05', '05 फ़रवरी 2024'],
  ['mr', '2024-02-05', '05 फेब्रुवारी 2024'],
  ['hr', '2024-02-05', '05 February 2024'],
])('in %s, soon after midnight in India, %s is called "%s"', async (language, day, name) => {
  vi.useFakeTimers({ now: new Date('2024-03-01T00:05+05:30') })
  await switchLanguage(language)
  expect(nameDay(getDay(day)!, 'todayRate', 'yesterdayRate')).toBe(name)
})

test('a price that was not sent is not shown as nothing', async () => {
  await switchLanguage('en')
  expect(getPriceRange({ minPrice: '1480', maxPrice: '125000' })).toBe('Min ₹1,480 - Max ₹1,25,000')
  expect(getPriceRange({ minPrice: '1480', maxPrice: '' })).toBe('Not Available')
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  convertDate,
  ddMMMyyyy,
  displayDateOrder,
  formattedDateFromDateTime,
  getCreatedDateDifference,
  getDateFromString,
  getMMYYYYDate,
  getMonthOfShownDay,
  getToday,
  yyyyMMddHHmmss,
} from './dates'

const zone = process.env.TZ

beforeEach(() => {
  // The phone thinks that it is elsewhere.
  process.env.TZ = 'America/New_York'
  vi.useFakeTimers({ now: new Date('2024-03-09T20:00:00Z') })
})
afterEach(() => {
  process.env.TZ = zone
  vi.useRealTimers()
})

test.each([
  ['2024-01-05T14:03:09Z', '2024-01-05 19:33:09'],
  ['2024-01-05T20:03:09.123456Z', '2024-01-06 01:33:09'],
  ['2024-01-05 14:03:09+05:30', '2024-01-05 14:03:09'],
  ['2024-01-05T14:03:09+0000', '2024-01-05 19:33:09'],
  ['2024-01-05 14:03:09', '2024-01-05 14:03:09'],
  ['2024-01-05T14:03', '2024-01-05 14:03:00'],
  ['2024-01-05', '2024-01-05 00:00:00'],
  ['2024-13-05', '--'],
  ['tomorrow', '--'],
  ['null', '--'],
  ['', '--'],
  [null, '--'],
])('the moment %s is %s in India', (text, local) => {
  expect(formattedDateFromDateTime(getDateFromString(text), yyyyMMddHHmmss)).toBe(local)
})

test.each([
  ['2024-03-09', '09-Mar-2024'],
  ['2024-3-9', '09-Mar-2024'],
  ['2024-12-31T23:00:00Z', '31-Dec-2024'],
  ['0000-00-00', '--'],
  ['2024-03', '--'],
  ['', '--'],
  [undefined, '--'],
])('the day of %s is %s, whatever time follows', (text, day) => {
  expect(convertDate(text, ddMMMyyyy)).toBe(day)
})

test('a moment can be told to the millisecond', () => {
  const moment = new Date('2024-01-05T09:08:07.042+05:30')
  expect(formattedDateFromDateTime(moment, `${yyyyMMddHHmmss}.SSS`)).toBe('2024-01-05 09:08:07.042')
})

test('each screen has its pattern, and a missing date means today where an order is dated', () => {
  expect(getMMYYYYDate('2024-02-09 12:00:00')).toBe('February 2024')
  expect(getToday()).toBe('2024-03-10')
  expect(displayDateOrder()).toBe('10-Mar-2024')
  expect(displayDateOrder(null)).toBe('10-Mar-2024')
  expect(displayDateOrder('')).toBe('--')
})

test.each([
  ['05-Jan-2022', 'January 2022'],
  ['31-mar-2024', 'March 2024'],
  ['05-Foo-2022', ''],
  ['2022-01-05', ''],
  ['', ''],
])('the month of "%s" is "%s"', (text, month) => {
  expect(getMonthOfShownDay(text)).toBe(month)
})

test.each([
  ['2024-01-05T00:05:00', '5 January, 12:05 AM'],
  ['2024-01-05T12:30:00', '5 January, 12:30 PM'],
  ['2024-01-05T13:07:00', '5 January, 1:07 PM'],
])('%s on the clock is %s', (text, shown) => {
  expect(formattedDateFromDateTime(getDateFromString(text), 'd MMMM, h:mm a')).toBe(shown)
})

test.each([
  ['2024-03-09T19:58:30Z', 1],
  ['2024-03-09T20:01:30Z', -1],
  ['null', undefined],
  ['', undefined],
])('%s was %s minutes ago', (text, minutes) => {
  expect(getCreatedDateDifference(text)).toBe(minutes)
})

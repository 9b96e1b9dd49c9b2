import { render } from 'preact'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { getArrivalDispatchDateFormatted } from '../../backend/orders/order-sides'
import { switchLanguage } from '../../texts/localization'
import { UpdatedOnStrip } from './order-head'
import { getPhotoBatches } from './photo-activity'

const zone = process.env.TZ

beforeAll(async () => {
  process.env.TZ = 'America/New_York'
  await switchLanguage('en')
})

afterAll(() => {
  process.env.TZ = zone
})

test.each([
  ['2024-03-04T18:35:00Z', 'Order updated on 5 March 2024 at 12:05 AM'],
  ['2024-03-05T07:00:00Z', 'Order updated on 5 March 2024 at 12:30 PM'],
  ['soon', ''],
  [null, ''],
])('an order recorded at %s says: %s', (moment, text) => {
  const host = document.createElement('div')
  render(<UpdatedOnStrip order={readOrder({ created_on: moment })} />, host)
  expect(host.textContent).toBe(text.replace(/ (?=[AP]M)/, '\u00a0'))
})

test('an order without a date of its own has the day on which it was recorded, as India counts it', () => {
  expect(getArrivalDispatchDateFormatted(readOrder({ created_on: '2024-03-04T18:35:00Z' }))).toBe('05-Mar-2024')
})

test('files stand together by trader and ten minutes, newest first, undated ones last', () => {
  const files: [url: string, creator: string, moment: string | null][] = [
    ['undated', 'buyer', null],
    ['12:00', 'buyer', '2024-03-05T12:04:59Z'],
    ['12:10', 'buyer', '2024-03-05T12:05:00Z'],
    ['12:10 too', 'buyer', '2024-03-05T12:14:59Z'],
    ['seller', 'seller', '2024-03-05T12:04:59Z'],
  ]
  const { images } = readOrder({
    images: files.map(([url, creator_id, created_on]) => ({ url, creator_id, created_on })),
  })
  const batches = getPhotoBatches(images)
  expect(batches.map(({ urls }) => urls)).toEqual([['12:10', '12:10 too'], ['12:00'], ['seller'], ['undated']])
  expect(batches[0]?.addedAt).toEqual(new Date('2024-03-05T12:05:00Z'))
})

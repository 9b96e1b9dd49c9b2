import { expect, test } from 'vitest'
import { type DSListItemModel, readPostDetail } from './ds-list-item-model'
import { getPostedDate, getPostFacts, getPostPlace, getPrice } from './post-wording'

const post = (fields: object): DSListItemModel => readPostDetail({ u_id: 'p1', ...fields })

test.each([
  [{ min_price: 1800, max_price: 2000 }, '₹1,800 - ₹2,000'],
  [{ min_price: 1800, max_price: 2000, is_mq: true }, '₹1,800'],
  [{ min_price: 1500.5, max_price: 0 }, '₹1,500.5'],
  [{ min_price: 150_000, max_price: 150_000, currency_symbol: '' }, '₹1,50,000'],
])('the price of %j reads %s', (fields, price) => {
  expect(getPrice(post(fields))).toBe(price)
})

test.each([
  [{ district: 'Nashik', state: 'Maharashtra' }, 'Nashik, Maharashtra'],
  [{ district: 'Nashik' }, 'Nashik'],
  [{ district: ' ' }, ''],
])('the place of %j reads "%s"', (fields, place) => {
  expect(getPostPlace(post(fields))).toBe(place)
})

test.each([
  ['2024-03-05T14:07:09.512Z', '05 Mar 2024', '2024-03-05 14:07:09'],
  ['2024-03-05T23:59:59+05:30', '05 Mar 2024', '2024-03-05 23:59:59'],
  ['yesterday', '', 'null'],
])('a post of %s is dated "%s", and %s for events', (updated_on, date, timestamp) => {
  expect(getPostedDate(post({ updated_on }))).toBe(date)
  expect(getPostFacts(post({ updated_on })).listing_timestamp).toBe(timestamp)
})

test.each([
  [['5', '2'], [2000, 2500, '2'], '500.0', '20.0-25.0'],
  [['2.5', '1'], [20_000, 25_000, '1'], '2500.0', '20.0-25.0'],
  [['5', '3'], [0, 25, '1'], '5.0', 'null-0.025'],
  [['', '2'], [2000, 0, ''], '0.0', 'null'],
  [['5', ''], [45, 50, '3'], 'null', '45.0-50.0'],
  [['some', '2'], [45, 50, '3'], 'null', '45.0-50.0'],
])('events tell %j at %j in kilograms: %s at %s', ([quantity, unit], [min_price, max_price, rate], volume, range) => {
  const facts = getPostFacts(
    post({
      commodity_quantity_value: quantity,
      commodity_quantity_id: unit,
      min_price,
      max_price,
      rate_range_id: rate,
    }),
  )
  expect(facts).toMatchObject({ trade_volume: volume, rate_range: range })
})

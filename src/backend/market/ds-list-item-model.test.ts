/*
 * Checks how leniently posts are read and where a reply must fail instead. A bad field falls back
 * to a default and a bad row is dropped, but a page without a list or a rate without a price is
 * refused.
 */
import { expect, test } from 'vitest'
import { pageAfter } from '../records/pages'
import { readDSListDataModel, readDSListItemModel } from './ds-list-item-model'
import { readRateChangesModel } from './rate-changes-model'

test.each([
  [1800, 1800],
  [1800.5, 1800.5],
  ['2500.0', 2500],
  [null, 0],
  ['much', 0],
])('a post whose price is written as %j costs %d', (min_price, price) => {
  expect(readDSListItemModel({ u_id: 'p1', min_price })?.minPrice).toBe(price)
})

test('one post that can not be read costs itself alone', () => {
  // The empty object goes because it has neither an id nor a commodity name; p2 stays although its
  // owner is a number. The count remains the 40 that the reply states, not the two rows read.
  const results = [{ u_id: 'p1', images: 'none', is_mq: 'yes' }, null, 'post', {}, { u_id: 'p2', user_data: 7 }]
  const { results: posts, count } = readDSListDataModel({ results, count: 40 })
  expect(posts.map(({ postId }) => postId)).toEqual(['p1', 'p2'])
  expect(posts[0]).toMatchObject({ images: [], isManagedClient: false, owner: undefined })
  expect(count).toBe(40)
})

// Reading these as empty would tell a trader that there are no posts.
test.each([{}, { count: 3 }])('the page %j says nothing of what there is', (page) => {
  expect(() => readDSListDataModel(page)).toThrow()
})

test.each([{ results: [] }, { count: 0, results: null }])('the page %j says that there are none', (page) => {
  expect(pageAfter(0)(readDSListDataModel(page))).toMatchObject({ rows: [], sent: 0 })
})

test('an owner without commodities can be ordered from', () => {
  const post = readDSListItemModel({ u_id: 'p1', user_data: { user_id: 77, first_name: 'Asha' } })
  expect(post?.owner).toMatchObject({ userId: '77', businessItems: [] })
})

// Only an expired rate may lack price and unit.
test.each([
  [
    { min_price: 2500, max_price: 2600, rate_range_id: 2 },
    { minPrice: 2500, rateUnit: '2' },
  ],
  [{ is_expired: true }, { isExpired: true }],
  [{ max_price: 2600, rate_range_id: '2' }, undefined],
  [{ min_price: 2500, rate_range_id: '9' }, undefined],
  [{ min_price: 2500 }, undefined],
])('today’s rate %j', (reply, rate) => {
  if (rate) expect(readRateChangesModel(reply)).toMatchObject(rate)
  else expect(() => readRateChangesModel(reply)).toThrow()
})

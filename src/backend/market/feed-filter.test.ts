/*
 * Counts the criteria in force for a supply feed: a place needs its district, and withGuarantee
 * adds nothing there, so "Onion" with it gives 1, not 2.
 */
import { expect, test } from 'vitest'
import { type FeedFilter, getFilterCount } from './feed-filter'

const place = (districtId: string) => ({ districtId, cityName: { default_lang: 'Pune' }, stateName: {} })

test.each<[string, FeedFilter, number]>([
  ['a place', { location: place('521') }, 1],
  ['a place without its district, which narrows nothing', { location: place('') }, 0],
  ['a name and the switch of the other side', { commodityName: 'Onion', withGuarantee: true }, 1],
])('%s', (_, filter, count) => {
  expect(getFilterCount('SUPPLY', filter)).toBe(count)
})

import { beforeEach, expect, test, vi } from 'vitest'
import { linkedScreens, openDeepLink } from './linked-screens'
import { mandiCommodityListIntent, mandiListIntent } from './mandi-intents'

vi.mock('./mandi-intents', () => ({ mandiCommodityListIntent: vi.fn(), mandiListIntent: vi.fn() }))

const onion = { commodity_id: 7, commodity_name: 'प्याज़', commodity_default_name: 'Onion', image_url: '/onion.svg' }
const shownOnion = { id: '7', commodityName: 'प्याज़', defaultName: 'Onion', imageUrl: '/onion.svg' }

type Opener = (...given: never[]) => unknown

/** Every name has a row, and what it opens with which id. */
const rows: [screenName: string, id: string, opener: Opener, given?: unknown][] = [
  ['mandi_mandiwise_rate', '', mandiCommodityListIntent],
  ['mandi_commoditywise_rate', JSON.stringify(onion), mandiListIntent, { commodity: shownOnion }],
  ['mandi_commoditywise_rate', '{}', mandiCommodityListIntent],
  ['mandi_commoditywise_rate', 'abc', mandiCommodityListIntent],
  ['mandi_commoditywise_rate', JSON.stringify({ ...onion, commodity_name: 5 }), mandiCommodityListIntent],
]

beforeEach(() => vi.clearAllMocks())

test.each(rows)('%s with the id "%s" opens the right screen', (screenName, id, opener, given) => {
  openDeepLink(screenName, id)
  expect(opener).toHaveBeenCalledOnce()
  if (given) expect(vi.mocked(opener).mock.lastCall).toEqual([given])
})

test('every name is tried, and one that nobody knows opens nothing', () => {
  expect([...new Set(rows.map(([screenName]) => screenName))]).toEqual(Object.keys(linkedScreens))
  for (const name of ['', 'Mandi_mandiwise_rate', 'toString']) openDeepLink(name)
  for (const [, , opener] of rows) expect(opener).not.toHaveBeenCalled()
})

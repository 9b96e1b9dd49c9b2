import { isJsonMap, type JsonMap } from '../../core/json-readers'
import { bare } from '../envelopes'
import { readCommodityRates } from '../mandi-rates/commodity-rates'
import { readMandiPage } from '../mandi-rates/mandi'
import { readPriceTrend } from '../mandi-rates/price-trend'
import { get } from '../rest'

/** The rates come without a code that says yes or no. Where there are none, the result may be missing. */
const rates = <Reply>(read: (result: JsonMap) => Reply) =>
  bare(({ result }) => {
    const found = result ?? {}
    if (!isJsonMap(found) || !Array.isArray(found.data ?? [])) throw new TypeError('The reply holds no rates')
    return read(found)
  })

interface MandiPage {
  rowsBefore: number
  commodity: string
  size?: number
}

/** The very first page begins at 0, a later one with the row behind those before it. */
const firstRowAfter = (rowsBefore: number) => rowsBefore && rowsBefore + 1

interface MandiSearch extends MandiPage {
  latitude: string
  longitude: string
  /** The search text. */
  market: string
  sortBy: string
  sortType: string
}

/** The mandis that quote one commodity. */
export const getMandiRates = get(
  'MANDI_RATE',
  ({ commodity, size = 20, latitude, longitude, market, sortBy, sortType, rowsBefore }: MandiSearch) => ({
    path: '/commodity/mandidetail',
    query: {
      commodity,
      size,
      latitude,
      longitude,
      market,
      sort_by: sortBy,
      sort_type: sortType,
      from: firstRowAfter(rowsBefore),
    },
  }),
  rates(readMandiPage),
)

/** The commodities with mandi rates; `commodity` is the search text. */
export const getCommodityRates = get(
  'MANDI_RATE',
  ({ mobile, size = 20, rowsBefore, commodity }: MandiPage & { mobile: string }) => ({
    path: '/commodity/mandilist',
    query: { mobile, size, from: firstRowAfter(rowsBefore), commodity },
  }),
  rates(readCommodityRates),
)

/** The price of one commodity in one mandi over a week. */
export const getPriceTrend = get(
  'MANDI_RATE',
  (market: string, commodity: string) => ({
    path: '/mandi/commoditypricetrend',
    query: { market, commodity, days: 7 },
  }),
  rates(readPriceTrend),
)

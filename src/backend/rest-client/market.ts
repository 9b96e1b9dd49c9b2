import { getMapCheckedList, isJsonMap, type JsonMap } from '../../core/json-readers'
import { done, mapOutcome } from '../../core/outcome'
import { bare, consent, data, type ReadReply } from '../envelopes'
import { readCommodityRates } from '../mandi-rates/commodity-rates'
import { readMandiPage } from '../mandi-rates/mandi'
import { readPriceTrend } from '../mandi-rates/price-trend'
import { readCommodityResponseModel } from '../records/commodity-model'
import { type CommodityPickerMapModel, readCommodityPickerMapModel } from '../records/commodity-picker-model'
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
export const getMandiList = get(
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
export const getMandiCommodityList = get(
  'MANDI_RATE',
  ({ mobile, size = 20, rowsBefore, commodity }: MandiPage & { mobile: string }) => ({
    path: '/commodity/mandilist',
    query: { mobile, size, from: firstRowAfter(rowsBefore), commodity },
  }),
  rates(readCommodityRates),
)

/** The price of one commodity in one mandi over a week. */
export const getCommodityDetail = get(
  'MANDI_RATE',
  (market: string, commodity: string) => ({
    path: '/mandi/commoditypricetrend',
    query: { market, commodity, days: 7 },
  }),
  rates(readPriceTrend),
)

/**
 * The categories count whatever else the reply says of itself. None at all must be meant so: the phone's own copy goes
 * by it.
 */
const readMaster: ReadReply<CommodityPickerMapModel[]> = (reply) => {
  const categories = getMapCheckedList(reply, 'data', readCommodityPickerMapModel)
  if (categories.length > 0) return done(categories)
  const answer = 'response_code' in reply ? consent(reply) : done(undefined)
  const isEmpty = Array.isArray(reply.data) && reply.data.length === 0
  if (answer.status === 'done' && !isEmpty) throw new TypeError('The reply holds no categories')
  return mapOutcome(answer, () => [])
}

/** Every commodity, by category, or those that a search finds. */
export const getAllCommodities = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity/master', query: { search } }),
  readMaster,
)

/** The commodities that a typed name may mean. */
export const getCommoditySearch = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity', query: { q: search } }),
  data(readCommodityResponseModel),
)

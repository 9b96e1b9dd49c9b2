import { bare, data, rows } from '../envelopes'
import { readCommodityResponseModel } from '../records/commodity-model'
import { readCommodityPickerMapModel } from '../records/commodity-picker-model'
import { get } from '../rest'

interface MandiPage {
  /** How many rows are held already. */
  from: number
  commodity: string
  size?: number
}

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
  ({ commodity, size = 20, latitude, longitude, market, sortBy, sortType, from }: MandiSearch) => ({
    path: '/commodity/mandidetail',
    query: { commodity, size, latitude, longitude, market, sort_by: sortBy, sort_type: sortType, from },
  }),
  bare(),
)

/** The commodities with mandi rates; `commodity` is the search text. */
export const getMandiCommodityList = get(
  'MANDI_RATE',
  ({ mobile, size = 20, from, commodity }: MandiPage & { mobile: string }) => ({
    path: '/commodity/mandilist',
    query: { mobile, size, from, commodity },
  }),
  bare(),
)

/** The price of one commodity in one mandi over a week. */
export const getCommodityDetail = get(
  'MANDI_RATE',
  (market: string, commodity: string) => ({
    path: '/mandi/commoditypricetrend',
    query: { market, commodity, days: 7 },
  }),
  bare(),
)

/** Every commodity, by category. */
export const getAllCommodities = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity/master', query: { search } }),
  rows(readCommodityPickerMapModel),
)
export const getCommoditySearch = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity', query: { q: search } }),
  data(readCommodityResponseModel),
)

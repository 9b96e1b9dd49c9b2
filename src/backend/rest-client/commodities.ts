import { getMapCheckedList } from '../../core/json-readers'
import { done, mapOutcome } from '../../core/outcome'
import { consent, data, type ReadReply } from '../envelopes'
import { readCommodityResponseModel } from '../records/commodity-model'
import { type CommodityPickerMapModel, readCommodityPickerMapModel } from '../records/commodity-picker-model'
import { get } from '../rest'

/**
 * Categories are taken whatever code comes with them. None at all are believed only of a list that is there and empty:
 * the phone's own copy would be emptied too.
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
export const searchCommodities = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity', query: { q: search } }),
  data(readCommodityResponseModel),
)

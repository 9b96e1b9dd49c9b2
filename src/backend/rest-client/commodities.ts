import { getMapCheckedList } from '../../core/json-readers'
import { done, mapOutcome } from '../../core/outcome'
import { consent, data, type ReadReply } from '../envelopes'
import { readCommodityResponseModel } from '../records/commodity-model'
import { type CommodityPickerMapModel, readCommodityPickerMapModel } from '../records/commodity-picker-model'
import { get } from '../rest'

/** Categories are taken whatever code comes with them. */
const readCategories: ReadReply<CommodityPickerMapModel[]> = (reply) => {
  const categories = getMapCheckedList(reply, 'data', readCommodityPickerMapModel)
  const isAnswered = categories.length > 0 || ('data' in reply && !('response_code' in reply))
  return mapOutcome(isAnswered ? done(undefined) : consent(reply), () => categories)
}

/** None at all are believed only of a list that is there and empty: the phone's own copy would be emptied too. */
const readMaster: ReadReply<CommodityPickerMapModel[]> = (reply) => {
  const outcome = readCategories(reply)
  const isEmpty = Array.isArray(reply.data) && reply.data.length === 0
  if (outcome.status === 'done' && outcome.value.length === 0 && !isEmpty)
    throw new TypeError('The reply holds no categories')
  return outcome
}

const master = (search: string) => ({ path: '/commodity/master', query: { search } })

/** Every commodity, by category. */
export const getAllCommodities = get('USER_SERVICE', () => master(''), readMaster)

/** Those that a search finds, by category. */
export const findCommodities = get('USER_SERVICE', master, readCategories)

/** The commodities that a typed name may mean. */
export const searchCommodities = get(
  'USER_SERVICE',
  (search: string) => ({ path: '/commodity', query: { q: search } }),
  data(readCommodityResponseModel),
)

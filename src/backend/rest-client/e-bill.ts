import { readEZorviDynamicDataModel } from '../e-bill/e-zorvi-dynamic-data-model'
import { data } from '../envelopes'
import { readPdfDataModel } from '../records/pdf-data-model'
import { get, post } from '../rest'

export const getBillConfig = get('APP', '/v2/account/ezorvi/config', data(readEZorviDynamicDataModel))

/** Answers with the address of the bill's PDF. */
export const createEZorvi = post(
  'APP',
  (bill: object) => ({ path: '/v2/order/create/ezorvi', query: { ezrovi_version: 'V3' }, body: bill }),
  data(readPdfDataModel),
)

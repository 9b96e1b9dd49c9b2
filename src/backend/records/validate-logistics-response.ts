import { flag, recordReader } from './fields'

/** Whether a truck can be booked from or to a place. */
export const readValidateLogisticsResponse = recordReader({ logisticAllowed: flag('logistic_allowed') })

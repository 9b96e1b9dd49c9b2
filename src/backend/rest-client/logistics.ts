import { data, rows } from '../envelopes'
import { readValidateLogisticsResponse } from '../records/validate-logistics-response'
import { get, postNote } from '../rest'
import { readTruckVariant } from '../trucks/truck-variant'

const contentType = 'application/json'

/** Refused with code 90 when no truck is free on that day. */
export const checkTruckDay = get(
  'APP',
  (datetime: string) => ({ path: '/logistic/slots', query: { datetime }, contentType }),
  rows(),
)

export const getTruckVariants = get('APP', () => ({ path: '/logistic/variant', contentType }), rows(readTruckVariant))

/** Whether trucks go from or to a place. */
export const validateLogistics = postNote(
  'APP',
  (places: { source_location_id?: string; target_location_id?: string }) => ({
    path: '/v2/account/validate/logistic',
    body: places,
    contentType,
  }),
  data(readValidateLogisticsResponse),
)

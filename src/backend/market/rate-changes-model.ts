import type { JsonMap } from '../../core/json-readers'
import { toKilograms } from '../../core/money'
import { decimal, flag, recordReader, text } from '../records/fields'
import type { DSListItemModel } from './ds-list-item-model'

const readRate = recordReader({
  minPrice: decimal('min_price'),
  maxPrice: decimal('max_price'),
  /** The code of the unit for which the price is. */
  rateUnit: text('rate_range_id'),
  /** Nothing can be ordered any more. */
  isExpired: flag('is_expired'),
})

/** What a managed client's post costs today. */
export type RateChangesModel = ReturnType<typeof readRate>

/** Without a price, or for a unit that nobody knows, the reply says nothing. */
export function readRateChangesModel(map: JsonMap): RateChangesModel {
  const rate = readRate(map)
  if (!rate.isExpired && (rate.minPrice <= 0 || !toKilograms(1, rate.rateUnit)))
    throw new TypeError('The reply names no rate')
  return rate
}

/** Whether a post still costs what the trader has read. He orders at its least price; the highest says nothing. */
export const isSameRate = (post: DSListItemModel, { minPrice, rateUnit }: RateChangesModel) =>
  post.minPrice === minPrice && post.rateUnit === rateUnit

/** The post as it stands today. */
export const withRate = (
  post: DSListItemModel,
  { minPrice, maxPrice, rateUnit }: RateChangesModel,
): DSListItemModel => ({ ...post, minPrice, maxPrice, rateUnit })

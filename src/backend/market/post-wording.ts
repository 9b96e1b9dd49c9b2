import { ddMMMyyyyNoHyphen, formattedDateFromDateTime, yyyyMMddHHmmss } from '../../core/dates'
import { getFormattedAmount, toAmount, toKilograms, unitPricePerKg, withDecimal } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import type { DSListItemModel } from './ds-list-item-model'
import type { FeedKind } from './feed-filter'
import { feedStore } from './feed-store'

/** "05 Mar 2024", "" when it isn't known. */
export const getPostedDate = ({ updatedOn }: DSListItemModel) =>
  updatedOn ? formattedDateFromDateTime(updatedOn, ddMMMyyyyNoHyphen) : ''

/** "Lasalgaon, Maharashtra" */
export const getPostPlace = ({ district, state }: DSListItemModel) =>
  [district, state].filter((name) => name.trim()).join(', ')

/** "₹1,800 - ₹2,000"; one price where none other is named. A managed client buys at the first. */
export function getPrice(post: DSListItemModel) {
  const { minPrice, maxPrice, currencySymbol, isManagedClient } = post
  const isRange = !isManagedClient && maxPrice !== 0 && maxPrice !== minPrice
  return getOrderPrice(post) + (isRange ? ` - ${currencySymbol}${getFormattedAmount(maxPrice)}` : '')
}

/** "₹1,800", at which he orders on a post. */
export const getOrderPrice = ({ currencySymbol, minPrice }: Pick<DSListItemModel, 'currencySymbol' | 'minPrice'>) =>
  `${currencySymbol}${getFormattedAmount(minPrice)}`

/** "/Quintal", which follows a price; "" where nobody knows for how much that is. */
export function getPerUnit({ rateUnit }: Pick<DSListItemModel, 'rateUnit'>) {
  const unit = feedStore.unitName(rateUnit)
  return unit && `/${unit}`
}

export function getRateLabel(kind: FeedKind, { isManagedClient }: DSListItemModel): TextKey {
  if (kind === 'SUPPLY') return 'sellingRange'
  return isManagedClient ? 'buyingRate' : 'buyingRange'
}

/** "50 Quintal/Week" */
export function getQuantityText({ quantity, quantityUnit, quantityUnitName, isManagedClient }: DSListItemModel) {
  const unit = feedStore.unitName(quantityUnit) || quantityUnitName
  return `${quantity} ${unit}/${getString(isManagedClient ? 'day' : 'week')}`
}

/** What events tell of a post: how much in kilograms, when, and at which price a kilogram; "null" for what is absent. */
export function getPostFacts(post: DSListItemModel) {
  const { quantity, quantityUnit, rateUnit, minPrice, maxPrice, updatedOn } = post
  const amount = quantity || 0
  const volume = quantityUnit && withDecimal(toKilograms(amount, quantityUnit) ?? toAmount(amount))
  const perKg = (price: number) => (price && unitPricePerKg(rateUnit, price)) || 'null'
  return {
    trade_volume: volume || 'null',
    listing_timestamp: updatedOn ? formattedDateFromDateTime(updatedOn, yyyyMMddHHmmss) : 'null',
    rate_range: rateUnit ? `${perKg(minPrice)}-${perKg(maxPrice)}` : 'null',
  }
}

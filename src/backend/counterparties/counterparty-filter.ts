import { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedString, parseJsonMap } from '../../core/json-readers'
import type { CommodityPickerModel } from '../records/commodity-picker-model'
import type { LocationModel } from '../records/location-model'

/** What the trader has chosen on the filter screen; what is absent narrows nothing. */
export interface FilterModel {
  readonly commodity?: CommodityPickerModel | undefined
  readonly location?: LocationModel | undefined
  /** True: only those who owe something. False: only those who don't. */
  readonly paymentDue?: boolean | undefined
}

/** What narrows a list of counterparties, under the names by which the back end knows it. */
export type PartyQuery = {
  search?: string
  due_amount?: 'True' | 'False'
  commodity?: string
  district_id?: string
}

/** How many choices a filter holds. */
export const getFilterCount = (filter: FilterModel) =>
  Object.values(filter).filter((choice) => choice !== undefined).length

/** Keeps the filter for the requests of the counterparties tab. */
export function saveFilter({ commodity, location, paymentDue }: FilterModel) {
  AppPreferences.agentsFilterData = JSON.stringify({
    commodityId: commodity ? String(commodity.id) : null,
    districtId: location?.districtId || null,
    rating: null,
    paymentDue: paymentDue ?? null,
  })
}

export function removeSavedFilter() {
  AppPreferences.agentsFilterData = ''
}

export function getSavedFilter(): PartyQuery {
  const saved = parseJsonMap(AppPreferences.agentsFilterData) ?? {}
  const commodity = getMapCheckedString(saved, 'commodityId')
  const district = getMapCheckedString(saved, 'districtId')
  return {
    ...(typeof saved.paymentDue === 'boolean' && { due_amount: saved.paymentDue ? 'True' : 'False' }),
    ...(commodity && { commodity }),
    ...(district && { district_id: district }),
  }
}

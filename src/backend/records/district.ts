import { inside, recordReader, text, whole } from './fields'
import { getDisplayName, readLocalizedString } from './localized-string'

export type District = ReturnType<typeof readDistrict>

/** Where a trader is at home, or where the goods of an order come from or go to. */
export const readDistrict = recordReader({
  cityName: inside('city_name', readLocalizedString),
  stateName: inside('state_name', readLocalizedString),
  districtId: text('district_id'),
  lat: text('lat'),
  long: text('long'),
  state: whole('state'),
})

type Place = Pick<District, 'cityName' | 'stateName'>

export const getCityName = (place: Place, languageCode?: string) => getDisplayName(place.cityName, languageCode)
export const getStateName = (place: Place, languageCode?: string) => getDisplayName(place.stateName, languageCode)

/** "Pune, Maharashtra" */
export const getDisplayAddress = (place: Place, languageCode?: string) =>
  [getCityName(place, languageCode), getStateName(place, languageCode)].filter(Boolean).join(', ')

/** "Pune (Maharashtra)" */
export const getAddressInBrackets = (place: Place) => `${getCityName(place)} (${getStateName(place)})`

import type { District } from './district'
import { inside, recordReader, text } from './fields'
import { readLocalizedString } from './localized-string'

/** A place that a trader picks. The record of where somebody is at home serves as one too. */
export type LocationModel = Pick<District, 'districtId' | 'cityName' | 'stateName'>

export const readLocationModel = recordReader({
  districtId: text('district_id'),
  cityName: inside('city_name', readLocalizedString),
  stateName: inside('state_name', readLocalizedString),
})

/** The same in the words of the back end. */
export const writeLocation = ({ districtId, cityName, stateName }: LocationModel) => ({
  district_id: districtId,
  city_name: cityName,
  state_name: stateName,
})

import type { RoleEnum } from '../../core/app-preferences'
import { rows } from '../envelopes'
import { readLocationModel } from '../records/location-model'
import { get } from '../rest'

export const searchCities = get(
  'APP',
  (input: string) => ({ path: '/v2/account/search/cities', query: { input } }),
  rows(readLocationModel),
)

/** Districts that fit the typed text. */
export const searchDistricts = get(
  'APP',
  (input: string, global: boolean, role: RoleEnum) => ({
    path: '/v2/account/search/district',
    query: { input, global, role },
  }),
  rows(readLocationModel),
)

/** Cities near a position. */
export const getNearbyPlaces = get(
  'APP',
  (latitude: string, longitude: string) => ({
    path: '/v2/account/auto-detect/cities',
    query: { lat: latitude, long: longitude },
  }),
  rows(readLocationModel),
)

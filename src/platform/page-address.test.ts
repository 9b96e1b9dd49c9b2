/*
 * Compares whole addresses as plain strings, so the order of the added values and their encoding
 * count too. The values come from AppPreferences at the time of the call, which is why they are
 * set before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { getBannerPageAddress, getPageAddress, getUrlWithPlatformParam } from './page-address'

beforeEach(() => {
  AppPreferences.languageCode = 'mr'
  AppPreferences.userName = 'Asha & Sons'
  AppPreferences.mobileNumber = '9876543210'
})

it.each([
  ['https://a.in/help', 'https://a.in/help?lang=mr&linkVersion=v2&zorvi_platform=android'],
  ['https://a.in/help?topic=2#top', 'https://a.in/help?topic=2&lang=mr&linkVersion=v2&zorvi_platform=android#top'],
])('asks for %s in the language of the trader', (address, whole) => {
  expect(getUrlWithPlatformParam(getPageAddress(address))).toBe(whole)
})

it('tells only the pages of the operator who the trader is', () => {
  // A path belongs to the app's own origin and is therefore trusted; an empty business name still
  // gets its place.
  expect(getBannerPageAddress('/pages/offer', '')).toBe(
    '/pages/offer?lang=mr&name=Asha%20%26%20Sons&phone=9876543210&business_name=&linkVersion=v2',
  )
  expect(getBannerPageAddress('https://other.in/offer', 'Asha Traders')).toBe(
    'https://other.in/offer?lang=mr&linkVersion=v2',
  )
})

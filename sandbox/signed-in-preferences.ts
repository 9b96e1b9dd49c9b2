/*
 * Builds the stored preferences of a phone on which a trader is signed in, from the trader, the
 * token and the user document made of both. The values are gathered in their own types first and
 * encoded together at the end.
 */
import { getMapCheckedString } from '../src/core/json-readers'
import { userDocument } from './services/trader-documents'
import { encipheredGatewayKey } from './settings'
import type { Trader } from './world/world'

/**
 * The part of the user document that goes into user_view_model. A key that the document lacks is
 * written as null, since JSON.stringify would drop an undefined one.
 */
const onboardingKeys = [
  'user_id',
  'first_name',
  'is_registered',
  'is_active',
  'business_name',
  'location',
  'location_district',
  'location_state',
  'location_area',
  'business_items',
  'role',
  'username',
  'profile_status',
  'profile_image',
  'district',
  'is_farmer',
  'auth_token',
  'user_filled_steps',
]

/** What the app has stored on a phone where the trader has signed in: each key with its JSON text. */
export function signedInPreferences(trader: Trader, token: string): Record<string, string> {
  const user = userDocument(trader, token)
  const location = getMapCheckedString(user, 'location')
  // 'Nashik, Maharashtra' gives a city and a state. Without a comma the whole text is the city and
  // the state stays empty.
  const [city = '', state = ''] = location.split(', ')
  const values = {
    languageSelected: true,
    user_id_key: trader.id,
    user_auth_key: token,
    user_role_key: trader.role,
    user_name_key: trader.name,
    business_name_key: trader.businessName,
    user_rating: trader.rating,
    is_farmer: trader.isFarmer,
    is_MQ: trader.isManagedClient,
    mobile_number_key: trader.mobile,
    phone: trader.mobile,
    location,
    locationCity: city,
    locationState: state,
    pref_zorvi_assured: false,
    user_is_registered_key: trader.isRegistered,
    USER_LOGIN_OR_SIGNUP: !trader.isRegistered,
    last_login_key: Date.now(),
    userFilledStepsPref: JSON.stringify(user.user_filled_steps),
    user_type: 'default',
    disabled_analytics: false,
    user_view_model: JSON.stringify(Object.fromEntries(onboardingKeys.map((key) => [key, user[key] ?? null]))),
    appGatewayApiKey: encipheredGatewayKey,
  }
  // Plain texts get quotes here as well, and the two values that are already JSON texts are
  // encoded a second time, so their reader has to parse twice.
  return Object.fromEntries(Object.entries(values).map(([key, value]) => [key, JSON.stringify(value)]))
}

/*
 * Gathers what is known of the trader and sends it to four analytics services under the names that
 * each expects. `updateUserProperties` does nothing while analytics are disabled in the
 * preferences. Otherwise it settles the contested facts once, mostly taking the stored value
 * before the profile's, and has `reportMissing` record the names of the empty ones. The sending
 * goes on even then. MoEngage, which also needs its flag, CleverTap and Segment share one set of
 * attributes, while Firebase gets a shorter set of its own.
 */
import { AppPreferences } from '../core/app-preferences'
import { recordError, setCustomData } from '../core/crash-records'
import { track } from './analytics'
import { platform } from './device'

/** The trader's own profile as the analytics services want it: places and goods under their English names. */
export interface ProfileFacts {
  userId: string
  firstName: string
  /** His mobile number. */
  username: string
  businessName: string
  role: string
  isFarmer: boolean
  kycStatus: string
  zorviAssured: boolean
  zorviCreditLeft: number | undefined
  paymentCount: number
  orderCount: number
  displayRating: string
  cityName: string
  stateName: string
  district: { lat: string; long: string }
  commodityNames: readonly string[]
  languageName: string
}

const yesOrNo = (holds: boolean) => (holds ? 'yes' : 'no')

/** Says which facts are missing, never what the others are. */
function reportMissing(facts: Record<string, string>) {
  // Only an empty text counts as missing: `{ name: '', phone: '98' }` gives `['name']`.
  const missing = Object.keys(facts).filter((name) => !facts[name])
  if (missing.length === 0) return
  setCustomData('user attributes error data', missing.join(', '))
  recordError('user attributes error')
}

/** Tells the analytics services who the trader is and how he trades. */
export function updateUserProperties(profile: ProfileFacts) {
  if (AppPreferences.analyticsDisabled) return
  const { cityName, stateName, languageName } = profile
  // With `||`, an empty stored text also gives way to the profile, which `??` would not allow.
  const userId = AppPreferences.userId || profile.userId
  const name = AppPreferences.userName || profile.firstName
  // Cuts at the first blank: "Ravi Kumar Patil" gives "Ravi", and the rest goes to the last name.
  // The `s` flag lets the cut run across line breaks.
  const firstName = name.replace(/ .*/s, '')
  const lastName = name.slice(firstName.length)
  const phone = AppPreferences.mobileNumber || profile.username
  const businessName = AppPreferences.businessName || profile.businessName
  const isFarmer = AppPreferences.isFarmer || profile.isFarmer
  // A farmer is "Farmer" whatever role is named elsewhere. For others the profile comes before the
  // preferences, the reverse of the lines above.
  const role = isFarmer ? 'Farmer' : profile.role || AppPreferences.userRole
  // A comma follows each name, the last one too: "Onion,Potato,". No goods give an empty text,
  // which `reportMissing` then lists.
  const commodities = profile.commodityNames.map((commodity) => `${commodity},`).join('')
  const mandi = `${cityName}, ${stateName}`
  const system = platform === 'ios' ? 'IOS' : 'Android'
  const userType = AppPreferences.userType
  // City and state are checked singly, because `mandi` holds at least its comma and is never
  // empty.
  reportMissing({ userId, name, cityName, stateName, commodities, firstName, phone, businessName, role, languageName })

  // An unknown credit limit goes out as "0", but the profile role `la` gets an empty text instead.
  const attributes = {
    'Business Name': businessName,
    Role: role,
    'Is Farmer': String(profile.isFarmer),
    Commodity: commodities,
    Latitude: profile.district.lat,
    Longitude: profile.district.long,
    'User Location': cityName,
    'User State': stateName,
    Language: languageName,
    Rating: profile.displayRating,
    IsKYC: yesOrNo(profile.kycStatus === 'success'),
    'Acquistion Source': AppPreferences.acquisitionSource,
    Platform: system,
    'Zorvi Assured': yesOrNo(profile.zorviAssured),
    'Zorvi Credit': yesOrNo(AppPreferences.creditFacility),
    'Zorvi Credit Limit': profile.role === 'la' ? '' : String(profile.zorviCreditLeft ?? 0),
    'Total Transaction Count': String(profile.paymentCount),
    'Total Order Count': String(profile.orderCount),
    Mandi: mandi,
    gaid: AppPreferences.advertisingId ?? '',
    USER_TYPE: userType,
  }
  const traits = {
    Identity: userId,
    userId,
    'First Name': firstName,
    'Last Name': lastName,
    'Phone No': phone,
    'User Id': userId,
    ...attributes,
  }
  if (AppPreferences.moEngageFlag)
    track('moengage', 'user attributes', {
      Identity: userId,
      'Unique Id': userId,
      'First Name': firstName,
      'Last Name': lastName,
      'Phone Number': phone,
      Phone: `+91${phone}`,
      ...attributes,
    })
  track('clevertap', 'profile', traits)
  // `UserLocation` is city and state together here; the other services get the city alone as "User
  // Location".
  track('firebase', 'user properties', {
    Identity: userId,
    UserId: userId,
    PhoneNo: phone,
    Role: role,
    Commodity: commodities,
    UserLocation: mandi,
    UserState: stateName,
    Language: languageName,
    Platform: system,
    Mandi: mandi,
    USER_TYPE: userType,
  })
  track('segment', 'identify', traits)
}

import { AppPreferences } from '../core/app-preferences'
import { forgetFormerTrader, renewSession } from '../core/session'
import { track } from '../platform/analytics'
import { nameTraderToAttribution } from '../platform/attribution'
import { nameTraderInCrashReports } from '../platform/crash-reporter'
import { followTopics } from '../platform/push-topics'
import { getCommodityName } from './records/commodity-picker-model'
import { getCityName, getDisplayAddress, getStateName } from './records/district'
import { getOwnRating } from './records/ratings'
import type { UserAgentModel } from './records/user-agent-model'

/** Keeps what a sign-in or a step of the registration has told of the trader, where every request and screen finds it. */
export function setPreferences(user: UserAgentModel, mobileNumber: string) {
  const { district } = user
  const values: Partial<typeof AppPreferences> = {
    userId: user.userId || AppPreferences.userId,
    // The reply to a registration step brings none: the one of the sign-in stays.
    apiToken: user.authToken || AppPreferences.apiToken,
    userRole: user.role,
    userName: user.firstName,
    userRating: getOwnRating(user),
    isFarmer: user.isFarmer,
    isManagedClient: user.isManagedClient,
    city: district ? getCityName(district, 'en') : '',
    state: district ? getStateName(district, 'en') : '',
    location: district ? getDisplayAddress(district) : '',
    businessName: user.businessName,
    zorviAssured: user.zorviAssured,
    isUserRegistered: user.isRegistered,
    userLastLogin: Date.now(),
    userFilledSteps: JSON.stringify(user.userFilledSteps),
    mobileNumber,
    userType: user.userType,
    analyticsDisabled: user.disabledAnalytics,
  }
  Object.assign(AppPreferences, values)
  nameTraderInCrashReports()
  nameTraderToAttribution()
}

/**
 * Begins the session of the trader whom the back end has recognised. False, and nothing changes, when its reply names
 * nobody or brings no token.
 */
export function signIn(user: UserAgentModel, mobileNumber: string): boolean {
  if (!user.userId || !user.authToken) return false
  const formerId = AppPreferences.userId
  renewSession()
  if (formerId && formerId !== user.userId) forgetFormerTrader()
  AppPreferences.userModel = null
  // An inviter is told only of new traders. Who has to sign in again before that still counts as new, even where the
  // back end calls him registered by now.
  AppPreferences.isUserNewSignUp = !user.isRegistered || user.userId === AppPreferences.invitedUserId
  setPreferences(user, mobileNumber)
  followTopics()
  return true
}

const roleLabels: Readonly<Record<string, string>> = { ca: 'CA', la: 'LA' }

/** Tells the engagement services who is there, once he is registered. */
export function sendUserLoginProfileEvent(user: UserAgentModel, phone: string) {
  const { userId, firstName, district } = user
  const attributes = {
    'Business Name': user.businessName,
    Role: user.isFarmer ? 'Farmer' : (roleLabels[user.role] ?? ''),
    'Is Farmer': String(user.isFarmer),
    Commodity: JSON.stringify(user.businessItems.map((item) => getCommodityName(item, 'en'))),
    Location: district && getDisplayAddress(district, 'en'),
    'MSG-email': false,
    'MSG-push': true,
    'MSG-sms': false,
    'MSG-whatsapp': true,
    USER_TYPE: AppPreferences.userType,
  }
  track('clevertap', 'login', { Identity: userId, Name: firstName, Phone: phone, 'User Id': userId, ...attributes })
  if (!AppPreferences.moEngageFlag) return
  const [firstWord = ''] = firstName.split(' ')
  track('moengage', 'login', {
    'Unique Id': userId,
    'First Name': firstWord,
    'Last Name': firstName.slice(firstWord.length),
    'Phone Number': phone,
    Identity: userId,
    ...attributes,
  })
}

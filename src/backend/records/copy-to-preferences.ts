import { AppPreferences } from '../../core/app-preferences'
import { type DashBoardConfigModel, preferencesFromConfig } from './dash-board-config-model'
import type { GlobalConfigDataModel } from './global-config-data-model'
import { getOwnRating } from './ratings'
import type { UserProfileData } from './user-profile-data'

const store = (values: Partial<typeof AppPreferences>) => void Object.assign(AppPreferences, values)

export const copyGlobalConfigToPreferences = (config: GlobalConfigDataModel) => store(config)

export const copyConfigToPreferences = (config: DashBoardConfigModel) =>
  store(Object.fromEntries(preferencesFromConfig.map((name) => [name, config[name]])))

/** Keeps the trader's own profile where every screen can read it without a request. */
export function copyProfileToPreferences(profile: UserProfileData) {
  const { district } = profile
  // Requests and stored documents hang on the id: a profile that came without one doesn't take it away.
  const userId = profile.userId || AppPreferences.userId
  store({
    userId,
    // Nobody is put on a side of the market for want of a word.
    userRole: profile.untold.includes('role') ? AppPreferences.userRole : profile.role,
    userName: profile.firstName,
    businessName: profile.businessName,
    mobileNumber: profile.username || AppPreferences.mobileNumber,
    isFarmer: profile.isFarmer,
    isManagedClient: profile.isManagedClient,
    userType: profile.userType,
    userRating: getOwnRating(profile),
    roleChangeReason: profile.roleChangeReason,
    userLatitude: district.lat,
    userLongitude: district.long,
    kycStatus: profile.kyc === 'APPROVED',
    kycStatusString: profile.kycStatus,
    creditFacility: profile.creditFacility,
    analyticsDisabled: profile.disabledAnalytics,
    securityCheckEnabledFromBackend: profile.securityCheckEnabled,
    securityEnableOnAppLevel: profile.securityCheckEnabled,

    profileUserId: userId,
    profileName: profile.firstName,
    profileBusinessName: profile.businessName,
    profileOrderCount: String(profile.orderCount),
    profilePaymentCount: String(profile.paymentCount),
    profileLocation: profile.location,
    profileDistrictId: district.districtId,
  })
}

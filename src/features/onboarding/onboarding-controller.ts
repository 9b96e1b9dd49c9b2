import { signal } from '@preact/signals'
import { writeCommodity } from '../../backend/records/commodity-picker-model'
import { farm, isFarm } from '../../backend/records/farm'
import { type LocationModel, writeLocation } from '../../backend/records/location-model'
import { mergeDocuments } from '../../backend/records/merging'
import { readUserAgentModel, type UserAgentModel } from '../../backend/records/user-agent-model'
import { addOrUpdateUserDetails } from '../../backend/rest-client/account'
import { setPreferences } from '../../backend/sign-in'
import { AppPreferences } from '../../core/app-preferences'
import { type JsonMap, parseJsonMap } from '../../core/json-readers'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { sessionRenewed } from '../../core/session'

type Details = 'firstName' | 'businessName' | 'location' | 'businessItems' | 'role' | 'profileImage' | 'userFilledSteps'

export interface OnboardingUser extends Pick<UserAgentModel, 'userId' | Details> {
  /** Unknown until a role is chosen. */
  isFarmer?: boolean | undefined
  /** Where he is at home, once he has chosen the place himself. */
  district?: LocationModel | undefined
}

/** The record as it is kept for the next start, under the names that the back end uses. */
export const toJson = (user: OnboardingUser) => ({
  user_id: user.userId,
  first_name: user.firstName,
  business_name: user.businessName,
  location: user.location,
  business_items: user.businessItems.map(writeCommodity),
  role: user.role,
  profile_image: user.profileImage,
  district: user.district && writeLocation(user.district),
  is_farmer: user.isFarmer,
  user_filled_steps: user.userFilledSteps,
})

export function fromJson(kept: string | null): OnboardingUser {
  const map = parseJsonMap(kept ?? '') ?? {}
  const { isFarmer, ...user } = readUserAgentModel(map)
  return { ...user, isFarmer: 'is_farmer' in map ? isFarmer : undefined }
}

/** The name goes with the role, also when that has changed since. */
function getBusinessName({ isFarmer, businessName }: OnboardingUser) {
  if (isFarmer) return businessName && farm
  return isFarm(businessName) ? '' : businessName
}

const hasContent = ([, value]: [string, unknown]) =>
  value !== undefined && value !== '' && !(Array.isArray(value) && value.length === 0)

/** The form with everything collected so far. What it lacks stays as the back end has it. */
export const createUserRequest = (user: OnboardingUser) => ({
  user_id: user.userId || AppPreferences.userId || null,
  ...Object.fromEntries(
    Object.entries({
      first_name: user.firstName,
      business_name: getBusinessName(user),
      location: user.location,
      business_items: user.businessItems.map(({ id }) => id),
      role: user.role,
      is_farmer: user.isFarmer,
      profile_image: user.profileImage,
      district_id: user.district?.districtId,
    }).filter(hasContent),
  ),
})

/** What the phone knows of him, under the same names: a reply need not repeat it. */
const getKnown = (): JsonMap => ({
  ...toJson(userData.peek()),
  is_mq: AppPreferences.isManagedClient,
  zorvi_assured: AppPreferences.zorviAssured,
  user_type: AppPreferences.userType,
  disabled_analytics: AppPreferences.analyticsDisabled,
})

const userData = signal(fromJson(AppPreferences.userModel))

// Whoever signs in next must not inherit the place or the picture of the one before.
sessionRenewed.listen(() => {
  userData.value = fromJson(null)
})

/** What is known so far of the trader who registers. Every step reads and changes this one record. */
export const OnboardingController = {
  userData,

  edit(changes: Partial<OnboardingUser>) {
    userData.value = { ...userData.peek(), ...changes }
  },

  /** Takes over what the back end knows of him, and keeps it for the next start. */
  setUserDetails(user: UserAgentModel) {
    userData.value = { ...user, district: userData.peek().district }
    AppPreferences.userModel = JSON.stringify(toJson(userData.peek()))
  },

  /** Saves the record. Unless that succeeds, it stays as the trader has filled it in. */
  async addOrUpdateUserDetails(): Promise<Outcome<UserAgentModel>> {
    const outcome = await addOrUpdateUserDetails(createUserRequest(userData.peek()))
    return mapOutcome(outcome, (reply) => {
      const user = readUserAgentModel(mergeDocuments(getKnown(), reply))
      this.setUserDetails(user)
      setPreferences(user, user.username || AppPreferences.mobileNumber)
      return user
    })
  },
}

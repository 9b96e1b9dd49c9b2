import { AppPreferences } from '../core/app-preferences'
import type { JsonMap } from '../core/json-readers'
import { done, type Outcome } from '../core/outcome'
import { currentSession } from '../core/session'
import { changeOwnProfile, ownProfile } from './own-profile'
import { writeCommodity } from './records/commodity-picker-model'
import { getDisplayAddress } from './records/district'
import { writeLocation } from './records/location-model'
import { readUserProfileData, type UserProfileData } from './records/user-profile-data'
import { UserProfileSingleton } from './records/user-profile-singleton'
import { changeProfile } from './rest-client/account'

const getIds = ({ businessItems }: UserProfileData) => businessItems.map(({ id }) => id)

/** What an edit sends that concerns the whole profile, only the commodities, or only the app's lock. */
const bodies = {
  all: (profile: UserProfileData) => ({
    first_name: profile.firstName || null,
    business_name: profile.businessName || null,
    location: profile.district.districtId ? getDisplayAddress(profile.district) : null,
    business_items: getIds(profile),
    role: profile.role,
    is_farmer: profile.isFarmer,
    ...(profile.profileImage && { profile_image: profile.profileImage }),
    district_id: profile.district.districtId,
  }),
  commodities: (profile: UserProfileData) => ({ business_items: getIds(profile) }),
  security: ({ securityCheckEnabled }: UserProfileData) => ({ security_check_enabled: securityCheckEnabled }),
}

export type EditProfileType = keyof typeof bodies

const describe = (type: EditProfileType, profile: UserProfileData): JsonMap => bodies[type](profile)

const findDifferences = (one: JsonMap, other: JsonMap) =>
  Object.keys(one).filter((key) => JSON.stringify(one[key]) !== JSON.stringify(other[key]))

/**
 * What an edit sends. A value that the back end hasn't told the phone is left out unless he has changed it: sent empty,
 * it would be lost.
 */
function getEdit(type: EditProfileType, before: UserProfileData, changes: Partial<UserProfileData>): JsonMap {
  const wanted = describe(type, { ...before, ...changes })
  const changed = findDifferences(wanted, describe(type, before))
  // Whether he is a farmer is said with his side of the market.
  if (changed.includes('role')) changed.push('is_farmer')
  const isSent = (key: string) => changed.includes(key) || !before.untold.includes(key)
  return Object.fromEntries(Object.entries(wanted).filter(([key]) => isSent(key)))
}

/** What was sent, as a profile tells it: with names beside the ids. */
function describeChange(
  { user_id: _, business_items, district_id, ...edit }: JsonMap,
  changes: Partial<UserProfileData>,
) {
  const { businessItems, district } = changes
  return {
    ...edit,
    ...(business_items !== undefined && businessItems && { business_items: businessItems.map(writeCommodity) }),
    ...(district_id !== undefined && district && { district: writeLocation(district) }),
  }
}

/** Where the answer is lost, the profile is read again: it shows whether the edit was done. */
async function send(type: EditProfileType, changes: Partial<UserProfileData>): Promise<Outcome<unknown>> {
  const { userData } = UserProfileSingleton
  const session = currentSession()
  const edit = getEdit(type, userData.peek() ?? readUserProfileData({ user_id: AppPreferences.userId })!, changes)
  const outcome = await changeProfile({ user_id: AppPreferences.userId || null, ...edit })
  const held = userData.peek()
  if (outcome.status === 'done' && held)
    changeOwnProfile({ ...changes, untold: held.untold.filter((key) => !(key in edit)) }, describeChange(edit, changes))
  if (outcome.status !== 'unanswered' && (outcome.status !== 'failed' || outcome.isUndone)) return outcome
  await ownProfile.reload()
  if (session.isOver) return { status: 'ended' }
  const now = userData.peek()
  if (!ownProfile.isCurrent || !now) return { status: 'unanswered' }
  // A place is known by its id: its name may be written in several ways.
  const { location: _, ...sent } = edit
  const isUntold = (key: string) => now.untold.includes(key)
  if (!findDifferences(sent, describe(type, now)).every(isUntold)) return { status: 'failed' }
  return Object.keys(sent).some(isUntold) ? { status: 'unanswered' } : done(undefined)
}

let lastEdit: Promise<unknown> = Promise.resolve()

/**
 * Changes the trader's own profile, one edit after the other: each also sends what it leaves unchanged, so two at once
 * would undo each other.
 */
export function editOwnProfile(type: EditProfileType, changes: Partial<UserProfileData>): Promise<Outcome<unknown>> {
  const session = currentSession()
  const edit = lastEdit.then(() => (session.isOver ? ({ status: 'ended' } as const) : send(type, changes)))
  lastEdit = edit.catch(() => {})
  return edit
}

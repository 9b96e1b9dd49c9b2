import { done, type Outcome } from '../core/outcome'
import type { UserProfileData } from './records/user-profile-data'
import { UserProfileSingleton } from './records/user-profile-singleton'
import { getUserSelfData } from './rest-client/configuration'

/** The signed-in trader's own profile. It is asked for only where the home screen hasn't brought it yet. */
export async function loadOwnProfile(): Promise<Outcome<UserProfileData>> {
  const { userData } = UserProfileSingleton
  if (userData.peek()) return done(userData.peek()!)
  const outcome = await getUserSelfData()
  if (outcome.status !== 'done') return outcome
  userData.value ??= outcome.value
  return userData.value ? done(userData.value) : { status: 'failed' }
}

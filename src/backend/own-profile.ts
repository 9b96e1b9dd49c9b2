import { AppPreferences } from '../core/app-preferences'
import { hasChangedSince, now } from '../core/changes'
import { writeDocument } from '../core/document-store'
import { type JsonMap, nonNullNotEmpty } from '../core/json-readers'
import { Loading } from '../core/loading'
import { done, mapOutcome, type Outcome } from '../core/outcome'
import { expireSession } from '../core/session'
import { followTopics } from '../platform/push-topics'
import { copyProfileToPreferences } from './records/copy-to-preferences'
import { readUserProfileData, type UserProfileData } from './records/user-profile-data'
import { UserProfileSingleton } from './records/user-profile-singleton'
import { getOwnDetails } from './rest-client/configuration'

const { userData } = UserProfileSingleton

/** Who the trader is now stands wherever a screen or a request looks for it. */
export function takeOverProfile(profile: UserProfileData) {
  // The first profile after a sign-in only says on which side of the market he is: the sign-in may have named none.
  const hasChangedSides = userData.peek() !== undefined && profile.role !== AppPreferences.userRole
  copyProfileToPreferences(profile)
  // The operator may have changed the role.
  followTopics()
  userData.value = profile
  // On the other side everything is different: whoever finds himself there signs in again, once this has been dealt with.
  if (hasChangedSides) queueMicrotask(expireSession)
}

/** The same with what the back end says of him, whichever request has brought it. The next start finds it again. */
export function takeOverProfileDocument(document: JsonMap): UserProfileData | undefined {
  if (!nonNullNotEmpty(document)) return undefined
  // One that doesn't name his side of the market leaves him on it.
  const whole = { ...document, role: document.role || AppPreferences.userRole }
  const profile = readUserProfileData(whole)!
  takeOverProfile(profile)
  writeDocument('userSelfDataKeyGet', whole)
  return profile
}

/** The signed-in trader's own profile. What the phone knows of him stands there until the back end has answered. */
class OwnProfile extends Loading<UserProfileData | undefined> {
  override readonly value = userData

  constructor() {
    super(userData.peek())
  }

  private arrival?: Promise<void>

  readonly reload = () => {
    this.arrival = this.ask(askForProfile, takeOverProfileDocument)
    return this.arrival
  }

  readonly retry = this.reload

  override readonly renew = this.reload

  /** Whether it is as the back end has it now: what a form shows is sent back with it. */
  get isCurrent() {
    return !this.isLoading.peek() && !this.failure.peek() && this.hasAnswer.peek() && userData.peek() !== undefined
  }

  /** Waits for the answer that is on its way, and asks only where there is none. */
  readonly bringUpToDate = async (): Promise<Outcome<undefined>> => {
    if (!this.isCurrent) await (this.isLoading.peek() ? this.arrival : this.reload())
    return this.isCurrent ? done(undefined) : { status: this.failure.peek()?.reason ?? 'failed' }
  }
}

async function askForProfile(): Promise<Outcome<JsonMap>> {
  const outcome = await getOwnDetails()
  const isEmpty = outcome.status === 'done' && !readUserProfileData(outcome.value)
  return isEmpty ? { status: 'failed' } : outcome
}

export const ownProfile = new OwnProfile()

/** The own profile as the back end has it now: an answer from before the trader's last change doesn't say that. */
export async function fetchOwnProfile(): Promise<Outcome<UserProfileData>> {
  const since = now()
  const outcome = await askForProfile()
  if (outcome.status === 'done' && hasChangedSince(since)) return fetchOwnProfile()
  return mapOutcome(outcome, (document) => takeOverProfileDocument(document)!)
}

/** The own profile for whoever can do with what the phone knows. */
export async function loadOwnProfile(): Promise<Outcome<UserProfileData>> {
  if (!userData.peek()) {
    const outcome = await askForProfile()
    if (outcome.status !== 'done') return outcome
    if (!userData.peek()) takeOverProfileDocument(outcome.value)
  }
  return done(userData.peek()!)
}

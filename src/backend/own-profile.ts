import { AppPreferences } from '../core/app-preferences'
import { readDocument, writeDocument } from '../core/document-store'
import { type JsonMap, nonNullNotEmpty } from '../core/json-readers'
import { hasChangedSince, longAgo, type Moment, now } from '../core/loading/changes'
import { Loading } from '../core/loading/loading'
import { done, mapOutcome, type Outcome } from '../core/outcome'
import { currentSession, expireSession, onLogOut } from '../core/session'
import { followTopics } from '../platform/push-topics'
import { copyProfileToPreferences } from './records/copy-to-preferences'
import { mergeDocuments } from './records/merging'
import { getTakenAway } from './records/user-agent-model'
import { getUntold, readUserProfileData, type UserProfileData } from './records/user-profile-data'
import { UserProfileSingleton } from './records/user-profile-singleton'
import { getOwnDetails } from './rest-client/configuration'

const { userData } = UserProfileSingleton

/** Puts the trader's profile where screens and requests look for it. */
function takeOverProfile(profile: UserProfileData) {
  const { userRole } = AppPreferences
  // The first profile after a sign-in is no change of sides, nor is the first that names a role.
  const hasChangedSides = userData.peek() !== undefined && userRole !== '' && profile.role !== userRole
  copyProfileToPreferences(profile)
  // One of the push topics is the role, which the operator may have changed.
  followTopics()
  userData.value = profile
  // Everything is different on the other side of the market: he signs in again, once the caller has finished.
  if (hasChangedSides) queueMicrotask(expireSession)
}

/** All that has been told of him, in the words of the back end, and when the last of it was asked for. */
interface Told {
  document: JsonMap
  since: Moment
}

let told: Told | undefined
onLogOut('records', () => {
  told = undefined
})

const getTold = (): Told => told ?? { document: readDocument('userSelfDataKeyGet'), since: longAgo }

function keepTold(document: JsonMap, since: Moment) {
  told = { document, since }
  writeDocument('userSelfDataKeyGet', document)
}

const creditParts = ['zorvi_credit_left', 'zorvi_credit_used']

/** What was told earlier and may be old by now, or doesn't fit to the newest answer. */
function getOutdated(since: Moment, newest: JsonMap): readonly string[] {
  return [
    ...(hasChangedSince(since) ? [...creditParts, 'zorvi_credit_advance'] : []),
    // Of a credit line, what is used follows from what is left.
    ...(creditParts.some((key) => newest[key] != null) ? creditParts : []),
    ...getTakenAway(newest),
  ]
}

/**
 * The same for a profile as the back end sends it, which is also kept for the next start of the app. Two services
 * describe him, and each leaves out something: that stays as it was told before. `since` is when it was asked for.
 */
export function takeOverProfileDocument(document: JsonMap, since = now()): UserProfileData | undefined {
  if (!nonNullNotEmpty(document)) return undefined
  const earlier = getTold()
  const whole = {
    ...mergeDocuments(earlier.document, document, getOutdated(earlier.since, document)),
    // A profile that names no role leaves him the one that he has.
    role: document.role || AppPreferences.userRole,
  }
  const profile = { ...readUserProfileData(whole)!, untold: getUntold(document) }
  takeOverProfile(profile)
  keepTold(whole, since)
  return profile
}

/** What he has changed himself, also in the words of the back end: a later answer may not name it. */
export function changeOwnProfile(changes: Partial<UserProfileData>, words: JsonMap) {
  const held = userData.peek()
  if (!held) return
  const { document, since } = getTold()
  keepTold({ ...document, ...words }, since)
  takeOverProfile({ ...held, ...changes })
}

/** The signed-in trader's own profile. What the phone knows of him stands there until the back end has answered. */
class OwnProfile extends Loading<UserProfileData | undefined> {
  override readonly value = userData

  constructor() {
    super(userData.peek())
  }

  private arrival?: Promise<void>

  readonly reload = () => {
    this.arrival = this.ask(askForProfile, (document) => void takeOverProfileDocument(document, this.shownSince))
    return this.arrival
  }

  readonly retry = this.reload

  override readonly renew = this.reload

  /** Whether the profile is as the back end has it now. Forms need that: they send back all that they show. */
  get isCurrent() {
    return !this.isLoading.peek() && !this.failure.peek() && this.hasAnswer.peek() && userData.peek() !== undefined
  }

  /** Waits for the answer that is on its way, and asks only where there is none. */
  readonly bringUpToDate = async (): Promise<Outcome<undefined>> => {
    const session = currentSession()
    if (!this.isCurrent) await (this.isLoading.peek() ? this.arrival : this.reload())
    if (session.isOver) return { status: 'ended' }
    return this.isCurrent ? done(undefined) : { status: this.failure.peek()?.reason ?? 'failed' }
  }
}

async function askForProfile(): Promise<Outcome<JsonMap>> {
  const outcome = await getOwnDetails()
  const isEmpty = outcome.status === 'done' && !readUserProfileData(outcome.value)
  return isEmpty ? { status: 'failed' } : outcome
}

export const ownProfile = new OwnProfile()

/** The own profile as the back end has it now. If the trader changes something meanwhile, it is asked for once more. */
export async function fetchOwnProfile(): Promise<Outcome<UserProfileData>> {
  const session = currentSession()
  const since = now()
  const outcome = await askForProfile()
  if (outcome.status === 'done' && hasChangedSince(since)) return fetchOwnProfile()
  const profile = mapOutcome(outcome, (document) => takeOverProfileDocument(document, since)!)
  // By then a change of sides has ended the session, and he reads why: whoever has asked says nothing more.
  await Promise.resolve()
  return session.isOver ? { status: 'ended' } : profile
}

/** The own profile as the phone knows it; the back end is asked only where the phone knows none. */
export async function loadOwnProfile(): Promise<Outcome<UserProfileData>> {
  if (!userData.peek()) {
    const since = now()
    const outcome = await askForProfile()
    if (outcome.status !== 'done') return outcome
    if (!userData.peek()) takeOverProfileDocument(outcome.value, since)
  }
  return done(userData.peek()!)
}

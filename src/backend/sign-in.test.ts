/*
 * Checks what a sign-in leaves of the former trader, what it stores of the new one and what it
 * tells the analytics. Before each test the phone is that of trader 7, with a document and a
 * profile of his; the tests then sign in somebody, mostly trader 42, and look at the preferences,
 * the session and the stores, which are the real ones.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { readDocument, writeDocument } from '../core/document-store'
import { currentSession, expireSession, logOutUser } from '../core/session'
import * as providers from '../platform/providers'
import { readUserAgentModel } from './records/user-agent-model'
import { readUserProfileData } from './records/user-profile-data'
import { UserProfileSingleton } from './records/user-profile-singleton'
import { sendUserLoginProfileEvent, setPreferences, signIn } from './sign-in'

vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }))

const reply = { user_id: '42', auth_token: 'token-42', role: 'ca', ca_rating: '4.5', is_registered: true }
const user = (changes: object = {}) => readUserAgentModel({ ...reply, ...changes })

/** The phone of a trader who is signed in and has been invited by another. */
beforeEach(() => {
  localStorage.clear()
  Object.assign(AppPreferences, {
    userId: '7',
    apiToken: 'token-7',
    helpNumber: '1800',
    userModel: '{"first_name":"Ramesh"}',
    uuid: 'PHONE',
    fcmId: 'push-token',
    referredByCode: 'FRIEND',
  })
  writeDocument('homeApiKeyGet', { of: 'trader 7' })
  UserProfileSingleton.userData.value = readUserProfileData({ first_name: 'Ramesh' })
})

test.each([{ auth_token: '' }, { user_id: null }])('a reply with %o signs nobody in', (changes) => {
  // Taken before the sign-in, so that `isOver` tells whether this very session was ended.
  const session = currentSession()
  expect(signIn(user(changes), '9876543210')).toBe(false)
  expect(AppPreferences).toMatchObject({ userId: '7', apiToken: 'token-7' })
  expect(session.isOver).toBe(false)
})

test('another trader finds nothing of the former one, and all that belongs to the phone', () => {
  const session = currentSession()
  expect(signIn(user(), '9876543210')).toBe(true)
  expect(session.isOver).toBe(true)
  expect(AppPreferences).toMatchObject({
    userId: '42',
    apiToken: 'token-42',
    mobileNumber: '9876543210',
    userRating: '4.5',
    isUserRegistered: true,
    isUserNewSignUp: false,
    userModel: null,
    uuid: 'PHONE',
    fcmId: 'push-token',
    referredByCode: 'FRIEND',
  })
  expect(AppPreferences.helpNumber).not.toBe('1800')
  expect(UserProfileSingleton.userData.value).toBeUndefined()
  // Asked for as trader 7 again: an empty document now means that his was deleted, not just that
  // trader 42 can't see it.
  AppPreferences.userId = '7'
  expect(readDocument('homeApiKeyGet')).toEqual({})
})

test.each([
  [false, 1],
  [true, 0],
])('where analytics are switched off for a trader: %s, his sign-in is told %i times', (disabled_analytics, times) => {
  const told = vi.spyOn(providers, 'tellProvider').mockReset()
  const trader = user({ disabled_analytics })
  // This has to come first: it stores `disabledAnalytics` in the preferences, and the event below
  // doesn't look at that member of the trader itself.
  signIn(trader, '9876543210')
  sendUserLoginProfileEvent(trader, '9876543210')
  // Calls on other paths don't count here.
  expect(told.mock.calls.filter(([path]) => path.startsWith('analytics'))).toHaveLength(times)
})

test('a step of the registration changes neither the token nor who is new: both are what the sign-in said', () => {
  signIn(user({ is_registered: false }), '9876543210')
  // Without a token in the reply, the stored token-42 stays. `isUserRegistered` follows the reply,
  // whereas `isUserNewSignUp` is written by `signIn` alone and so remains true.
  setPreferences(user({ auth_token: null, first_name: 'Sunil' }), '9876543210')
  const registered = { apiToken: 'token-42', userName: 'Sunil', isUserRegistered: true }
  expect(AppPreferences).toMatchObject({ ...registered, isUserNewSignUp: true })
})

// `next` changes the reply to the second sign-in; `isInvited` and `isKept` are what is expected
// after it. In the first row trader 42 comes back and still counts as new, though the reply calls
// him registered. In the last row trader 8 comes instead: he isn't new, but the invitation stays
// on the phone.
test.each<[what: string, end: () => void, isNew: boolean, next: object, isInvited: boolean, isKept: boolean]>([
  ['newcomer who has to sign in again', expireSession, true, {}, true, true],
  ['newcomer who signs out', logOutUser, true, {}, false, false],
  ['trader of whom his inviter knows', expireSession, false, {}, false, false],
  ['other trader', expireSession, true, { user_id: '8' }, false, true],
])('whether a %s is invited still', (_, end, isNew, next, isInvited, isKept) => {
  signIn(user({ is_registered: !isNew }), '9876543210')
  Object.assign(AppPreferences, { referredByCode: 'FRIEND', isUserReferThroughLink: true })
  end()
  // By now the back end takes everybody for registered.
  signIn(user(next), '9876543210')
  expect(AppPreferences).toMatchObject({
    isUserNewSignUp: isInvited,
    referredByCode: isKept ? 'FRIEND' : '',
    isUserReferThroughLink: isKept,
  })
})

import { beforeEach, expect, test, vi } from 'vitest'
import { fetchOwnProfile, takeOverProfileDocument } from '../../backend/own-profile'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { signIn } from '../../backend/sign-in'
import { AppPreferences } from '../../core/app-preferences'
import { endChange, now } from '../../core/loading/changes'
import { logOutUser, signedOut } from '../../core/session'
import { keepHomeDocument } from './home-document'

vi.mock('../../platform/push-topics')

const hasSignedOut = vi.fn()
signedOut.listen(hasSignedOut)

/** What the profile service says of him; without it, it doesn't answer. */
let details: object | undefined
vi.stubGlobal('fetch', async () =>
  details ? new Response(JSON.stringify({ response_code: 80, data: details })) : new Response('', { status: 500 }),
)

const name = (first_name: string, role?: string) => ({ user_id: '7', first_name, role })

beforeEach(() => {
  logOutUser()
  hasSignedOut.mockClear()
  Object.assign(AppPreferences, { userId: '7', apiToken: 'token', userRole: 'ca' })
})

test.each<[what: string, home: object, details: object | undefined, userName: string, timesOut: number]>([
  ['names no role', name('Home'), undefined, 'Home', 0],
  ['names his role in other letters', name('Home', 'CA'), undefined, 'Home', 0],
  ['still names his old role', name('Home', 'la'), name('Profile', 'ca'), 'Profile', 0],
  ['names another role, which nobody confirms', name('Home', 'la'), undefined, 'Phone', 0],
  ['names the role that customer care has given him', name('Home', 'la'), name('Profile', 'la'), '', 1],
])('a home document that %s', async (_, home, answer, userName, timesOut) => {
  takeOverProfileDocument(name('Phone', 'ca'))
  details = answer
  for (let time = 0; time < 2; time++) keepHomeDocument({ profile: home }, now())
  await vi.waitFor(() =>
    expect([AppPreferences.userName, hasSignedOut.mock.calls.length]).toEqual([userName, timesOut]),
  )
  if (!timesOut) expect(AppPreferences.userRole).toBe('ca')
})

test.each([
  ['says nothing', undefined],
  ['names none either', name('Profile')],
])('whose role the sign-in has not named gets that of the home document, where his profile %s', async (_, answer) => {
  signIn(readUserAgentModel({ user_id: '7', auth_token: 'token' }), '9876543210')
  details = answer
  await fetchOwnProfile()
  for (let time = 0; time < 2; time++) keepHomeDocument({ profile: name('Home', 'ca') }, now())
  await vi.waitFor(() => expect(AppPreferences).toMatchObject({ userRole: 'ca', userName: 'Home' }))
  expect(hasSignedOut).not.toHaveBeenCalled()
})

test('his invitations name him also where the home document has left out his code', () => {
  keepHomeDocument({ refer_code: { referral_code: 'ASHA7' } }, now())
  keepHomeDocument({ profile: name('Asha') }, now())
  expect(AppPreferences.referralCode).toBe('ASHA7')
  expect(AppPreferences.referralLink).toContain('invitedby=ASHA7')
})

test('what was asked for before his last change tells the phone who he is only where it knows nothing', () => {
  const since = now()
  endChange()
  keepHomeDocument({ profile: name('First') }, since)
  expect(AppPreferences.userName).toBe('First')
  keepHomeDocument({ profile: name('Old') }, since)
  expect(AppPreferences.userName).toBe('First')
})

/*
 * Checks how answers about the signed-in trader are merged into the profile already held, and when
 * they sign him out. takeOverProfileDocument takes an answer and returns the merged profile;
 * fetchOwnProfile and bringUpToDate get theirs through a stubbed fetch. The held profile, the
 * preferences and the listener's count outlive a case, so each one starts from a log-out.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import type { JsonMap } from '../core/json-readers'
import { endChange } from '../core/loading/changes'
import { logOutUser, signedOut } from '../core/session'
import { fetchOwnProfile, ownProfile, takeOverProfileDocument } from './own-profile'
import { editOwnProfile } from './profile-edit'

vi.mock('../platform/push-topics')

const hasSignedOut = vi.fn()
signedOut.listen(hasSignedOut)

// Logging out can call the listener too, so its count is cleared only afterwards; the other way
// round a case could start with one call too many.
beforeEach(() => {
  logOutUser()
  hasSignedOut.mockClear()
})

const buyer = { user_id: '7', role: 'ca' }
const supplier = { user_id: '7', role: 'la' }

// Only a change between "ca" and "la" signs the trader out; other letters, a missing role or a new
// is_farmer don't.
test.each([
  ['a supplier who is a farmer now', supplier, { ...supplier, is_farmer: true }, false],
  ['a buyer in other letters', buyer, { ...buyer, role: 'CA' }, false],
  ['a buyer of whom nothing more is told', buyer, { user_id: '7' }, false],
  ['a buyer whom customer care has made a supplier', buyer, supplier, true],
])('%s', async (_, before, now, isOut) => {
  takeOverProfileDocument(before)
  takeOverProfileDocument(now)
  // Lets a sign-out that is put off to a microtask happen before it is counted.
  await Promise.resolve()
  expect([hasSignedOut.mock.calls.length === 1, AppPreferences.userId === '']).toEqual([isOut, isOut])
})

test('the next trader on the phone may be on the other side', async () => {
  takeOverProfileDocument(buyer)
  logOutUser()
  takeOverProfileDocument(supplier)
  await Promise.resolve()
  // The one call comes from logOutUser; the supplier's profile adds none, as the buyer's side is
  // forgotten by then.
  expect(hasSignedOut).toHaveBeenCalledTimes(1)
})

test.each([
  ['a form that needs it', () => ownProfile.bringUpToDate()],
  ['whoever needs it anew', fetchOwnProfile],
])('where the operator has changed his side meanwhile, %s ends without a word', async (_, ask) => {
  takeOverProfileDocument(buyer)
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ response_code: 80, data: supplier })))
  // The outcome is "ended" and not "failed", so a caller can tell a session that is over from an
  // error worth reporting.
  expect(await ask()).toEqual({ status: 'ended' })
  expect(hasSignedOut).toHaveBeenCalledTimes(1)
  vi.unstubAllGlobals()
})

const known = {
  ...buyer,
  first_name: 'Asha',
  profile_image: 'https://store/1.jpg',
  kyc_status: 'success',
  business_items: [{ id: 12 }],
  role_change_allowed: true,
  whatsapp_consent: true,
  data_upload_completed: true,
  total_zorvi_credit: 9000,
  zorvi_credit_left: 8000,
  zorvi_credit_used: 1000,
  zorvi_credit_advance: 500,
  virtual_account: { account_number: '98' },
}

// A field that is left out keeps its value, while a null account or an empty photo clears it; an
// empty first name and a null role leave the old ones. Used credit follows from the kept total:
// 9000 - 7000 = 2000. The advance of 500 is kept only while no change has ended since; after one,
// an answer without it gives 0.
test.each<[what: string, answer: object, hasPaid: boolean, profile: object]>([
  [
    'names less',
    { user_id: '7', zorvi_credit_left: 7000 },
    false,
    {
      firstName: 'Asha',
      roleChangeAllowed: true,
      whatsappConsent: true,
      dataUploadCompleted: true,
      zorviCreditUsed: 2000,
      zorviCreditAdvance: 500,
      virtualAccount: { accountNumber: '98' },
    },
  ],
  ['comes after a payment', { user_id: '7', zorvi_credit_left: 7000 }, true, { zorviCreditAdvance: 0 }],
  ['says that he has no account any more', { virtual_account: null }, false, { virtualAccount: undefined }],
  [
    'says that his photo was removed',
    { profile_image: '', first_name: '' },
    false,
    { profileImage: '', firstName: 'Asha' },
  ],
  ['says that his KYC was reset', { kyc_status: null, role: null }, true, { kyc: 'NULL', role: 'ca' }],
  ['names no commodities', { first_name: 'Usha' }, false, { firstName: 'Usha', businessItems: [{ id: 12 }] }],
])('a later answer that %s', (_, answer, hasPaid, profile) => {
  takeOverProfileDocument(known)
  if (hasPaid) endChange()
  expect(takeOverProfileDocument(answer as JsonMap)).toMatchObject(profile)
})

test('what an answer does not name is as he has changed it', async () => {
  takeOverProfileDocument(known)
  // The reply carries no data, so the new name and items can only come from the edit itself.
  vi.stubGlobal('fetch', async () => new Response('{"response_code": 80}'))
  await editOwnProfile('all', {
    firstName: 'Usha',
    businessItems: [{ id: 3, categoryMap: {}, commodityMap: {}, imageUrl: '' }],
  })
  vi.unstubAllGlobals()
  expect(takeOverProfileDocument({ user_id: '7', role: 'ca' })).toMatchObject({
    firstName: 'Usha',
    businessItems: [{ id: 3 }],
    untold: expect.arrayContaining(['first_name', 'business_items']),
  })
})

test('an answer that was on its way while he has changed his name is asked for again', async () => {
  const names = ['Asha', 'Usha']
  const server = vi.fn(async () => {
    const first_name = names[server.mock.calls.length - 1]
    // The change ends while the first request is still under way, so its "Asha" may be older than
    // the change. It is passed over, and a second request brings "Usha".
    if (first_name === 'Asha') endChange()
    return new Response(JSON.stringify({ response_code: 80, data: { ...buyer, first_name } }))
  })
  vi.stubGlobal('fetch', server)
  expect(await fetchOwnProfile()).toMatchObject({ value: { firstName: 'Usha' } })
  expect([server.mock.calls.length, AppPreferences.userName]).toEqual([2, 'Usha'])
  vi.unstubAllGlobals()
})

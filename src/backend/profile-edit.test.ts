/*
 * Checks what an edit of the trader's own profile sends and how its outcome is told, also where
 * the answer is refused or lost. A replaced `fetch` plays the back end: reads are answered from
 * `held`, while the body of a change is noted in `changes` before `answer` decides its fate. A
 * test sets these two before it calls `editOwnProfile`, then looks at the outcome, the noted
 * bodies and what the phone keeps. The state is shared by the whole module, so it is put back
 * before the next test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { readDocument } from '../core/document-store'
import { renewSession } from '../core/session'
import { ownProfile, takeOverProfileDocument } from './own-profile'
import { type EditProfileType, editOwnProfile } from './profile-edit'
import type { UserProfileData } from './records/user-profile-data'

// Vitest lifts this call above the imports, so the modules under test already load with the
// replaced topics.
vi.mock('../platform/push-topics')

/**
 * In the back end's own words: `is_farmer` is the text 'False' here, yet goes out as the boolean
 * false in `all`.
 */
const profile = {
  user_id: '7',
  first_name: 'Asha',
  business_name: 'Asha Traders',
  role: 'ca',
  is_farmer: 'False',
  profile_image: 'https://store/1.jpg',
  business_items: [{ id: 12 }, { id: 7 }],
  district: { district_id: '102', city_name: { default_lang: 'Nashik' }, state_name: { default_lang: 'Maharashtra' } },
}

/** What the back end holds, and how it answers to a change. */
let held = profile
/**
 * A function, since the body of a `Response` can be read only once. Code 80 is taken as done, 81
 * further down as refused.
 */
let answer: () => Response = () => new Response('{"response_code": 80}')
const changes: object[] = []

// `held` is read at the moment of the request, so a test can change it between an edit and the
// reload that follows a lost answer.
vi.stubGlobal('fetch', async (_url: string, { method, body }: { method: string; body: string }) => {
  if (method === 'GET') return new Response(JSON.stringify({ response_code: 80, data: held }))
  changes.push(JSON.parse(body))
  return answer()
})

/**
 * Thrown inside the async stub, this rejects the promise as `fetch` does without a network. The
 * body has been noted by then: the change went out, only its answer is missing.
 */
const lose = () => {
  throw new TypeError('The connection is gone')
}

// Storage is emptied before the id and the profile are put in, so that clearing can't take them
// away again.
beforeEach(() => {
  localStorage.clear()
  renewSession()
  changes.length = 0
  held = profile
  answer = () => new Response('{"response_code": 80}')
  AppPreferences.userId = '7'
  takeOverProfileDocument(profile)
})

/**
 * What an edit of type 'all' sends when nothing differs: ids in place of commodities, and the
 * district both as an id and as an address.
 */
const all = {
  user_id: '7',
  first_name: 'Asha',
  business_name: 'Asha Traders',
  location: 'Nashik, Maharashtra',
  business_items: [12, 7],
  role: 'ca',
  is_farmer: false,
  profile_image: 'https://store/1.jpg',
  district_id: '102',
}

// An emptied business name goes out as null. The third row changes a name under 'commodities',
// whose body holds only ids, so the name stays behind.
test.each<[EditProfileType, Partial<UserProfileData>, object]>([
  ['all', {}, all],
  ['all', { firstName: 'Usha', businessName: '' }, { ...all, first_name: 'Usha', business_name: null }],
  ['commodities', { firstName: 'Usha' }, { user_id: '7', business_items: [12, 7] }],
  ['security', { securityCheckEnabled: true }, { user_id: '7', security_check_enabled: true }],
])('a change of %s by %j sends no more than that', async (type, change, body) => {
  expect(await editOwnProfile(type, change)).toMatchObject({ status: 'done' })
  expect(changes).toEqual([body])
})

// The last column lists the keys of `all` that must be missing. One commodity without an id holds
// back the whole list, and a missing district holds back both its address and its id. A new role
// takes `is_farmer` along although that is untold.
test.each<[string, object, Partial<UserProfileData>, string[]]>([
  ['a new name', { business_items: null, is_farmer: null }, { firstName: 'Usha' }, ['business_items', 'is_farmer']],
  ['a new name', { business_items: [{ id: 12 }, { name: 'Onion' }] }, { firstName: 'Usha' }, ['business_items']],
  [
    'a new photo',
    { district: null, first_name: null },
    { profileImage: '2' },
    ['first_name', 'location', 'district_id'],
  ],
  ['a new role', { is_farmer: null, business_name: null }, { role: 'la' }, ['business_name']],
  ['a farmer', { is_farmer: null }, { isFarmer: true }, []],
])('%s leaves alone what the back end has not told: %j', async (_, untold, change, keys) => {
  takeOverProfileDocument({ ...profile, ...untold })
  expect(await editOwnProfile('all', change)).toMatchObject({ status: 'done' })
  // Filtering keeps the order of `all`, so the expected keys have to be listed in that order.
  expect(Object.keys(all).filter((key) => !(key in changes[0]!))).toEqual(keys)
})

test('after a lost answer only what was sent is compared, and what is not told leaves it open', async () => {
  takeOverProfileDocument({ ...profile, business_items: null })
  answer = lose
  held = { ...profile, first_name: 'Usha' }
  expect(await editOwnProfile('all', { firstName: 'Usha' })).toMatchObject({ status: 'done' })
  // The list that was sent is empty, and a profile that doesn't tell its commodities can't confirm
  // that, so the outcome stays open instead of done.
  held = { ...profile, business_items: null as never }
  expect(await editOwnProfile('commodities', { businessItems: [] })).toEqual({ status: 'unanswered' })
})

test('every screen has a saved change at once, and a refused one never', async () => {
  await editOwnProfile('all', { firstName: 'Usha' })
  expect([ownProfile.value.value?.firstName, AppPreferences.userName]).toEqual(['Usha', 'Usha'])
  // A refusal is a clear answer: `send` returns it without reading the profile again, and the name
  // saved before stays.
  answer = () => new Response('{"response_code": 81, "ui_message": "No"}')
  expect(await editOwnProfile('all', { firstName: 'Nisha' })).toMatchObject({ status: 'refused', message: 'No' })
  expect(ownProfile.value.value?.firstName).toBe('Usha')
})

test('a photo that is stored while commodities are being saved brings none of them back', async () => {
  const businessItems = ownProfile.value.value!.businessItems.slice(0, 1)
  // Both edits start without waiting, but the second builds its body only after the first has
  // ended. Built at once, it would send [12, 7] and bring 7 back.
  await Promise.all([
    editOwnProfile('commodities', { businessItems }),
    editOwnProfile('all', { profileImage: 'https://store/2.jpg' }),
  ])
  expect(changes).toMatchObject([
    { business_items: [12] },
    { business_items: [12], profile_image: 'https://store/2.jpg' },
  ])
})

test('after a lost answer the profile says whether the change was made', async () => {
  answer = lose
  // A profile without any content can't be read, so the reload settles nothing. With the old name
  // held the edit counts as failed, with the new one as done.
  held = {} as typeof profile
  expect(await editOwnProfile('all', { firstName: 'Usha' })).toEqual({ status: 'unanswered' })
  held = profile
  expect(await editOwnProfile('all', { firstName: 'Usha' })).toEqual({ status: 'failed' })
  expect(AppPreferences.userName).toBe('Asha')
  held = { ...profile, first_name: 'Usha' }
  expect(await editOwnProfile('all', { firstName: 'Usha' })).toMatchObject({ status: 'done' })
  expect([AppPreferences.userName, readDocument('userSelfDataKeyGet').first_name]).toEqual(['Usha', 'Usha'])
})

test('a form knows whether it shows the profile as it is now, and asks for it once', async () => {
  const fetching = vi.spyOn(globalThis, 'fetch')
  // Not awaited on purpose: `bringUpToDate` has to join this running request, which the single
  // call of `fetch` proves.
  void ownProfile.reload()
  expect(ownProfile.isCurrent).toBe(false)
  expect(await ownProfile.bringUpToDate()).toMatchObject({ status: 'done' })
  expect(fetching).toHaveBeenCalledTimes(1)
  fetching.mockRestore()
  held = {} as typeof profile
  await ownProfile.reload()
  // A reload that brings nothing usable leaves the earlier profile on show but no longer counts it
  // as current.
  expect([ownProfile.isCurrent, ownProfile.value.value?.firstName]).toEqual([false, 'Asha'])
})

/*
 * Checks which fields the onboarding form sends, and what becomes of the trader's record after a
 * reply, a refusal and a change of session. The controller keeps its record in one signal for the
 * whole module, so each test starts by renewing the session and resetting the stored preferences.
 * Requests end at a stubbed fetch, whose reply each saving test sets before it saves.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { renewSession } from '../../core/session'
import { createUserRequest, fromJson, OnboardingController, type OnboardingUser } from './onboarding-controller'

const server = vi.fn<(url: string, request: RequestInit) => Promise<Response>>()
vi.stubGlobal('fetch', server)

/**
 * Here isFarmer is undefined and not false, because the empty record has no is_farmer key. So the
 * bare form carries nothing but the user id.
 */
const nobody = fromJson(null)
const onion = { id: 2, commodityMap: { default_lang: 'Onion' }, categoryMap: {}, imageUrl: '' }
const pune = { districtId: '521', cityName: { default_lang: 'Pune' }, stateName: { default_lang: 'Maharashtra' } }

beforeEach(() => {
  // The controller listens for this and empties its record. Without it, a district from one test
  // would show up in the next.
  renewSession()
  // The form falls back on this id when the record has none, hence the '7' in nearly all expected
  // forms.
  AppPreferences.userId = '7'
  AppPreferences.userModel = null
})

// Each row gives what is known and what the form adds to the user id. Empty texts and lists are
// left out, but a false is_farmer is sent. A farmer's 'Kumar Traders' goes out as 'Farmer', while
// 'Farmer' on someone who is none is dropped.
test.each<[Partial<OnboardingUser>, object]>([
  [{}, {}],
  [{ userId: '42' }, { user_id: '42' }],
  [{ businessName: 'Kumar Traders' }, { business_name: 'Kumar Traders' }],
  [
    { role: 'ca', isFarmer: false, businessName: 'Farmer' },
    { role: 'ca', is_farmer: false },
  ],
  [
    { role: 'la', isFarmer: true, businessName: 'Kumar Traders' },
    { role: 'la', is_farmer: true, business_name: 'Farmer' },
  ],
  [
    { role: 'la', isFarmer: false },
    { role: 'la', is_farmer: false },
  ],
  [
    { businessItems: [onion], profileImage: 'https://store/photo.jpg' },
    { business_items: [2], profile_image: 'https://store/photo.jpg' },
  ],
  [
    { district: pune, location: 'Pune, Maharashtra' },
    { district_id: '521', location: 'Pune, Maharashtra' },
  ],
])('of %j the form sends %j', (known, form) => {
  expect(createUserRequest({ ...nobody, ...known })).toEqual({ user_id: '7', ...form })
})

test('the next start finds what the back end has taken, and the next trader nothing', async () => {
  const reply = { user_id: '7', first_name: 'Ramesh', role: 'la', is_farmer: true, business_items: [{ id: 2 }] }
  // A Response body can be read only once, so this reply serves a single save.
  server.mockResolvedValue(new Response(JSON.stringify({ response_code: 80, data: reply })))
  OnboardingController.edit({ district: pune })
  await OnboardingController.addOrUpdateUserDetails()
  // The reply names no district. The one from the record is kept, and it survives being written to
  // the preferences and read back.
  expect(fromJson(AppPreferences.userModel)).toMatchObject({
    firstName: 'Ramesh',
    isFarmer: true,
    businessItems: [{ id: 2 }],
    district: pune,
  })

  renewSession()
  OnboardingController.setUserDetails(readUserAgentModel({ user_id: '8' }))
  // No district_id may be left from the trader before. is_farmer is false here, not absent,
  // because this record comes from a user model and not through fromJson.
  expect(createUserRequest(OnboardingController.userData.value)).toEqual({ user_id: '8', is_farmer: false })
})

test('a reply that names only what was sent takes nothing else away', async () => {
  OnboardingController.edit({ role: 'la', isFarmer: true, firstName: 'Ramesh', district: pune })
  const reply = { user_id: '7', role: 'la', business_items: [{ id: 2 }] }
  server.mockResolvedValue(new Response(JSON.stringify({ response_code: 80, data: reply })))
  await OnboardingController.addOrUpdateUserDetails()
  // Mixes both sources: the items come from the reply, while first name, farmer flag and district
  // were known only on the phone.
  const known = { role: 'la', is_farmer: true, first_name: 'Ramesh', business_items: [2], district_id: '521' }
  expect(createUserRequest(OnboardingController.userData.value)).toMatchObject(known)
  // The same form must come from the stored copy, or the next start would know less than this one.
  expect(createUserRequest(fromJson(AppPreferences.userModel))).toMatchObject(known)
  expect(AppPreferences).toMatchObject({ isFarmer: true, userName: 'Ramesh', city: 'Pune' })
})

test('a refused form changes nothing that the trader has filled in', async () => {
  server.mockResolvedValue(new Response(JSON.stringify({ response_code: 81, ui_message: 'No', data: {} })))
  OnboardingController.edit({ firstName: 'Ramesh' })
  expect(await OnboardingController.addOrUpdateUserDetails()).toMatchObject({ status: 'refused', message: 'No' })
  expect(OnboardingController.userData.value.firstName).toBe('Ramesh')
  // Still null from the setup, so a refusal writes nothing for the next start either.
  expect(AppPreferences.userModel).toBeNull()
})

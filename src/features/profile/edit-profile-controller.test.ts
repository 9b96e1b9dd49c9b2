/*
 * Drives the edit form's controller against a stubbed back end. The stubbed fetch answers reads
 * with the profile in `held` and collects the bodies of edits in `sent`, so a test can check both
 * what the form says of itself and what really goes out. These variables are shared by the whole
 * file: `open` sets the profile and builds a controller on it, and `beforeEach` ends the old
 * session and resets the rest. The tables cover changes and mistakes, tidying of names, locks,
 * business names of farmers and the end of a session after a change of role.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { takeOverProfileDocument } from '../../backend/own-profile'
import { AppPreferences } from '../../core/app-preferences'
import { logOutUser, signedOut } from '../../core/session'
import { zorviAppRoles } from '../../ui/cards/role-card'
import { EditProfileController } from './edit-profile-controller'

vi.mock('../../platform/push-topics')

const { agent, supplier, farmer } = zorviAppRoles
/**
 * Has the shape the form works with, while `buyer` has that of the back end. Its district 521
 * differs from the buyer's 102, and that difference is what makes `hasChanges` true.
 */
const pune = { districtId: '521', cityName: { default_lang: 'Pune' }, stateName: { default_lang: 'Maharashtra' } }
const buyer = {
  user_id: '7',
  first_name: 'Asha',
  business_name: 'Asha Traders',
  role: 'ca',
  username: '9876543210',
  district: { district_id: '102', city_name: { default_lang: 'Nashik' } },
}
/**
 * The business name "Farmer" stands for no business: the controller reads it as an empty field,
 * which is why the move to supplier below has to ask for one.
 */
const grower = { ...buyer, role: 'la', is_farmer: true, business_name: 'Farmer' }

let held: object = buyer
let isAnswerLost = false
const sent: object[] = []

// A GET returns `held`, an edit is recorded, and other calls get an empty object.
vi.stubGlobal('fetch', async (url: string, { method, body }: { method: string; body: string }) => {
  if (method === 'GET') return new Response(JSON.stringify({ response_code: 80, data: held }))
  if (!url.includes('/profile/edit')) return new Response('{}')
  // Recorded before the connection can break, so an edit whose answer is lost still counts as
  // sent.
  sent.push(JSON.parse(body))
  if (isAnswerLost) throw new TypeError('The connection is gone')
  return new Response('{"response_code": 80}')
})

/**
 * The profile has to be taken over first: the controller reads it once while it is being built and
 * relies on its being there.
 */
function open(profile: object) {
  held = profile
  takeOverProfileDocument(profile as typeof buyer)
  return new EditProfileController()
}

beforeEach(() => {
  logOutUser()
  sent.length = 0
  isAnswerLost = false
  Object.assign(AppPreferences, { userId: '7', apiToken: 'token', mobileNumber: '9876543210', analyticsDisabled: true })
})

type Edit = (form: EditProfileController) => unknown

// The columns are title, profile, edit, whether there are changes, and the expected mistake. The
// last two are independent: a name of blanks is a change and a mistake, while a nine-digit number
// is a mistake without a change. A null username falls back to the number in the preferences, so
// nothing is missing.
test.each<[string, object, Edit, boolean, string | undefined]>([
  ['nothing', buyer, () => {}, false, undefined],
  ['the name', buyer, ({ name }) => (name.value = 'Usha'), true, undefined],
  ['the name to blanks', buyer, ({ name }) => (name.value = '  '), true, 'enter_name'],
  ['no company', buyer, ({ businessName }) => (businessName.value = ''), true, 'toast_enter_business'],
  ['the place', buyer, ({ setPlace }) => setPlace(pune), true, undefined],
  ['the role to farmer', buyer, ({ role }) => (role.value = farmer), true, undefined],
  ['a farmer, nothing', grower, () => {}, false, undefined],
  ['a farmer to supplier', grower, ({ role }) => (role.value = supplier), true, 'toast_enter_business'],
  ['no number that is told', { ...buyer, username: null }, () => {}, false, undefined],
  ['a short number', { ...buyer, username: '987654321' }, () => {}, false, 'toast_number_invalid'],
  ['without a place', { ...buyer, district: {} }, () => {}, false, 'toast_enter_location'],
])('changes %s', (_, profile, edit, hasChanges, mistake) => {
  const form = open(profile)
  edit(form)
  expect([form.hasChanges.value, form.findMistake()]).toEqual([hasChanges, mistake])
})

test.each([
  ['typed', buyer, 'Raju Kumar'],
  ['left alone', { ...buyer, first_name: 'Raju  Kumar' }, 'Raju  Kumar'],
])('two blanks in a name that is %s', async (_, profile, name) => {
  const form = open(profile)
  form.name.value = 'Raju  Kumar'
  form.setPlace(pune)
  await form.save()
  expect(sent).toEqual([expect.objectContaining({ first_name: name })])
})

// The expected pair is the lock on the names, then the one on the business name.
test.each([
  ['success', false, buyer, [true, true]],
  ['pending', true, buyer, [true, true]],
  ['pending', false, buyer, [false, false]],
  ['failed', true, buyer, [false, false]],
  // Who leaves his farm has to name a business.
  ['success', true, grower, [true, false]],
  ['success', true, { ...grower, business_name: 'Asha Traders' }, [true, true]],
])('with a KYC that is %s, complete: %s, names are locked', (kyc_status, data_upload_completed, profile, isLocked) => {
  const form = open({ ...profile, kyc_status, data_upload_completed })
  expect([form.areNamesLocked, form.isBusinessNameLocked]).toEqual(isLocked)
})

test.each([
  ['keeps the name of his business', buyer, 'Asha Traders'],
  ['keeps the name that his farm has got elsewhere', { ...grower, business_name: 'Green Acres' }, 'Green Acres'],
  ['without a business has a farm', { ...buyer, business_name: '' }, 'Farmer'],
  ['whose business nobody has told keeps it', { ...buyer, business_name: null }, undefined],
])('a farmer %s', async (_, profile, businessName) => {
  const form = open(profile)
  form.role.value = farmer
  await form.save()
  expect(sent).toEqual([expect.objectContaining({ role: 'la', is_farmer: true })])
  expect(Object(sent[0]).business_name).toBe(businessName)
})

test.each([
  [grower, supplier, false, 'done', false],
  [buyer, supplier, false, 'ended', true],
  [grower, agent, true, 'ended', true],
])(
  'only who changes the side of the market signs in again, also when nobody has told him so',
  async (profile, role, isLost, status, isOut) => {
    const hasSignedOut = vi.fn()
    const stop = signedOut.listen(hasSignedOut)
    const form = open(profile)
    form.role.value = role
    isAnswerLost = isLost
    // From here on a GET reports the new role, as if the edit had been carried out, even when its
    // answer gets lost.
    held = { ...profile, role: role.type, is_farmer: role.isFarmer }
    expect(await form.save()).toMatchObject({ status })
    expect(hasSignedOut).toHaveBeenCalledTimes(isOut ? 1 : 0)
    stop()
  },
)

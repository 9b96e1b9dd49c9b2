import { beforeEach, expect, test, vi } from 'vitest'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { readDocument } from '../../core/document-store'
import { parseJsonMap } from '../../core/json-readers'
import { endChange } from '../../core/loading/changes'
import { preferencesStore } from '../../core/preferences-store'
import { logOutUser } from '../../core/session'
import { HomeTabController } from './home-tab-controller'
import { offerUpdate } from './offer-update'
import { showPopUp } from './pop-up'

vi.mock('./offer-update', () => ({ offerUpdate: vi.fn() }))
vi.mock('./pop-up', () => ({ showPopUp: vi.fn() }))

const home = {
  cards: [{ card_type: 1 }],
  refer_code: { referral_code: 'ASHA7' },
  profile: { user_id: '42', role: 'ca', first_name: 'Asha', username: '9876543210' },
}

/** Answers by the end of the path; a service that isn't named fails. */
const answers = new Map<string, Promise<unknown>>()
vi.stubGlobal('fetch', async (url: string) => {
  const [path = ''] = url.split('?')
  const data = await answers.get(path.slice(path.lastIndexOf('/')))
  return data ? new Response(JSON.stringify({ response_code: 80, data })) : new Response('', { status: 500 })
})

beforeEach(() => {
  localStorage.clear()
  answers.clear()
  const signedIn = { userId: '42', apiToken: 'token', userRole: 'ca' }
  Object.assign(AppPreferences, { ...signedIn, referralPrefix: 'https://zorvi.example' })
})

test('what has come stands there at the next start, and stays when nothing newer comes', async () => {
  answers.set('/homeconfig', Promise.resolve(home))
  const first = new HomeTabController()
  expect(first.state.value).toBe('loading')
  await first.load()
  expect(AppPreferences).toMatchObject({ userName: 'Asha', referralLink: 'https://zorvi.example/?invitedby=ASHA7' })
  expect(readDocument('userSelfDataKeyGet')).toEqual(home.profile)
  const { topics } = parseJsonMap(preferencesStore.get('pushTopics') as string)!
  expect(topics).toMatchObject([{ topic: '42' }, { topic: 'ca' }, { topic: 'hi' }])

  answers.clear()
  const second = new HomeTabController()
  expect(second.value.value).toEqual(home)
  await second.load()
  expect([second.state.value, second.failure.value?.reason]).toEqual(['ready', 'failed'])
  expect(second.value.value).toEqual(home)
})

test('the first answer counts, though he changes something before it comes and opens another page', async () => {
  let answerLate = (_data: unknown) => {}
  answers.set('/homeconfig', new Promise((resolve) => (answerLate = resolve)))
  const controller = new HomeTabController()
  void controller.getHomeData()
  endChange()
  controller.keepCurrent()
  controller.isInSight.value = false
  answerLate(home)
  await vi.waitFor(() => expect(controller.value.value).toEqual(home))
})

test('who comes back before home is there waits for the answer that is on its way', async () => {
  let answerLate = (_data: unknown) => {}
  answers.set('/homeconfig', new Promise((resolve) => (answerLate = resolve)))
  const controller = new HomeTabController()
  void controller.getHomeData()
  await after(0)
  answers.set('/homeconfig', new Promise(() => {}))
  void controller.getHomeData()
  answerLate(home)
  await vi.waitFor(() => expect(controller.value.value).toEqual(home))
})

test('what did not come over a dead line is asked for as soon as he is back', async () => {
  answers.set('/homeconfig', Promise.resolve(home))
  const controller = new HomeTabController()
  await controller.load()
  answers.clear()
  await controller.load()
  expect(controller.failure.value?.reason).toBe('failed')
  answers.set('/homeconfig', Promise.resolve(home))
  controller.keepCurrent()
  await vi.waitFor(() => expect(controller.failure.value).toBeUndefined())
})

test('an answer that comes after the logout leaves no trace', async () => {
  let answerLate = (_data: unknown) => {}
  answers.set('/homeconfig', new Promise((resolve) => (answerLate = resolve)))
  const controller = new HomeTabController()
  const loaded = controller.load()
  await vi.waitFor(() => expect(controller.isLoading.value).toBe(true))
  logOutUser()
  answerLate(home)
  await loaded
  expect(controller.value.value).toBeUndefined()
  expect(UserProfileSingleton.userData.value).toBeUndefined()
  expect(AppPreferences).toMatchObject({ userId: '', userName: '', mobileNumber: '', referralCode: '' })
  expect([localStorage.getItem('homeApiKeyGet'), localStorage.getItem('userSelfDataKeyGet')]).toEqual([null, null])
})

test.each([true, false])('the operator has one thing to say at a time: an update offered %s', async (isOffered) => {
  const app_config = { pop_up: { title: { en: 'Closed on Friday' } } }
  vi.mocked(showPopUp).mockClear()
  vi.mocked(offerUpdate).mockResolvedValue(isOffered)
  answers.set('/homeconfig', Promise.resolve({ ...home, app_config }))
  answers.set('/config', Promise.resolve({ android_version: 2 }))
  await new HomeTabController().load()
  await new Promise((later) => setTimeout(later))
  expect(offerUpdate).toHaveBeenCalledOnce()
  expect(vi.mocked(showPopUp).mock.calls).toEqual(isOffered ? [] : [[app_config]])
  vi.mocked(offerUpdate).mockClear()
})

import { beforeEach, expect, test, vi } from 'vitest'
import { readUserProfileData } from '../backend/records/user-profile-data'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { dayLength } from '../core/day-length'
import { isInForeground } from '../core/foreground'
import { isGoneSince } from '../core/forms/gone-forms'
import { findCopies } from '../core/forms/kept-forms'
import { removeUploadedFile } from '../platform/object-store'
import { pageStack } from './page-stack'
import { forgetForms, reopenForms } from './reopen-forms'
import { isFilledIn } from './until-quiet'

vi.mock('../platform/object-store', async (original) => ({
  ...(await original<typeof import('../platform/object-store')>()),
  removeUploadedFile: vi.fn(),
}))

vi.mock('../core/forms/gone-forms', () => ({ noteGone: async () => {}, isGoneSince: vi.fn(async () => false) }))

beforeEach(() => {
  localStorage.clear()
  vi.mocked(removeUploadedFile).mockReset()
  const request = (_: string, first: unknown, second = first) => (second as (lock: object) => Promise<unknown>)({})
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request } as never)
  Object.assign(AppPreferences, { userId: '1', userRole: 'ca' })
  UserProfileSingleton.userData.value = readUserProfileData({ user_id: '1' })
  pageStack.openAlone(<p />)
  return () => vi.unstubAllGlobals()
})

const filledIn = {
  opener: { source: 'home' },
  party: { userId: '2', firstName: 'Ravi' },
  totalAmount: '500',
  date: '',
  photos: ['/1.jpg'],
  steps: 1,
}

const keep = (change: object = {}) =>
  localStorage.setItem(
    'keptForm 1',
    JSON.stringify({ kind: 'order', traderId: '1', role: 'ca', writtenAt: Date.now(), content: filledIn, ...change }),
  )

test.each<[whose: string, what: 'opens' | 'stays' | 'goes', change: object]>([
  ['his own', 'opens', {}],
  ['his own of yesterday', 'goes', { writtenAt: Date.now() - dayLength - 1 }],
  ['his own from the other side of the market', 'goes', { role: 'la' }],
  ["another trader's", 'stays', { traderId: '7' }],
  ["another trader's of yesterday", 'goes', { traderId: '7', writtenAt: Date.now() - dayLength - 1 }],
  ['one of a kind that this version does not know', 'goes', { kind: 'letter' }],
])('%s %s', async (_, what, change) => {
  keep(change)
  await reopenForms(pageStack.top!)
  const above = pageStack.pages.value.slice(1)
  expect([above.length > 0, findCopies().length > 0]).toEqual([what === 'opens', what === 'stays'])
  expect(above.every(isFilledIn)).toBe(true)
  expect(vi.mocked(removeUploadedFile).mock.calls).toEqual(what === 'goes' ? [['/1.jpg']] : [])
})

const show = (isShown: boolean) => {
  isInForeground.value = isShown
}

test.each<[what: string, goes: () => unknown, comesBack: () => unknown]>([
  ['he has begun something else', () => pageStack.open(<p />), () => pageStack.top?.close()],
  ['he has another window before him', () => show(false), () => show(true)],
])('while %s, it waits until he comes back to the home screen', async (_, goes, comesBack) => {
  keep()
  const home = pageStack.top!
  UserProfileSingleton.userData.value = undefined
  const reopening = reopenForms(home)
  goes()
  const pages = pageStack.pages.value
  UserProfileSingleton.userData.value = readUserProfileData({ user_id: '1' })
  await reopening
  expect([pageStack.pages.value, findCopies().length]).toEqual([pages, 1])
  comesBack()
  await reopenForms(home)
  expect([pageStack.pages.value.length > 1, findCopies().length]).toEqual([true, 0])
})

test.each([
  ['1', 0],
  ['7', 1],
])('whoever signs out leaves nothing of his own: the form of trader %s', (traderId, left) => {
  keep({ traderId })
  forgetForms()
  expect(findCopies()).toHaveLength(left)
  expect(removeUploadedFile).toHaveBeenCalledTimes(1 - left)
})

test.each([
  ['that he has sent leaves its photos with what he has published', true, 0],
  ['that he has only begun takes its photos along', false, 1],
])('after a dead battery, a post %s when he signs out', async (_, isGone, removed) => {
  vi.mocked(isGoneSince).mockResolvedValueOnce(isGone)
  keep({ kind: 'post' })
  await reopenForms(pageStack.top!)
  forgetForms()
  expect(removeUploadedFile).toHaveBeenCalledTimes(removed)
})

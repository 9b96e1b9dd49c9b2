/*
 * Checks when `unlock` and `unlockIntent` let the trader go on, with the phone's own
 * authentication mocked and the preferences, page stack and messages in real use. Every test
 * starts with a buyer who would be offered the lock, on a phone that has one, and changes just
 * what its case is about. Preferences and pages are shared between the tests, so they are put back
 * before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { shownMessage } from '../../core/messages'
import { goToTab } from '../../navigation/home-intents'
import { unlockIntent } from '../../navigation/lock-intents'
import { pageStack } from '../../navigation/page-stack'
import { callSystemAuth, checkDeviceSecurity } from '../../platform/authenticator'
import { switchLanguage } from '../../texts/localization'
import { unlock } from './unlock'

vi.mock('../../platform/authenticator')

/**
 * With these settings the offer is due. The last test changes one condition at a time and expects
 * that no offer comes.
 */
const buyer = { userRole: 'ca', creditFacility: true, securityEnableOnAppLevel: false, securityDisableByUser: false }

beforeEach(async () => {
  // Has to come first: the reset also drops the mocked answers, so `checkDeviceSecurity` gets its
  // yes again right after it.
  vi.resetAllMocks()
  vi.mocked(checkDeviceSecurity).mockResolvedValue(true)
  Object.assign(AppPreferences, buyer)
  shownMessage.value = undefined
  await switchLanguage('en')
  // Leaves a single page, so that the offer above it makes two.
  pageStack.openAlone('Credit line' as never)
})

test.each([
  { who: 'the owner of the phone', isOwner: true, mayGoOn: true },
  { who: 'somebody else', isOwner: false, mayGoOn: false },
  { who: 'anybody on a phone without a lock', hasPhoneLock: false, mayGoOn: true },
])('with the lock on, $who is let on: $mayGoOn', async ({ isOwner = false, hasPhoneLock = true, mayGoOn }) => {
  AppPreferences.securityEnableOnAppLevel = true
  vi.mocked(callSystemAuth).mockResolvedValue(isOwner)
  vi.mocked(checkDeviceSecurity).mockResolvedValue(hasPhoneLock)
  expect(await unlock()).toBe(mayGoOn)
  expect(shownMessage.value?.text).toBe(mayGoOn ? undefined : 'Authentication failed, Please try again')
  expect(AppPreferences.securityEnableOnAppLevel).toBe(true)
})

test('a buyer with a credit line is offered the lock once on a page, and goes on without it', async () => {
  const answer = unlock()
  await vi.waitUntil(() => pageStack.pages.value.length === 2)
  pageStack.top?.goBack()
  expect(await answer).toBe(true)
  // The page is remembered by now, so this returns at once. A second offer would keep the test
  // waiting, as nobody closes it.
  expect(await unlock()).toBe(true)
  expect(callSystemAuth).not.toHaveBeenCalled()
})

test.each([
  { question: 'the offer of the lock', hasLock: false },
  { question: 'the question of the phone', hasLock: true },
])('a page that he has left under $question lets nothing go on', async ({ hasLock }) => {
  AppPreferences.securityEnableOnAppLevel = hasLock
  let letThrough = (_isOwner: boolean) => {}
  // The promise runs its function at once, so from here on `letThrough` is its `resolve`, and the
  // phone's answer is held back until the test calls it.
  vi.mocked(callSystemAuth).mockReturnValue(new Promise((resolve) => (letThrough = resolve)))
  pageStack.open('Payment' as never)
  const answer = unlockIntent()
  // Waits until the question is really open. With the lock on that is a call to the phone,
  // otherwise a third page: the offer above 'Credit line' and 'Payment'.
  await vi.waitUntil(() => (hasLock ? vi.mocked(callSystemAuth).mock.calls.length : pageStack.pages.value.length === 3))
  goToTab('orders')
  // The yes comes only after the page was left, and must not count any more.
  letThrough(true)
  expect(await answer).toBe(false)
})

test.each([
  { who: 'has switched it off', setting: { securityDisableByUser: true } },
  { who: 'supplies', setting: { userRole: 'la' } },
  { who: 'has no credit line', setting: { creditFacility: false } },
  { who: 'has a phone without one', setting: {}, hasPhoneLock: false },
])('whoever $who is not offered the lock', async ({ setting, hasPhoneLock = true }) => {
  Object.assign(AppPreferences, setting)
  vi.mocked(checkDeviceSecurity).mockResolvedValue(hasPhoneLock)
  expect(await unlock()).toBe(true)
})

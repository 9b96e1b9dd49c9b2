import { beforeEach, expect, test, vi } from 'vitest'
import { createReferral } from '../../backend/rest-client/referral'
import { AppPreferences } from '../../core/app-preferences'
import type { Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { HomeScreenController } from './home-screen-controller'

vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))
vi.mock('../../backend/rest-client/referral', () => ({ createReferral: vi.fn() }))

beforeEach(() => void vi.clearAllMocks())

test('the second press of back leaves the app for six seconds, or until another tab is chosen', () => {
  vi.useFakeTimers()
  const controller = new HomeScreenController()
  const { isBackPressedOnce } = controller
  controller.startTimer()
  vi.advanceTimersByTime(5900)
  expect(isBackPressedOnce.value).toBe(true)
  vi.advanceTimersByTime(200)
  expect(isBackPressedOnce.value).toBe(false)
  controller.startTimer()
  controller.switchToTab('orders')
  expect(isBackPressedOnce.value).toBe(false)
  vi.useRealTimers()
})

test.each([
  ['ca', 'loaders'],
  ['la', 'buyers'],
])('tells which tab a trader (%s) opens, and the tab when he comes back to it', (role, eventName) => {
  AppPreferences.userRole = role
  const controller = new HomeScreenController()
  const shownAgain = vi.fn()
  controller.openedTabs.get('home')?.listen(shownAgain)
  for (const tab of ['counterparties', 'counterparties', 'home'] as const) controller.switchToTab(tab)
  expect(vi.mocked(sendGlobalEvent).mock.calls).toEqual([
    ['app_bottom_navigation', 'CLICK', { tab: eventName }],
    ['app_screen_open', 'PAGE_LOAD', { screen: eventName }],
    ['app_bottom_navigation', 'CLICK', { tab: 'home' }],
    ['app_screen_open', 'PAGE_LOAD', { screen: 'home' }],
  ])
  expect(shownAgain).toHaveBeenCalledOnce()
})

test.each<[Outcome<void>, boolean]>([
  [{ status: 'done', value: undefined, message: '' }, false],
  [{ status: 'refused', message: 'Used already', code: 0 }, false],
  [{ status: 'unanswered' }, true],
])('an invitation is told until there is an answer: %o', async (outcome, isToldAgain) => {
  Object.assign(AppPreferences, { userId: '42', referredByCode: 'ASHA7', isUserNewSignUp: true })
  vi.mocked(createReferral).mockResolvedValue(outcome)
  await new HomeScreenController().createReferral()
  expect(createReferral).toHaveBeenCalledWith({ user_id: '42', referred_by_user_code: 'ASHA7' })
  expect(AppPreferences).toMatchObject({ isUserNewSignUp: isToldAgain, referredByCode: isToldAgain ? 'ASHA7' : '' })
})

/*
 * Checks what LockController records at the back end and on the phone for each answer of the
 * phone's own check and of the profile change. Only the platform and the rest client are mocked,
 * so the code between them and the controller takes part. Preferences and the shown message are
 * shared by all tests, which is why beforeEach sets them back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { changeProfile } from '../../backend/rest-client/account'
import { getOwnDetails } from '../../backend/rest-client/configuration'
import { AppPreferences } from '../../core/app-preferences'
import { backHolds } from '../../core/back-hold'
import { shownMessage } from '../../core/messages'
import { done, type Outcome } from '../../core/outcome'
import { callSystemAuth } from '../../platform/authenticator'
import { switchLanguage } from '../../texts/localization'
import { LockController } from './lock-controller'

vi.mock('../../platform/authenticator')
vi.mock('../../platform/push-topics')
vi.mock('../../backend/rest-client/account')
vi.mock('../../backend/rest-client/configuration')

/**
 * The arrays expected below depend on this order: on in the app, on at the back end, switched off
 * by the user.
 */
const lockSettings = () => {
  const { securityEnableOnAppLevel, securityCheckEnabledFromBackend, securityDisableByUser } = AppPreferences
  return [securityEnableOnAppLevel, securityCheckEnabledFromBackend, securityDisableByUser]
}

beforeEach(async () => {
  vi.resetAllMocks()
  // Has to follow the reset, which would take this answer away again. By default the owner is let
  // through.
  vi.mocked(callSystemAuth).mockResolvedValue(true)
  Object.assign(AppPreferences, {
    userId: '7',
    securityEnableOnAppLevel: false,
    securityCheckEnabledFromBackend: false,
    securityDisableByUser: false,
  })
  shownMessage.value = undefined
  await switchLanguage('en')
})

test('the back end and this phone know whether the lock is on, and that it was once switched off', async () => {
  vi.mocked(changeProfile).mockResolvedValue(done(undefined))
  const { switchTo, isOn } = new LockController()
  expect(await switchTo(true)).toBe(true)
  expect(vi.mocked(changeProfile).mock.calls).toEqual([[{ user_id: '7', security_check_enabled: true }]])
  expect([isOn.value, ...lockSettings()]).toEqual([true, true, true, false])
  expect(await switchTo(false)).toBe(true)
  // The last value turns true with the first switching off, and switching on doesn't clear it.
  expect([isOn.value, ...lockSettings()]).toEqual([false, false, false, true])
})

test('one change is recorded at a time, and he may go on meanwhile', async () => {
  let answer = (_: Outcome<void>) => {}
  // Stays open until answer is called, so the state during the recording can be looked at.
  vi.mocked(changeProfile).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const { switchTo, isRecording } = new LockController()
  // Both pass the phone's check, but the first one then marks the recording as begun. The second
  // finds that mark and gives false without a request of its own.
  const switched = [switchTo(true), switchTo(true)]
  await vi.waitUntil(() => isRecording.value)
  expect(backHolds.value).toBe(0)
  answer(done(undefined))
  expect(await Promise.all(switched)).toEqual([true, false])
  expect(changeProfile).toHaveBeenCalledOnce()
})

test('nobody but the owner of the phone switches the lock', async () => {
  vi.mocked(callSystemAuth).mockResolvedValue(false)
  expect(await new LockController().switchTo(true)).toBe(false)
  expect(changeProfile).not.toHaveBeenCalled()
  expect(shownMessage.value?.text).toBe('Authentication failed, Please try again')
})

/**
 * Without an answer, nobody knows whether the change was recorded, so the trader's own details
 * decide: the last two rows differ only in that. Where isRecorded is left out, it counts as false.
 */
const failures: { outcome: Outcome<void>; isRecorded?: boolean; text?: string }[] = [
  { outcome: { status: 'offline' }, text: 'Please connect to the internet' },
  { outcome: { status: 'refused', message: 'Not now', code: 0 }, text: 'Not now' },
  { outcome: { status: 'unanswered' }, isRecorded: false, text: 'Something went wrong.\n Please try again later.' },
  { outcome: { status: 'unanswered' }, isRecorded: true },
]

test.each(failures)(
  'a change that was $outcome.status stands only if it is recorded: $isRecorded',
  async ({ outcome, isRecorded = false, text }) => {
    vi.mocked(changeProfile).mockResolvedValue(outcome)
    vi.mocked(getOwnDetails).mockResolvedValue(done({ user_id: '7', security_check_enabled: isRecorded }))
    expect(await new LockController().switchTo(true)).toBe(isRecorded)
    expect(AppPreferences.securityEnableOnAppLevel).toBe(isRecorded)
    // The recorded change has no text in its row, so no message at all may be shown for it.
    expect(shownMessage.value?.text).toBe(text)
  },
)

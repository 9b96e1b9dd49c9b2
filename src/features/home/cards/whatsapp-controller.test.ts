/*
 * Checks that `WhatsAppController` moves its switch at once, saves the consent, and moves it back
 * where saving fails. The call to the back end is mocked, and each test lays down the outcomes it
 * should give. Connection, message and profile are shared state, which `beforeEach` sets to
 * online, no message and consent off.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { UserProfileData } from '../../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../../backend/records/user-profile-singleton'
import { setWhatsAppConsent } from '../../../backend/rest-client/account'
import { backHolds } from '../../../core/back-hold'
import { isOnline } from '../../../core/connection'
import { shownMessage } from '../../../core/messages'
import { done, type Outcome } from '../../../core/outcome'
import { getString } from '../../../texts/localization'
import { WhatsAppController } from './whatsapp-controller'

vi.mock('../../../backend/rest-client/account', () => ({ setWhatsAppConsent: vi.fn() }))
vi.mock('../../../backend/own-profile', () => ({ changeOwnProfile: vi.fn() }))

/**
 * Only the consent is filled in; the cast hides that the other fields of the profile are undefined
 * here.
 */
const withConsent = (whatsappConsent: boolean) => ({ whatsappConsent }) as UserProfileData

beforeEach(() => {
  vi.clearAllMocks()
  isOnline.value = true
  shownMessage.value = undefined
  UserProfileSingleton.userData.value = withConsent(false)
})

const activated = 'WhatsApp notifications turned on.'
const failed = getString('someWentWrong')

/**
 * An outcome without an answer leads to one more attempt: lost and then done ends switched on,
 * lost twice ends switched off with the failure message.
 */
const lost = { status: 'unanswered' } as const

test.each<[Outcome<undefined>[], isOn: boolean, message?: string]>([
  [[done(undefined)], true, activated],
  [[{ status: 'offline' }], false, 'Please check your internet connection'],
  [[{ status: 'failed' }], false, failed],
  [[lost, done(undefined)], true, activated],
  [[lost, lost], false, failed],
])('the switch stands as the back end has it: %o', async (outcomes, isOn, message) => {
  // Queued one by one, so the first attempt gets the first outcome and a repeated one the second.
  for (const outcome of outcomes) vi.mocked(setWhatsAppConsent).mockResolvedValueOnce(outcome)
  const controller = new WhatsAppController()
  const saved = controller.changeState(true)
  // Looked at before the save is awaited: the switch has already moved, and nothing holds the back
  // button.
  expect([controller.isOn.value, backHolds.value]).toEqual([true, 0])
  await saved
  expect(controller.isOn.value).toBe(isOn)
  expect(shownMessage.value?.text).toBe(message)
})

test('one change is saved at a time, and none without a connection', async () => {
  UserProfileSingleton.userData.value = withConsent(true)
  vi.mocked(setWhatsAppConsent).mockResolvedValue(done(undefined))
  const controller = new WhatsAppController()
  // Both calls start before either has ended. The second is dropped and not queued, so only
  // `false` reaches the back end.
  await Promise.all([controller.changeState(false), controller.changeState(true)])
  expect(vi.mocked(setWhatsAppConsent).mock.calls).toEqual([[false]])
  isOnline.value = false
  await controller.changeState(true)
  // The switch stays where the last saved change left it, and no second call goes out.
  expect(controller.isOn.value).toBe(false)
  expect(setWhatsAppConsent).toHaveBeenCalledOnce()
})

// The controller is made before the profile changes, so it must not take a copy of the consent at
// the start.
test('until it is moved, the switch follows the profile', async () => {
  const controller = new WhatsAppController()
  UserProfileSingleton.userData.value = withConsent(true)
  expect(controller.isOn.value).toBe(true)
  vi.mocked(setWhatsAppConsent).mockResolvedValue(done(undefined))
  await controller.changeState(false)
  expect(controller.isOn.value).toBe(false)
})

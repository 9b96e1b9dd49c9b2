/*
 * Checks what the login controller does with a link, when it calls a number wrong, and which codes
 * survive a lost answer. The code reader and the connection are mocked and the request for a code
 * is spied on. Each test starts with a new controller and empty storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { LoginFlowRepository } from '../../backend/login-flow-repository'
import { rememberKeyed } from '../../core/once/keyed-services'
import { done } from '../../core/outcome'
import { LoginController } from './login-controller'

/**
 * Hoisted, because the mock factory below runs before the ordinary constants exist. Once somebody
 * listens, calling read plays the arrival of a message.
 */
const phone = vi.hoisted(() => ({ read: (_: string) => {} }))
vi.mock('../../platform/sms-code-reader', () => ({
  appSignature: '',
  listenForCode: (onCode: typeof phone.read) => {
    phone.read = onCode
  },
}))
vi.mock('../../platform/connection', () => ({ isConnected: async () => true }))

const asked = vi.spyOn(LoginFlowRepository, 'createOTP')
const link = 'https://zorvi.example/?mob=9876543210&otp=123456'
let controller: LoginController

beforeEach(() => {
  localStorage.clear()
  asked.mockReset().mockResolvedValue(done({}) as never)
  controller = new LoginController()
})

test('a link fills in the number and asks for nothing; its code serves once, and not for another number', async () => {
  controller.takeLink(link)
  expect([controller.mobile.value, controller.isFromLink, asked.mock.calls.length]).toEqual(['9876543210', true, 0])
  expect([controller.takeCodeFromLink(), controller.takeCodeFromLink()]).toEqual(['123456', ''])
  await controller.createOTP()
  expect(asked).toHaveBeenLastCalledWith('9876543210', link)

  controller.takeLink(link)
  controller.mobile.value = '9876543211'
  // Setting the signal does not drop the link by itself; this call does, as after an edit in the
  // field.
  controller.onTyped()
  expect(controller.takeCodeFromLink()).toBe('')
  await controller.createOTP()
  expect(asked).toHaveBeenLastCalledWith('9876543211', '')
})

// An invalid number is called wrong once it has ten digits or has been submitted. So 987654321
// with its nine digits waits for the submission, 5876543210 is wrong at once, and an empty field
// never is.
test.each([
  ['987654321', false, false],
  ['987654321', true, true],
  ['5876543210', false, true],
  ['9876543210', true, false],
  ['', true, false],
])('"%s", taken for a whole number: %s, is called wrong: %s', (mobile, isSubmitted, isWrong) => {
  controller.mobile.value = mobile
  if (isSubmitted) controller.submit()
  expect(controller.isWrong.value).toBe(isWrong)
})

test.each([
  ['sends a second code', false, ['222222']],
  ['does a repeated request only once', true, ['111111', '222222']],
])('after a lost answer, a service that %s has these codes tried', async (_, isKeyed, tried) => {
  asked.mockResolvedValueOnce({ status: 'unanswered' })
  await controller.createOTP()
  // This code comes after a request whose answer was lost, and before anybody takes codes.
  phone.read('111111')
  if (isKeyed) rememberKeyed('APP')
  await controller.createOTP()
  const codes: string[] = []
  // Attached after both requests, so 111111 can turn up here only if the second request has kept
  // it.
  controller.messages.deliverTo((code) => codes.push(code))
  phone.read('222222')
  expect(codes).toEqual(tried)
})

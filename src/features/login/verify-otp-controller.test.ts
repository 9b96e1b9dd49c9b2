import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LoginFlowRepository } from '../../backend/login-flow-repository'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { done, type Outcome } from '../../core/outcome'
import { VerifyOtpController } from './verify-otp-controller'

const trader = readUserAgentModel({ user_id: '42' })
const refused = { status: 'refused', message: 'No', code: 81 } as const
const checked = vi.spyOn(LoginFlowRepository, 'verifyOTP')
let controller: VerifyOtpController

beforeEach(() => {
  checked.mockReset()
  controller = new VerifyOtpController('9876543210')
  controller.code.value = '111111'
})
afterEach(() => vi.useRealTimers())

test('checks one code at a time; what the phone reads meanwhile has its turn after a refusal', async () => {
  let answer: (outcome: Outcome<typeof trader>) => void = () => {}
  checked.mockReturnValueOnce(new Promise((resolve) => (answer = resolve))).mockResolvedValueOnce(done(trader))
  const outcome = controller.verifyOTP()
  expect(controller.codeUpdated('222222')).toBe(false)
  expect(await controller.verifyOTP()).toBeUndefined()
  expect(checked).toHaveBeenCalledTimes(1)
  answer(refused)
  expect(await outcome).toEqual(done(trader))
  expect(checked).toHaveBeenLastCalledWith('9876543210', '222222')
  expect(controller.isWrong.value).toBe(false)
})

test.each<[Outcome<typeof trader>, boolean]>([
  [refused, false],
  [{ status: 'offline' }, true],
  [{ status: 'unanswered' }, true],
])('after %o the same code can be sent again: %s', async (outcome, canContinue) => {
  checked.mockResolvedValueOnce(outcome)
  await controller.verifyOTP()
  expect(controller.canContinue.value).toBe(canContinue)
})

test('a new code finds the field empty where the old one was refused', async () => {
  vi.useFakeTimers()
  vi.spyOn(LoginFlowRepository, 'resendOTP').mockResolvedValue(done(trader))
  checked.mockResolvedValueOnce(refused)
  await controller.verifyOTP()
  await controller.resendOTP()
  expect([controller.code.value, controller.isWrong.value]).toEqual(['', false])
  controller.code.value = '1234'
  await controller.resendOTP()
  expect(controller.code.value).toBe('1234')
  controller.stopTimer()
})

test('the countdown goes by the clock, also when the phone has slept', () => {
  vi.useFakeTimers()
  controller.startTimer()
  vi.advanceTimersByTime(30_000)
  expect(controller.secondsLeft.value).toBe(1)
  controller.startTimer()
  vi.setSystemTime(Date.now() + 60_000)
  vi.advanceTimersByTime(1000)
  expect(controller.secondsLeft.value).toBe(0)
  expect(vi.getTimerCount()).toBe(0)
})

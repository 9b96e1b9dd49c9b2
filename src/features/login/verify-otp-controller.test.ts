/*
 * Drives VerifyOtpController through checks, lost answers, codes read by the phone and the
 * countdown. The repository's two calls are spied on and serve as the controller's service, and
 * the phone's reader is replaced by a function that the tests call themselves. Controller and
 * messages are made anew for each test, with 111111 already typed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LoginFlowRepository } from '../../backend/login-flow-repository'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { backHolds } from '../../core/back-hold'
import { rememberKeyed } from '../../core/once/keyed-services'
import { done, type Outcome } from '../../core/outcome'
import { CodeMessages } from './code-messages'
import { VerifyOtpController } from './verify-otp-controller'

/**
 * Mock factories run before the rest of the module, so what they share with the tests has to be
 * hoisted as well.
 */
const phone = vi.hoisted(() => ({ read: (_: string) => {} }))
vi.mock('../../platform/sms-code-reader', () => ({
  appSignature: '',
  listenForCode: (onCode: typeof phone.read) => {
    phone.read = onCode
  },
}))
vi.mock('../../platform/connection', () => ({ isConnected: async () => true }))

const trader = readUserAgentModel({ user_id: '42' })
const refused = { status: 'refused', message: 'No', code: 81 } as const
const checked = vi.spyOn(LoginFlowRepository, 'verifyOTP')
const resent = vi.spyOn(LoginFlowRepository, 'resendOTP')
let messages: CodeMessages
let controller: VerifyOtpController<typeof trader>

beforeEach(() => {
  localStorage.clear()
  // A reset also drops answers that an earlier test queued and never used.
  checked.mockReset()
  resent.mockReset().mockResolvedValue(done(trader))
  messages = new CodeMessages()
  controller = new VerifyOtpController('9876543210', messages, LoginFlowRepository)
  controller.code.value = '111111'
})
afterEach(() => {
  // The countdown is stopped first, while the clock that may have made its interval is still in
  // place.
  controller.stopTimer()
  vi.useRealTimers()
})

/** Holds back the answer to the next code until it is given. */
function holdAnswer() {
  // The promise hands out its resolve function, so a test can act while the check is still under
  // way.
  let give: (outcome: Outcome<typeof trader>) => void = () => {}
  checked.mockReturnValueOnce(new Promise((resolve) => (give = resolve)))
  return (outcome: Outcome<typeof trader>) => give(outcome)
}

test('checks one code at a time, back is held, and what the phone reads meanwhile has its turn after a refusal', async () => {
  const answer = holdAnswer()
  checked.mockResolvedValueOnce(done(trader))
  const outcome = controller.verifyOTP()
  expect(backHolds.peek()).toBe(1)
  expect(controller.codeUpdated('222222')).toBe(false)
  expect(await controller.verifyOTP()).toBeUndefined()
  expect(checked).toHaveBeenCalledTimes(1)
  // The refusal of 111111 makes verify go on with 222222 inside the same run, so the first promise
  // brings the second code's answer.
  answer(refused)
  expect(await outcome).toEqual(done(trader))
  expect(checked).toHaveBeenLastCalledWith('9876543210', '222222')
  expect([controller.isWrong.value, backHolds.peek()]).toEqual([false, 0])
})

test.each<[Outcome<typeof trader>, boolean]>([
  [refused, false],
  [{ status: 'offline' }, true],
  [{ status: 'unanswered' }, true],
])('after %o the same code can be sent again: %s', async (outcome, canContinue) => {
  checked.mockResolvedValue(outcome)
  await controller.verifyOTP()
  expect(controller.canContinue.value).toBe(canContinue)
  await controller.verifyOTP()
  // A refusal sets isWrong, and the second verifyOTP returns without asking the service.
  expect(checked).toHaveBeenCalledTimes(canContinue ? 2 : 1)
})

test('what the phone has read beside a lost answer is not tried by itself, also not later', async () => {
  const answer = holdAnswer()
  const outcome = controller.verifyOTP()
  controller.codeUpdated('222222')
  answer({ status: 'unanswered' })
  expect(await outcome).toEqual({ status: 'unanswered' })
  checked.mockResolvedValueOnce(refused)
  await controller.verifyOTP()
  // Had 222222 been kept beyond the lost answer, the refusal of the second attempt would have sent
  // it as a third.
  expect(checked.mock.calls.map(([, code]) => code)).toEqual(['111111', '111111'])
})

test.each([
  ['may have been used up: he gets a new one at once', false, 'unanswered', 0],
  ['is wrong where a repeated request is done only once', true, 'refused', 31],
])('a code that is refused after a lost answer %s', async (_, isKeyed, status, secondsLeft) => {
  if (isKeyed) rememberKeyed('APP')
  checked.mockResolvedValueOnce({ status: 'unanswered' }).mockResolvedValueOnce(refused)
  await controller.verifyOTP()
  expect(await controller.verifyOTP()).toMatchObject({ status })
  // 31 is the untouched start value, as no countdown was started here; 0 lets him ask for a new
  // code at once.
  expect([controller.isWrong.value, controller.secondsLeft.value]).toEqual([isKeyed, secondsLeft])
})

test('whoever types a code again that was used up by a lost answer reads that it is wrong', async () => {
  checked.mockResolvedValueOnce({ status: 'unanswered' }).mockResolvedValue(refused)
  // The first round loses the answer, the second is refused while the code is in doubt, which ends
  // the doubt and empties the field, and the third is an ordinary refusal. That is why the code is
  // typed anew each time.
  for (const isWrong of [false, false, true]) {
    controller.code.value = '111111'
    await controller.verifyOTP()
    expect(controller.isWrong.value).toBe(isWrong)
  }
})

test('only the first code that the phone reads can be wrong: once another is asked for, it may be an old one', async () => {
  messages.deliverTo((code) => void (controller.codeUpdated(code) && controller.verifyOTP()))
  checked.mockResolvedValue(refused)
  await messages.expect(async () => done({}))
  phone.read('222222')
  await vi.waitFor(() => expect(controller.isWrong.value).toBe(true))
  await controller.resendOTP()
  phone.read('333333')
  await vi.waitFor(() => expect(controller.code.value).toBe(''))
  // The field was already emptied by resendOTP, so it is the count of two that shows that 333333
  // was sent.
  expect([checked.mock.calls.length, controller.isWrong.value]).toEqual([2, false])
})

test('a new code finds the field empty where the old one was refused, also when it comes without an answer', async () => {
  vi.useFakeTimers()
  // After either answer a message may arrive, so both rounds clear the refused code and start the
  // countdown.
  for (const outcome of [done(trader), { status: 'unanswered' } as const]) {
    resent.mockResolvedValueOnce(outcome)
    checked.mockResolvedValueOnce(refused)
    controller.code.value = '111111'
    await controller.verifyOTP()
    await controller.resendOTP()
    expect([controller.code.value, controller.isWrong.value]).toEqual(['', false])
  }
  controller.code.value = '1234'
  await controller.resendOTP()
  // An unfinished code that nobody refused is left as he typed it.
  expect(controller.code.value).toBe('1234')
})

test('the countdown goes on while the phone sleeps, and no clock that is set back makes it longer', () => {
  vi.useFakeTimers()
  controller.startTimer()
  vi.advanceTimersByTime(10_000)
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(20_000)
  // Thirty seconds have passed by performance.now(), while the time of day lies almost an hour
  // before the start. The larger one counts: 31 - 30 leaves 1.
  expect(controller.secondsLeft.value).toBe(1)
  controller.startTimer()
  vi.setSystemTime(Date.now() + 60_000)
  vi.advanceTimersByTime(1000)
  // Now the time of day is ahead, with about 61 seconds passed; the result is held at 0 and the
  // interval ends itself.
  expect(controller.secondsLeft.value).toBe(0)
  expect(vi.getTimerCount()).toBe(0)
})

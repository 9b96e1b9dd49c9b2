/*
 * Checks what NumberChange.verifyOTP reports when the answer to a code is clear, lost or refused
 * after a loss. The answers to the code come from a spy, while the profile is really reloaded
 * through a stubbed fetch that reads the variable held.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { LoginFlowRepository } from '../../backend/login-flow-repository'
import { takeOverProfileDocument } from '../../backend/own-profile'
import { AppPreferences } from '../../core/app-preferences'
import { done, type Outcome } from '../../core/outcome'
import { NumberChange } from './number-change'

vi.mock('../../platform/push-topics')

const verified = vi.spyOn(LoginFlowRepository, 'verifyNewNumber')
const [oldNumber, newNumber] = ['9876543210', '9876543211']
const refused: Outcome<never> = { status: 'refused', message: 'Wrong OTP entered', code: 81 }
const lost: Outcome<never> = { status: 'unanswered' }

/** The number that the back end has for him; nothing while it can't be asked. */
let held: string | undefined
vi.stubGlobal('fetch', async () =>
  held
    ? new Response(JSON.stringify({ response_code: 80, data: { user_id: '7', username: held } }))
    : new Response('', { status: 500 }),
)

// The profile outlives a single test, so each one begins again with the old number.
beforeEach(() => {
  AppPreferences.userId = '7'
  takeOverProfileDocument({ user_id: '7', username: oldNumber })
})

// The wrong code stands beside a profile that already has the new number: a reload would turn the
// refusal into done, so the row shows that none decides without a doubt. In the fourth row the
// lost answer becomes failed, since the profile still has the old number.
test.each<[string, Outcome<never>[], string | undefined, string[], string]>([
  ['a right code', [done({} as never)], undefined, ['done'], newNumber],
  ['a wrong code', [refused], newNumber, ['refused'], oldNumber],
  ['a right code whose answer is lost', [lost], newNumber, ['done'], newNumber],
  ['a code that never arrived', [lost, refused], oldNumber, ['failed', 'refused'], oldNumber],
  ['a lost answer while nobody can be asked', [lost], undefined, ['unanswered'], oldNumber],
])('%s: he is told what holds', async (_, answers, profileNumber, statuses, number) => {
  held = profileNumber
  const change = new NumberChange()
  for (const [index, answer] of answers.entries()) {
    verified.mockResolvedValueOnce(answer)
    expect((await change.verifyOTP(newNumber, '123456')).status).toBe(statuses[index])
  }
  // In the third row verifyOTP never sets this number itself; it has to come with the reloaded
  // profile.
  expect(AppPreferences.mobileNumber).toBe(number)
})

test('the right code, sent again after a lost answer, is not called wrong', async () => {
  held = undefined
  // Both attempts need the same object, because it remembers that an answer was lost. The first
  // finds no profile and stays unanswered; the second is refused, but the profile now has the new
  // number.
  const change = new NumberChange()
  verified.mockResolvedValueOnce(lost).mockResolvedValueOnce(refused)
  await change.verifyOTP(newNumber, '123456')
  held = newNumber
  expect((await change.verifyOTP(newNumber, '123456')).status).toBe('done')
})

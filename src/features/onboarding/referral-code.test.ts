/*
 * Checks that a referral code is kept only once the server has confirmed the text that stands in
 * the field. The fetch is replaced by one whose replies are held back in a list, so each test
 * decides when and in which order they arrive.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { ReferralCode } from './referral-code'

const server = vi.fn<(url: string) => Promise<Response>>()
vi.stubGlobal('fetch', server)

const says = (valid: boolean) => new Response(JSON.stringify({ result: { success: 1, data: { valid }, message: '' } }))

/** The answers wait until they are given, in any order. */
const answers: ((reply: Response) => void)[] = []
const untilAsked = (times: number) => vi.waitFor(() => expect(answers).toHaveLength(times))

let referral: ReferralCode
const type = (text: string) => {
  referral.text.value = text
  referral.change()
}
const kept = () => AppPreferences.referredByCode

beforeEach(() => {
  // Has to be cleared before the new ReferralCode is made, which takes its first text from here.
  AppPreferences.referredByCode = ''
  answers.length = 0
  server.mockReset().mockImplementation(() => new Promise((give) => answers.push(give)))
  referral = new ReferralCode()
})

test('only the answer to the text in the field counts, and only while it stands there', async () => {
  type('FRIEND01')
  type('FRIEND012')
  await untilAsked(2)
  answers[1]!(says(false))
  await vi.waitFor(() => expect(referral.status.value).toBe('invalid'))
  answers[0]!(says(true))
  // Lets the late reply be handled first; without this pause the check below would pass too early.
  await new Promise((later) => setTimeout(later))
  expect([referral.status.value, kept()]).toEqual(['invalid', ''])

  type('FRIEND01')
  await untilAsked(3)
  answers[2]!(says(true))
  await vi.waitFor(() => expect(referral.status.value).toBe('valid'))
  expect(kept()).toBe('FRIEND01')

  type('FRIEND0')
  // 7 characters are below the shortest length of 8, so nothing is asked and settle refuses at
  // once.
  expect([referral.status.value, kept()]).toEqual(['open', ''])
  expect(await referral.settle()).toBe(false)
  type('')
  expect(await referral.settle()).toBe(true)
  expect(kept()).toBe('')
})

test('a code whose check has failed is asked for once more before the trader goes on', async () => {
  type('FRIEND01')
  await untilAsked(1)
  // A server error is no verdict on the code, hence unchecked and not invalid.
  answers[0]!(new Response('', { status: 500 }))
  await vi.waitFor(() => expect(referral.status.value).toBe('unchecked'))
  const isSettled = referral.settle()
  await untilAsked(2)
  answers[1]!(says(true))
  expect(await isSettled).toBe(true)
  expect(kept()).toBe('FRIEND01')
})

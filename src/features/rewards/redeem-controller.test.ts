/*
 * Checks that a reward is paid out exactly once and that the trader is told the truth about it,
 * however bad the connection. Each scenario starts with begin, which makes a new trader in a
 * sandbox back end, and then runs one RedeemController after another against it. Rules posted to
 * the sandbox disturb the payout or the history request, and the history finally shows what was
 * really paid. Most scenarios run against a back end that knows idempotency keys and one that
 * ignores them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { dice, expectEnd, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import type { BankDetails } from '../../backend/records/bank-details'
import { addBankDetails, getBankDetails } from '../../backend/rest-client/bank-and-kyc'
import { getRedemptions, redeemReward } from '../../backend/rest-client/referral'
import { tellSeenRedemptions } from '../../backend/rewards/redemption-creation'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { RedeemController } from './redeem-controller'

const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

const paying = { service: 'APP', path: '/redeem/create/*' }
const looking = { service: 'APP', path: '/redeem/history/*' }

/**
 * Counts up with every trader, because both sandboxes live as long as the tests and a number used
 * twice would mix two traders.
 */
let mobile = 9_600_000_000
let accounts: readonly BankDetails[]

/** A trader with 300 rupees to redeem, and two bank accounts. */
async function begin(backEnd: BackEnd) {
  // What the app has stored about earlier payouts must not reach the next trader.
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  const trader = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', referrals: 3 })
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
  // Only the sandbox that honours keys is announced as doing so.
  if (backEnd === 'knows keys') rememberKeyed('APP')
  for (const bankAccountNumber of ['30114250120', '30114250121'])
    await addBankDetails(trader.user_id, {
      bankAccountHolderName: 'Ramesh Gupta',
      bankAccountNumber,
      bankIfscCode: 'SBIN0001274',
      creatorRole: 'ca',
    })
  const list = await getBankDetails(trader.user_id)
  if (list.status !== 'done') throw new Error(list.status)
  accounts = list.value
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // Vitest runs the returned function after each test. The flows are left before the real timers
  // come back.
  return () => {
    for (const flow of flows.splice(0)) flow.leave()
    vi.useRealTimers()
  }
})

/**
 * Collects the flows so that they are left even when a test breaks off. Some tests leave a flow
 * themselves, so leave has to bear a second call.
 */
const flows: RedeemController[] = []
function openFlow(...what: ConstructorParameters<typeof RedeemController>) {
  const flow = new RedeemController(...what)
  flows.push(flow)
  return flow
}

async function history() {
  const outcome = await finish(getRedemptions())
  // Throws instead of returning an empty list, which a test could mistake for "nothing was paid".
  if (outcome.status !== 'done') throw new Error(outcome.status)
  return outcome.value
}

it.each([
  { name: 'nothing goes wrong', rules: [] },
  { name: 'the answer is lost', rules: [{ ...paying, lost: true, times: 1 }] },
  {
    name: 'nobody can tell what became of it, and he takes another account',
    rules: [
      { ...paying, lost: true, times: 1 },
      { ...looking, status: 500, times: 8 },
    ],
  },
])('pays a reward out once: $name', async ({ rules }) => {
  for (const backEnd of Object.keys(backEnds) as BackEnd[]) {
    await begin(backEnd)
    const first = openFlow(100, accounts[0]!)
    await finish(first.prepare())
    for (const rule of rules) await sandbox.call('POST', 'rules', rule)
    const outcome = await finish(first.redeem())
    await sandbox.call('DELETE', 'rules')
    if (outcome?.status !== 'done') {
      // Without an answer the trader must read "unsure", not "failed". The second flow then asks
      // for the same 100 into another account and ends as done, yet the history may hold only the
      // one payout into the first account.
      expect(first.notice.value).toBe('unsure')
      first.leave()
      expect(await finish(openFlow(100, accounts[1]!).redeem())).toMatchObject({ status: 'done' })
    }
    expect((await history()).map(({ accountNumber }) => accountNumber)).toEqual([accounts[0]!.bankAccountNumber])
  }
})

it('an earlier payout of another amount is told as what it is, and he gets what he asks for now', async () => {
  for (const backEnd of Object.keys(backEnds) as BackEnd[]) {
    await begin(backEnd)
    const first = openFlow(100, accounts[0]!)
    await finish(first.prepare())
    await sandbox.call('POST', 'rules', { ...paying, lost: true, times: 1 })
    // Has no count, unlike the rule above, so the history stays out of reach until the rules are
    // deleted.
    await sandbox.call('POST', 'rules', { ...looking, status: 500 })
    await finish(first.redeem())
    first.leave()
    await sandbox.call('DELETE', 'rules')
    const second = openFlow(200, accounts[0]!)
    expect(await finish(second.redeem())).toMatchObject({ status: 'done' })
    // The 200 differ from the open 100, so they can't be the same payout. Both are made, and the
    // 100 are reported as an earlier one.
    expect(second.earlierAmounts.peek()).toEqual([100])
    expect((await history()).map(({ amount }) => Number(amount))).toEqual([200, 100])
  }
})

// An earlier 100 is still open. Asking for 100 again could mean that same payout, so the end is
// unsure; 200 can't be it, so that request counts as failed.
it.each([
  { amount: 100, notice: 'unsure' },
  { amount: 200, notice: 'failed' },
])(
  'whoever asks for $amount while nobody can tell of an earlier 100 reads how it ended',
  async ({ amount, notice }) => {
    await begin('knows keys')
    const first = openFlow(100, accounts[0]!)
    await finish(first.prepare())
    await sandbox.call('POST', 'rules', { ...paying, lost: true })
    await sandbox.call('POST', 'rules', { ...looking, status: 500 })
    await finish(first.redeem())
    first.leave()
    const second = openFlow(amount, accounts[1]!)
    await finish(second.redeem())
    await sandbox.call('DELETE', 'rules')
    expect(second.notice.value).toBe(notice)
    // With the rules gone, another tap settles the matter and the notice has to disappear.
    await finish(second.redeem())
    expect(second.notice.value).toBeUndefined()
  },
)

it('nobody redeems more than he has earned, or what another has', async () => {
  await begin('knows keys')
  // One rupee more than the 300 that the trader has.
  const tooMuch = await finish(openFlow(301, accounts[0]!).redeem())
  expect(tooMuch).toMatchObject({ status: 'refused', message: 'You can not redeem more than you have earned' })
  const { user_id } = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', referrals: 1 })
  // Only the user id changes. The token and the bank account are still those of the first trader,
  // and such a mixture must not be paid.
  AppPreferences.userId = user_id
  expect(await redeemReward({ amount: '100', bankId: accounts[0]!.id }, 'KEY')).toMatchObject({ status: 'failed' })
})

/**
 * Three equal rewards, one after the other, over a connection on which every second request meets with a mishap. The
 * trader taps again, begins anew, takes another account or looks into his history, until he knows of each that it is paid.
 */
async function takeOut(backEnd: BackEnd, seed: number) {
  await begin(backEnd)
  // Every choice of a trial comes from this one source, so a seed that fails can be run again.
  const roll = dice(seed)
  const log: string[] = []
  // Has no step of its own: paid grows with each "done", or is taken from the history further
  // down.
  for (let paid = 0; paid < 3; ) {
    expectEnd(log)
    const flow = openFlow(100, accounts[roll(2)]!)
    if (roll(2)) await finish(flow.prepare())
    for (let taps = 1 + roll(3); taps > 0; taps--) {
      // Prepares twelve rules for each of the two requests, about half of them without a mishap,
      // since spreading 0 adds nothing. After 30 logged attempts no more are set, so that a trial
      // can come to an end.
      for (const request of log.length < 30 ? [paying, looking] : [])
        for (let count = 0; count < 12; count++)
          await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(2) && mishaps[roll(mishaps.length)]) })
      const outcome = await finish(flow.redeem())
      log.push(`${outcome?.status} ${flow.notice.value}`)
      await sandbox.call('DELETE', 'rules')
      if (outcome?.status === 'done') {
        paid += 1
        break
      }
      // Only "failed" claims that no money has moved, so only then is the history checked at once.
      // After other notices the trader just taps again.
      if (flow.notice.value !== 'failed') continue
      // Gives a payout that is still on its way time to arrive, so that a false "failed" would
      // show up in the history.
      vi.advanceTimersByTime(8000)
      expect((await history()).length, `told that it failed: ${log}`).toBe(paid)
    }
    flow.leave()
    // In two of three cases he begins anew without looking. Otherwise he reads the history, and
    // payouts whose answers were lost are counted as well.
    if (roll(3)) continue
    vi.advanceTimersByTime(8000)
    const seen = await history()
    // Reports what he has seen before the next flow asks for the same amount, which is then meant
    // as a further reward.
    tellSeenRedemptions(seen)
    paid = seen.length
  }
  vi.advanceTimersByTime(10_000)
  // Three means that none was lost and none was paid twice, including any that came late.
  expect((await history()).length, log.join()).toBe(3)
}

/**
 * The environment variable TRADES sets the number of trials for each back end, 15 without it. The
 * limit of 3,600,000 ms, an hour, leaves room for long runs.
 */
const trials = Number(process.env.TRADES ?? 15)

it.each(Object.keys(backEnds) as BackEnd[])(
  'no reward is paid out twice, lost or misreported, where the back end %s',
  async (backEnd) => {
    for (let seed = 1; seed <= trials; seed++) await takeOut(backEnd, seed * 7919)
  },
  3_600_000,
)

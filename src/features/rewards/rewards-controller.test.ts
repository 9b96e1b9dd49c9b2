/*
 * Runs RewardsController against a sandbox that answers in place of the network. The tests share
 * that one sandbox, but beforeEach registers a new trader for each and signs him in, so they don't
 * meet each other's data. It also puts the sandbox's fetch back where a test has wrapped it to
 * alter the answers. Single failures and special replies are set up as rules that hold for one
 * request, after which the sandbox answers normally again.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { shownMessage } from '../../core/messages'
import { sendGlobalEvent } from '../../platform/analytics'
import { switchLanguage } from '../../texts/localization'
import { getEarning } from './earning-band'
import { RewardsController } from './rewards-controller'

// Vitest lifts this call above the imports, so the controller gets the mocked module too: no event
// is sent, and the calls can be counted.
vi.mock('../../platform/analytics')

const sandbox = createSandbox()

/**
 * Counts up with each test: the first trader gets 9500000000, the next 9500000001.
 */
let mobile = 9_500_000_000

beforeEach(async () => {
  await switchLanguage('en')
  vi.stubGlobal('fetch', sandbox.fetch)
  const trader = await sandbox.call('POST', 'traders', {
    mobile: `${mobile++}`,
    role: 'ca',
    payments: 150,
    referrals: 2,
  })
  // The requests and the choice of tabs read these preferences, so they must be set before a test
  // makes its controller.
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
})

it('cash-backs without an id come to the last of them', async () => {
  const { cashBacks } = new RewardsController('CashBack')
  const readToTheEnd = async () => {
    await cashBacks.reload()
    while (!cashBacks.isComplete.value) await cashBacks.loadMore()
    return cashBacks.rows.value.length
  }
  const count = await readToTheEnd()
  // Renames the id in the raw answer, so that the rows arrive without one and the controller has
  // to tell them apart by their whole contents.
  vi.stubGlobal('fetch', async (...request: Parameters<typeof sandbox.fetch>) => {
    const answer = await sandbox.fetch(...request)
    return new Response((await answer.text()).replace(/"cashback_id":/g, '"other":'))
  })
  // Were different rows taken for the same one, or the end not reached, the count would differ
  // from that of the first reading with ids.
  expect(await readToTheEnd()).toBe(count)
})

it('cash-backs without an id that read otherwise the next morning stand there once', async () => {
  // Read anew at each request, so changing it later changes every cash-back that the sandbox sends
  // from then on.
  let amount = 1
  vi.stubGlobal('fetch', async (...request: Parameters<typeof sandbox.fetch>) => {
    const answer = await (await sandbox.fetch(...request)).text()
    return new Response(
      answer.replace(/"cashback_id":/g, '"other":').replace(/"cb_amount":\d+/g, `"cb_amount":${amount}`),
    )
  })
  const { cashBacks } = new RewardsController('CashBack')
  await cashBacks.reload()
  await cashBacks.loadMore()
  // Nothing is rendered here, so the test itself says which rows are in view: the first 5 of those
  // loaded.
  cashBacks.getRowsInWindow = () => cashBacks.rows.peek().slice(0, 5)
  const before = cashBacks.rows.value.map(({ linkedPaymentId }) => linkedPaymentId)
  // Without an id the key is the JSON of the row, so the new amount gives each row another key
  // than it had before. Matching by key alone would find none of the old rows again.
  amount = 2
  cashBacks.expire()
  await cashBacks.renew()
  // The payment ids must be the same and in the same order: a row kept beside its newer self would
  // lengthen the list.
  expect(cashBacks.rows.value.map(({ linkedPaymentId }) => linkedPaymentId)).toEqual(before)
  expect(cashBacks.rows.value.every(({ cbAmount }) => cbAmount === 2)).toBe(true)
})

it('cash-backs come page by page; one that fails is told in passing and leaves the others', async () => {
  const { begin, cashBacks } = new RewardsController('CashBack')
  begin()
  await vi.waitFor(() => expect(cashBacks.rows.value).toHaveLength(20))
  // One failure only, so the loop further down can ask for the same page again and get it.
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/v2/account/*/cashback', status: 500, times: 1 })
  await cashBacks.loadMore()
  expect(cashBacks.rows.value).toHaveLength(20)
  // The message appears because this is a page after the first and no renewal; a failure of the
  // first page isn't told this way.
  expect(shownMessage.value?.text).toContain('Something went wrong')
  while (!cashBacks.isComplete.value) await cashBacks.loadMore()
  const { rows } = cashBacks
  // More than 40 rows take at least three pages of 20, and as many different hashes as rows mean
  // that no page was added twice.
  expect(rows.value.length).toBeGreaterThan(40)
  expect(new Set(rows.value.map(({ linkedPaymentHashId }) => linkedPaymentHashId)).size).toBe(rows.value.length)
})

it('who comes back to his cash-backs finds as many as he has read, up to date', async () => {
  const { cashBacks, select } = new RewardsController('Referral')
  select('cashback')
  await vi.waitUntil(() => cashBacks.rows.value.length > 0)
  await cashBacks.loadMore()
  select('referral')
  const [before, counts] = [cashBacks.rows.value, new Set<number>()]
  // A subscription is called at once with the present value, so the set starts with 40. Had the
  // list been emptied or cut back to its first page in between, 0 or 20 would be in the set too.
  cashBacks.rows.subscribe((rows) => void counts.add(rows.length))
  select('cashback')
  // The length doesn't change, so the arrival of the renewed rows shows only in the array being
  // another one.
  await vi.waitUntil(() => cashBacks.rows.value !== before)
  expect([...counts]).toEqual([40])
})

it('whom he has invited is shown where his earnings are not told, which are no zero', async () => {
  const data = { referral_reward: null, total_earnings: null }
  await sandbox.call('POST', 'rules', {
    service: 'APP',
    path: '/refer/details/*',
    times: 1,
    reply: { result: { data } },
  })
  const { rewards } = new RewardsController('Referral')
  await rewards.reload()
  const { rewards: invited, redeemable, totalEarnings } = rewards.value.value!
  // Both invited people are there although the sums are null, and the sums read "--" rather than
  // "₹0".
  expect([invited.length, getEarning('₹', redeemable), getEarning('₹', totalEarnings)]).toEqual([2, '--', '--'])
  // The rule was used up by the first request, so this one gets the trader's real figures.
  await rewards.reload()
  expect(getEarning('₹', rewards.value.value?.redeemable)).toBe('₹200')
})

// A refusal that brings a message counts as an answer he has seen and is reported; one without a
// message is not.
it.each([
  [{ success: 0, message: 'Closed' }, ['app_refer_now', 'app_referral_details_screen']],
  [{ success: 0 }, []],
])('the operator hears that he has looked at his earnings, answered %j', async (result, events) => {
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/refer/details/*', times: 1, reply: { result } })
  // The mock keeps its calls from one test to the next, so they are cleared before the one call
  // that matters.
  vi.mocked(sendGlobalEvent).mockClear()
  await new RewardsController('Referral').rewards.reload()
  expect(vi.mocked(sendGlobalEvent).mock.calls.map(([name]) => name)).toEqual(events)
})

it('what has been paid out can not be redeemed again, also when the new amount does not come', async () => {
  const { begin, rewards, showPaidOut, tab } = new RewardsController('Referral')
  begin()
  await vi.waitFor(() => expect(rewards.value.value?.redeemable).toBe(200))
  // Makes the reload inside showPaidOut fail, which leaves only what that method sets by itself.
  isOnline.value = false
  showPaidOut()
  await vi.waitFor(() => expect(rewards.failure.value?.reason).toBe('offline'))
  // The signal belongs to the module and outlives the test, so it is set back for those that
  // follow.
  isOnline.value = true
  // The total of 200 survives: only the redeemable amount is set to 0, and the failed reload
  // doesn't take the value away.
  expect(rewards.value.value).toMatchObject({ redeemable: 0, totalEarnings: 200 })
  expect(tab.value).toBe('history')
})

// The second case comes by a screen that asks for no tab, the third asks for one that his role
// doesn't have; both stay on the first tab.
it.each([
  ['ca', 'CashBack', 'cashback'],
  ['ca', 'profile', 'referral'],
  ['la', 'CashBack', 'referral'],
] as const)('a trader (%s) who comes by "%s" sees first: %s', (userRole, screen, tab) => {
  // The list of tabs is fixed when the controller is made, so the role has to be set before.
  AppPreferences.userRole = userRole
  const controller = new RewardsController(screen)
  controller.begin()
  expect(controller.tab.value).toBe(tab)
})

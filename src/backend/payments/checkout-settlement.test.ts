/*
 * Runs `settleCheckout` against a sandbox back end and checks two things: the standing it returns,
 * and what `openedCheckouts` still holds afterwards. Each test begins with a new supplier and
 * buyer, an order and some used credit, then opens a checkout and may pay it at the gateway. Rules
 * laid over the sandbox's answers and a moved clock make up the trouble between paying and
 * settling. The order of these steps matters, as a rule or a jump in time must not touch the
 * opening itself unless the test means it to. The sandboxes outlive the single test, so rules are
 * deleted after each one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import { dayLength } from '../../core/day-length'
import { additions } from '../../core/loading/changes'
import type { Outcome } from '../../core/outcome'
import { expireSession } from '../../core/session'
import type { CheckoutEnd } from '../../platform/payment-gateway'
import { readBankDetails } from '../records/bank-details'
import { createOrder, getOrderDetail } from '../rest-client/orders'
import { initiatePayback, validatePaymentOnSuccess } from '../rest-client/payments'
import { type CheckoutStanding, settleCheckout } from './checkout-settlement'
import { openOnlinePayment, readGatewayPayment } from './live-payment'
import { newCheckout, type OpenedCheckout, openedCheckouts } from './opened-checkouts'
import { createCreditCreation, tellSeenPayments } from './payment-creation'

/**
 * The second one leaves out `payment_id`, so `findListed` can't match by id and has to go by type,
 * amount and day.
 */
const backEnds = { full: createSandbox(), 'without ids': createSandbox({ leavesOut: ['payment_id'] }) }
let sandbox = backEnds.full
const ask = async (path: string, body: object, method = 'POST') =>
  (await sandbox.fetch(path, { method, body: JSON.stringify(body) })).json()

/**
 * Throws the whole outcome, so that a step of the preparation that goes wrong stops the test there
 * with its status, and not later with a puzzling standing.
 */
async function answerTo<Value>(asked: Promise<Outcome<Value>>) {
  const outcome = await asked
  if (outcome.status !== 'done') throw new Error(JSON.stringify(outcome))
  return outcome.value
}

/**
 * Never set back, because the sandboxes are shared by all tests: the first supplier gets
 * 9500000000, his buyer 9500000001, and so on.
 */
let mobile = 9_500_000_000
const amount = 500
/**
 * Filled in place by `begin`; read it only after that.
 */
const parties = { partyId: '', orderId: '' }

/** A buyer who owes money for an order, and for credit that he has used. */
async function begin(backEnd: keyof typeof backEnds) {
  sandbox = backEnds[backEnd]
  localStorage.clear()
  vi.stubGlobal('fetch', sandbox.fetch)
  const supplier = await ask('/sandbox/traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await ask('/sandbox/traders', { mobile: `${mobile++}`, role: 'ca', credit: 10_000 })
  // Has to stand before the calls below, which are made as the signed-in buyer.
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  const order = { ca_id: buyer.user_id, la_id: supplier.user_id, commodity: '2', creator_role: 'ca' }
  const deal = { ...order, received_date: '2024-03-05', total_amount: '9000' }
  Object.assign(parties, { partyId: supplier.user_id, ...(await answerTo(createOrder(deal, 'home'))) })
  // Uses 2000 of the 10,000 credit, which leaves enough to pay back in the tests that settle a
  // payback of 500 or 700.
  await answerTo(createCreditCreation('order_detail').run({ ...parties, amount: 2000, bankAccountId: '7' }))
}

beforeEach(async () => {
  // Only `Date` is faked: the sandbox's answers still arrive by themselves, while
  // `advanceTimersByTime` moves the `Date.now()` that is compared with `openedAt`.
  vi.useFakeTimers({ toFake: ['Date'] })
  await begin('full')
  // Vitest runs a returned function after the test. The rules go from the sandbox that `begin` has
  // chosen last.
  return () => {
    vi.useRealTimers()
    return ask('/sandbox/rules', {}, 'DELETE')
  }
})

type Kind = 'payment' | 'payback'

async function openCheckout(kind: Kind, rupees = amount) {
  const account = readBankDetails({ id: '7' })
  // A payback is asked for in paise, made by appending two zeros: 500 becomes "50000". So `rupees`
  // must be a whole number.
  const payment =
    kind === 'payment'
      ? await answerTo(openOnlinePayment({ ...parties, amount: rupees, account, source: 'order_detail' }))
      : readGatewayPayment(await answerTo(initiatePayback({ amount_paise: `${rupees}00`, source: 'payback_credit' })))
  // A missing `orderId` is what marks a payback: `findPayments` then reads the credit payments and
  // not an order.
  const checkout = newCheckout({
    ...payment,
    orderId: kind === 'payment' ? parties.orderId : undefined,
    amount: rupees,
  })
  openedCheckouts.keep(checkout)
  return checkout
}

/**
 * Pays at the gateway only. Reporting it to the back end is left to the caller or to
 * `settleCheckout`.
 */
async function payAt(gatewayOrderId: string): Promise<CheckoutEnd> {
  const { payment_id, signature } = await ask('/services/gateway/checkout/pay', { order_id: gatewayOrderId })
  return { kind: 'paid', paymentId: payment_id, signature }
}

const refusal = { reply: { response_code: 81, ui_message: 'No' } }
const forged: CheckoutEnd = { kind: 'paid', paymentId: 'pay_1', signature: 'made up' }

const cancelled: CheckoutEnd = { kind: 'failed', reason: 'Payment Cancelled' }
const down = { path: '/order/payment/live/failure/*', status: 500 }

/**
 * In minutes, 11,520: beyond the seven days after which `isGivenUp` stops waiting for a back end
 * that gives no answer.
 */
const overAWeek = 8 * 24 * 60
/**
 * With this rule `lookUp` ends at "unclear", and after a week `settle` drops such a checkout and
 * returns "untold". That is why nothing is left of it.
 */
const gone = { path: '*', status: 404 }

const kinds: Kind[] = ['payment', 'payback']
const cases: {
  name: string
  rule?: object
  end?: 'paid' | CheckoutEnd
  minutes?: number
  standing: CheckoutStanding
  /** What stays on the phone; otherwise that is the last word, until he has read it. */
  left?: (CheckoutStanding | undefined)[]
}[] = [
  { name: 'the report arrives', end: 'paid', standing: 'paid' },
  { name: 'the report is lost, but the money arrived', rule: { lost: true }, end: 'paid', standing: 'paid' },
  { name: 'the report is refused, but the money arrived', rule: refusal, end: 'paid', standing: 'paid' },
  { name: 'nobody can take the report', rule: { status: 500 }, end: 'paid', standing: 'taken', left: [undefined] },
  { name: 'the gateway has not signed it', end: forged, standing: 'failed' },
  { name: 'the app was closed a moment ago', standing: 'untold', left: [undefined] },
  { name: 'the app was closed five minutes ago', minutes: 5, standing: 'failed' },
  { name: 'he has cancelled it', end: cancelled, standing: 'failed' },
  { name: 'nobody hears that he has cancelled it', rule: down, end: cancelled, standing: 'failed', left: [undefined] },
  { name: 'for a week nobody has heard of it', rule: down, end: cancelled, minutes: overAWeek, standing: 'failed' },
  {
    name: 'for a week nobody could be asked',
    rule: gone,
    end: 'paid',
    minutes: overAWeek,
    standing: 'untold',
    left: [],
  },
]

// Two kinds with eleven cases each. Where a case names no `left`, the checkout must have been kept
// with its standing as the last word.
it.each(kinds.flatMap((kind) => cases.map((one) => ({ kind, ...one }))))(
  'a $kind stands as it does: $name',
  async ({ kind, rule, end, minutes = 0, standing, left = [standing] }) => {
    const checkout = await openCheckout(kind)
    // Set after the opening, which needs the real answers. `rule` is spread last, so its own
    // `path` replaces the one for successful reports.
    if (rule) await ask('/sandbox/rules', { service: 'APP', path: '/order/payment/live/validate/*', ...rule })
    const ended = end === 'paid' ? await payAt(checkout.gatewayOrderId) : end
    vi.advanceTimersByTime(minutes * 60_000)
    expect(await settleCheckout(ended ? { ...checkout, end: ended } : checkout)).toBe(standing)
    expect(openedCheckouts.all().map(({ lastWord }) => lastWord)).toEqual(left)
  },
)

const failed = 'transaction_failed'
/**
 * A listed state outweighs the gateway's cancellation. A payment needs one of `paidStates` to
 * count as paid, a payback any state but "transaction_failed". Where money is found, the last word
 * is kept even if the report of the failure got status 500.
 */
const listed: { kind: Kind; status?: string; rule?: object; standing: CheckoutStanding }[] = [
  { kind: 'payment', status: 'transaction_successful', standing: 'paid' },
  { kind: 'payment', status: 'transaction_in_progress', rule: down, standing: 'paid' },
  { kind: 'payment', status: failed, standing: 'failed' },
  { kind: 'payment', status: '', standing: 'failed' },
  { kind: 'payback', status: '', standing: 'paid' },
  { kind: 'payback', status: failed, standing: 'failed' },
]

it.each(listed)(
  'a $kind that the gateway calls cancelled, and the back end "$status", is $standing',
  async ({ kind, status, rule, standing }) => {
    const checkout = await openCheckout(kind)
    const row = { payment_id: checkout.paymentId, payout_status: status, payment_type: 'live' }
    const lists = [
      { path: '/order/details/*', reply: { data: { related_payments: [{ ...row, mode: 'bank' }] } } },
      { path: '/v2/order/paginated/*', reply: { data: { results: [{ ...row, mode: 'zorvi' }] } } },
    ]
    // Both lists name the payment, though only the one that belongs to the kind is read.
    for (const one of [...lists, ...(rule ? [rule] : [])]) await ask('/sandbox/rules', { service: 'APP', ...one })
    expect(await settleCheckout(openedCheckouts.end(checkout, cancelled))).toBe(standing)
    expect(openedCheckouts.unread(checkout.orderId)).toMatchObject([{ lastWord: standing }])
  },
)

/**
 * A payment without a state gives no last word: after one minute it is "untold", after five, past
 * `timeToHear`, "unclear". A payback without one counts as paid at once.
 */
const silent: { kind: Kind; names: 'no state' | 'no payments'; minutes: number; standing: CheckoutStanding }[] = [
  { kind: 'payment', names: 'no state', minutes: 5, standing: 'unclear' },
  { kind: 'payment', names: 'no state', minutes: 1, standing: 'untold' },
  { kind: 'payment', names: 'no payments', minutes: 5, standing: 'unclear' },
  { kind: 'payback', names: 'no state', minutes: 1, standing: 'paid' },
]

it.each(silent)(
  'a $kind is $standing after $minutes min where its list names $names',
  async ({ kind, names, minutes, standing }) => {
    const checkout = await openCheckout(kind)
    const row = { payment_id: checkout.paymentId, payment_type: 'live' }
    const rows = names === 'no state' ? [row] : null
    const answers = { '/order/details/*': { related_payments: rows }, '/v2/order/paginated/*': { results: rows } }
    for (const [path, data] of Object.entries(answers))
      await ask('/sandbox/rules', { service: 'APP', path, reply: { data } })
    vi.advanceTimersByTime(minutes * 60_000)
    tellSeenPayments(await answerTo(getOrderDetail(parties.orderId)))
    expect(await settleCheckout(checkout)).toBe(standing)
  },
)

/** He pays in his bank's own app: the back end hears of it, and the gateway's page doesn't. */
async function payAtBank({ paymentId, gatewayOrderId }: OpenedCheckout) {
  // `payAt` tells the gateway, and the validation below tells the back end. The checkout kept on
  // the phone learns of neither.
  const end = await payAt(gatewayOrderId)
  if (end.kind !== 'paid') throw new Error('No money was taken')
  const proof = { razorpay_order_id: gatewayOrderId, razorpay_payment_id: end.paymentId }
  await answerTo(validatePaymentOnSuccess(paymentId, { ...proof, razorpay_signature: end.signature }))
}

/**
 * The checkout under test is for 500. An earlier payment of 500 on the same day may be its own, so
 * nobody can tell; one of 700, or one dated the day before, is ruled out, and nothing else is left
 * that could have paid it.
 */
const nameless: { name: string; end?: CheckoutEnd; paid?: number; days?: number; standing: CheckoutStanding }[] = [
  { name: 'as much has arrived', paid: amount, standing: 'unclear' },
  { name: 'as much has arrived, and the gateway calls it cancelled', end: cancelled, paid: amount, standing: 'untold' },
  { name: 'only another amount has arrived', paid: 700, standing: 'failed' },
  { name: 'as much has arrived on an earlier day', paid: amount, days: 1, standing: 'failed' },
  { name: 'nothing has arrived', standing: 'failed' },
  { name: 'nothing has arrived, and the gateway calls it cancelled', end: cancelled, standing: 'failed' },
]

it.each(kinds.flatMap((kind) => nameless.map((one) => ({ kind, ...one }))))(
  'a $kind is $standing where no payment is listed with its id and $name',
  async ({ kind, end, paid, days = 0, standing }) => {
    // Starts again with new traders in the other sandbox, in place of what `beforeEach` has
    // prepared.
    await begin('without ids')
    if (paid) await payAtBank(await openCheckout(kind, paid))
    // Drops the checkout of the earlier payment, or it would be counted among those in doubt at
    // the end.
    openedCheckouts.all().forEach(openedCheckouts.drop)
    // Has to come before the second opening, so that the payment lies on an earlier day than
    // `openedAt`.
    vi.advanceTimersByTime(days * dayLength)
    const checkout = await openCheckout(kind)
    // Past `timeToHear`, so that `lookUp` has to decide and can't answer "untold".
    vi.advanceTimersByTime(5 * 60_000)
    expect(await settleCheckout(end ? openedCheckouts.end(checkout, end) : checkout)).toBe(standing)
    expect(openedCheckouts.inDoubt(checkout.orderId)).toHaveLength(standing === 'failed' ? 0 : 1)
  },
)

// An error and an order that names no payments both leave `settleFailure` without a list. Only
// then does it go by the last word that was kept.
it.each([{ status: 500 }, { reply: { data: { related_payments: null } } }])(
  'what another window knows to be paid stays so where the gateway calls it cancelled and the order tells nothing: %j',
  async (rule) => {
    const checkout = await openCheckout('payment')
    openedCheckouts.conclude(checkout, 'paid')
    await ask('/sandbox/rules', { service: 'APP', path: '/order/details/*', ...rule })
    expect(await settleCheckout(openedCheckouts.end(checkout, cancelled))).toBe('paid')
  },
)

it('what was told after he had signed out is kept with his own checkouts', async () => {
  const checkout = await openCheckout('payment')
  const { userId } = AppPreferences
  AppPreferences.userId = ''
  // Nobody is signed in at this moment, so the checkout has to be filed under its own trader:
  // `all` is empty now and shows it once his id is back.
  openedCheckouts.keep({ ...checkout, end: forged })
  expect(openedCheckouts.all()).toEqual([])
  AppPreferences.userId = userId
  expect(openedCheckouts.inDoubt(parties.orderId)).toMatchObject([{ end: forged }])
})

it('says nothing of a payment where his session ends while his lists are asked for it', async () => {
  const checkout = await openCheckout('payback')
  const ended = openedCheckouts.end(checkout, await payAt(checkout.gatewayOrderId))
  // `conclude` awaits `endAddition` before it keeps "paid", and this listener ends the session
  // right then. `settle` still finishes, but `settleCheckout` sees that its session is over and
  // returns nothing.
  const stop = additions.listen(() => expireSession())
  expect(await settleCheckout(ended)).toBeUndefined()
  // Otherwise the listener would end the session in any later test that adds a payment.
  stop()
})

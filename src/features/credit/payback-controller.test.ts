import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { stillUnknown } from '../../backend/payments/attempt-end'
import { settleCheckout } from '../../backend/payments/checkout-settlement'
import type { AskForAnother } from '../../backend/payments/equal-checkout'
import { newCheckout, type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { createCreditCreation } from '../../backend/payments/payment-creation'
import { createOrder } from '../../backend/rest-client/orders'
import { validatePaymentOnSuccess } from '../../backend/rest-client/payments'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { holdBack } from '../../core/back-hold'
import { isOnline } from '../../core/connection'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import type { CheckoutEnd, CheckoutOptions } from '../../platform/payment-gateway'
import { switchLanguage } from '../../texts/localization'
import { payAtGateway } from '../../ui/pages/checkout-screen'
import { PaybackController } from './payback-controller'

const backEnds = { full: createSandbox(), withoutIds: createSandbox({ leavesOut: ['payment_id'] }) }
let sandbox = backEnds.full
const ask = async (path: string, body: object = {}) =>
  (await sandbox.fetch(path, { method: 'POST', body: JSON.stringify(body) })).json()

let mobile = 9_400_000_000

/** A buyer who has used 2,000 rupees of his credit. */
async function begin(backEnd: keyof typeof backEnds) {
  sandbox = backEnds[backEnd]
  vi.restoreAllMocks()
  localStorage.clear()
  Object.assign(AppPreferences, { minAmountAllowed: 1, maxAmountAllowed: 10_000_000 })
  vi.stubGlobal('fetch', sandbox.fetch)
  await switchLanguage('en')
  const supplier = await ask('/sandbox/traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await ask('/sandbox/traders', { mobile: `${mobile++}`, role: 'ca', credit: 10_000 })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  const sides = { ca_id: buyer.user_id, la_id: supplier.user_id, creator_role: 'ca' }
  const deal = { ...sides, commodity: '2', received_date: '2024-03-05', total_amount: '9000' }
  const order = await createOrder(deal, 'home')
  if (order.status !== 'done') throw new Error(JSON.stringify(order))
  const wish = { orderId: order.value.orderId, partyId: supplier.user_id, amount: 2000, bankAccountId: '7' }
  await createCreditCreation('order_detail').run(wish)
}

beforeEach(() => begin('full'))
afterEach(() => sandbox.call('DELETE', 'rules'))

async function openPayback() {
  const controller = new PaybackController()
  await controller.limits.reload()
  return controller
}

/** What the trader does at the gateway, each time he gets there. */
function atGateway(visit: (gatewayOrderId: string) => Promise<CheckoutEnd>) {
  return vi.spyOn(pageStack, 'open').mockImplementation(({ props }) => {
    const { gatewayOrderId } = (props as unknown as { options: CheckoutOptions }).options
    return { closed: visit(gatewayOrderId) } as unknown as AnyPage
  })
}

/** He leaves it in the middle; the gateway knows its checkouts by these ids. */
function leaveAtGateway() {
  const opened: string[] = []
  const visits = atGateway(async (id) => {
    opened.push(id)
    return { kind: 'untold' }
  })
  return { visits, opened }
}

const ownProfile = '/account/self/profile/details'
const askForAnother = vi.fn<AskForAnother>()
const page = { wait: <Result>(work: Promise<Result>) => work, askForAnother, payAtGateway }

test.each([
  { limits: {}, typed: undefined, amount: 2000, canPay: true },
  { limits: { maxAmountAllowed: 1500 }, typed: undefined, amount: 1500, canPay: true },
  { limits: { minAmountAllowed: 3000 }, typed: undefined, amount: 2000, canPay: false },
  { limits: {}, typed: '2,001', amount: 2001, canPay: false },
])('with $limits and $typed typed, $amount can be paid back: $canPay', async ({ limits, typed, amount, canPay }) => {
  Object.assign(AppPreferences, limits)
  const controller = await openPayback()
  if (typed) controller.amountText.value = typed
  expect([controller.amount.value, controller.canPay.value]).toEqual([amount, canPay])
})

test.each([
  { typed: undefined, amount: 9000 },
  { typed: '700', amount: 700 },
])('overnight he uses more credit: with $typed typed, $amount are paid back', async ({ typed, amount }) => {
  const controller = await openPayback()
  if (typed) controller.amountText.value = typed
  await sandbox.call('PATCH', `traders/${mobile - 1}`, {
    profile: { zorvi_credit_used: 9000, zorvi_credit_left: 1000 },
  })
  await controller.limits.renew?.()
  expect([controller.limits.value.value?.due, controller.amount.value]).toEqual([9000, amount])
})

test('who taps before the new figure has come reads it, and pays with his next tap', async () => {
  const { visits } = leaveAtGateway()
  const controller = await openPayback()
  await sandbox.call('PATCH', `traders/${mobile - 1}`, {
    profile: { zorvi_credit_used: 900, zorvi_credit_left: 9100 },
  })
  void controller.limits.renew?.()
  await controller.pay(page)
  expect([controller.amount.value, visits.mock.calls.length]).toEqual([900, 0])
  await controller.pay(page)
  expect(visits).toHaveBeenCalledTimes(1)
})

test.each([
  ['paid', 'paid'],
  ['not paid', 'failed'],
])(
  'whoever asks about a checkout that was %s is told that at once, though the page finds it out, too',
  async (how, kind) => {
    const { visits, opened } = leaveAtGateway()
    const controller = await openPayback()
    await controller.pay(page)
    vi.useFakeTimers()
    if (how === 'paid') await ask('/services/gateway/checkout/wallet', { order_id: opened[0] })
    vi.advanceTimersByTime(300_000)
    await sandbox.call('POST', 'rules', { service: 'APP', path: ownProfile, hold: true })
    void controller.limits.renew?.()
    const [, told] = await Promise.all([controller.settleEarlier(), controller.pay(page)])
    vi.useRealTimers()
    expect(told).toMatchObject({ kind })
    expect(visits).toHaveBeenCalledTimes(1)
  },
)

test.each([
  { rule: { reply: { data: { zorvi_credit_left: 9100 } } }, message: 'Total Payable Amount: ₹900', failure: undefined },
  { rule: { status: 500 }, message: '', failure: 'failed' },
  { rule: { hold: true }, message: '', failure: 'failed' },
])(
  'while it is asked what is due, two taps pay nothing and read "$message" or $failure; the next one pays',
  async (row) => {
    const { visits } = leaveAtGateway()
    const controller = await openPayback()
    await sandbox.call('POST', 'rules', { service: 'APP', path: ownProfile, ...row.rule })
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    void controller.limits.renew?.()
    const tap = () => controller.pay({ ...page, wait: holdBack })
    const [told, toldAgain] = await finish(Promise.all([tap(), tap()]))
    vi.useRealTimers()
    expect([told, toldAgain]).toEqual([{ kind: 'unknown', message: row.message }, stillUnknown])
    expect(controller.limits.failure.value?.reason).toBe(row.failure)
    expect(visits).not.toHaveBeenCalled()
    await tap()
    expect(visits).toHaveBeenCalledOnce()
  },
)

test('without a connection he reads so at once, whether he pays or asks about a checkout', async () => {
  const { visits } = leaveAtGateway()
  const controller = await openPayback()
  await sandbox.call('POST', 'rules', { service: 'APP', path: ownProfile, hold: true })
  void controller.limits.renew?.()
  isOnline.value = false
  const told = [await controller.pay(page)]
  openedCheckouts.keep(newCheckout({ paymentId: 'p', gatewayOrderId: 'g', amount: 500 }))
  told.push(await controller.pay(page))
  isOnline.value = true
  expect(told).toEqual(Array(2).fill({ kind: 'unknown', message: 'Please check your internet connection' }))
  expect(visits).not.toHaveBeenCalled()
})

test('what has failed is tried again as it was, also where it comes late how much is due', async () => {
  atGateway(async () => ({ kind: 'untold' }))
  const before = await openPayback()
  before.amountText.value = '500'
  await before.pay(page)
  vi.useFakeTimers({ toFake: ['Date'] }).advanceTimersByTime(300_000)
  const controller = new PaybackController()
  expect(await controller.pay(page)).toMatchObject({ kind: 'failed' })
  vi.useRealTimers()
  await controller.limits.reload()
  expect(controller.amount.value).toBe(500)
})

test('he pays back what he was asked about, though more is due before he has answered', async () => {
  atGateway(async () => ({ kind: 'untold' }))
  const controller = await openPayback()
  const earlier = newCheckout({ paymentId: 'p', gatewayOrderId: 'g', amount: 2000 })
  openedCheckouts.keep(earlier)
  openedCheckouts.conclude(earlier, 'paid')
  const profile = { zorvi_credit_used: 9000, zorvi_credit_left: 1000 }
  await sandbox.call('PATCH', `traders/${mobile - 1}`, { profile })
  askForAnother.mockImplementationOnce(async () => {
    void controller.limits.renew?.()
    await after(200)
    return true
  })
  await controller.pay(page)
  expect(openedCheckouts.inDoubt().map(({ amount }) => amount)).toEqual([2000])
})

test('nothing is wrong with the amount that he has just paid back, though the back end knows of it first', async () => {
  const controller = await openPayback()
  const due: (number | undefined)[] = []
  controller.limits.value.subscribe((limits) => due.push(limits?.due))
  let renewal: Promise<void> | undefined
  atGateway(async (orderId) => {
    const { payment_id: paymentId, signature } = await ask('/services/gateway/checkout/pay', { order_id: orderId })
    const proof = { razorpay_order_id: orderId, razorpay_payment_id: paymentId, razorpay_signature: signature }
    await validatePaymentOnSuccess(openedCheckouts.all()[0]!.paymentId, proof)
    renewal = controller.limits.renew?.()
    await after(200)
    return { kind: 'paid', paymentId, signature }
  })
  expect(await controller.pay(page)).toMatchObject({ kind: 'paid' })
  await renewal
  expect(due).toEqual([2000])
})

test('where the back end tells neither what is used nor what is left, nothing is paid back', async () => {
  const profile = { zorvi_credit_used: null, zorvi_credit_left: null }
  await sandbox.call('PATCH', `traders/${mobile - 1}`, { profile })
  const { limits, canPay } = await openPayback()
  expect([limits.state.value, canPay.value]).toEqual(['failed', false])
})

test.each([
  { reason: 'Payment Cancelled', kind: 'cancelled' },
  { reason: '{"error":{"description":"Declined"}}', kind: 'failed' },
  { reason: '', kind: 'failed' },
])('a checkout that ends with "$reason" counts as $kind, and the next tap opens another', async ({ reason, kind }) => {
  const visits = atGateway(async () => ({ kind: 'failed', reason }))
  const controller = await openPayback()
  expect(await controller.pay(page)).toEqual({ kind, message: '' })
  await controller.pay(page)
  expect(visits).toHaveBeenCalledTimes(2)
})

test('what his bank has paid back already is not called cancelled, and he is told once', async () => {
  atGateway(async (orderId) => {
    const { payment_id, signature } = await ask('/services/gateway/checkout/pay', { order_id: orderId })
    const proof = { razorpay_order_id: orderId, razorpay_payment_id: payment_id, razorpay_signature: signature }
    await validatePaymentOnSuccess(openedCheckouts.all()[0]!.paymentId, proof)
    return { kind: 'failed', reason: 'Payment Cancelled' }
  })
  const controller = await openPayback()
  expect(await controller.pay(page)).toEqual({ kind: 'paid', message: '₹2,000: Payment added successfully' })
  expect(openedCheckouts.all()).toEqual([])
})

test('while a wallet may have paid there is no second checkout, whatever is typed', async () => {
  const { visits, opened } = leaveAtGateway()
  const controller = await openPayback()
  controller.amountText.value = '500'
  expect(await controller.pay(page)).toMatchObject({ kind: 'unknown' })
  controller.amountText.value = '700'
  expect(await controller.pay(page)).toEqual({
    kind: 'unknown',
    message: expect.stringMatching(/^₹500: It is not known yet/),
  })
  vi.useFakeTimers()
  await ask('/services/gateway/checkout/wallet', { order_id: opened[0] })
  vi.advanceTimersByTime(5000)
  vi.useRealTimers()
  expect(await controller.pay(page)).toEqual({ kind: 'paid', message: '₹500: Payment added successfully' })
  expect(visits).toHaveBeenCalledTimes(1)
})

test('his own tap warns him of nothing that it has opened, and keeps what he was warned of before', async () => {
  const controller = await openPayback()
  const inSight = () => controller.checkoutInSight.value?.amount
  const seen: (number | undefined)[] = []
  atGateway(async () => {
    seen.push(controller.checkoutInDoubt.value?.amount, inSight())
    return { kind: 'untold' }
  })
  await controller.pay(page)
  seen.push(inSight())
  const isAnswered = controller.pay(page)
  seen.push(inSight())
  await isAnswered
  expect(seen).toEqual([2000, undefined, 2000, 2000])
})

test('who taps while the app is asking by itself gets the answer, and is told once', async () => {
  const visits = atGateway(async () => ({ kind: 'untold' }))
  const controller = await openPayback()
  await controller.pay(page)
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.advanceTimersByTime(300_000)
  const ends = await Promise.all([controller.settleEarlier(), controller.settleEarlier(), controller.pay(page)])
  vi.useRealTimers()
  expect(ends.map(({ kind }) => kind)).toEqual(['unknown', 'unknown', 'failed'])
  expect(visits).toHaveBeenCalledTimes(1)
})

test('what has failed unasked stays unread; what he tries again after asking is what has failed', async () => {
  atGateway(async () => ({ kind: 'untold' }))
  const isOver = () => vi.useFakeTimers({ toFake: ['Date'] }).advanceTimersByTime(300_000)
  const pay500 = async () => {
    const controller = await openPayback()
    controller.amountText.value = '500'
    await controller.pay(page)
    controller.amountText.value = '2,000'
    isOver()
    return controller
  }
  const unasked = await pay500()
  await unasked.settleEarlier()
  expect([unasked.amount.value, openedCheckouts.unread()]).toMatchObject([2000, [{ amount: 500, lastWord: 'failed' }]])
  const asked = await pay500()
  expect(await asked.pay(page)).toEqual({ kind: 'failed', message: '' })
  expect([asked.amount.value, openedCheckouts.unread()]).toMatchObject([500, [{ amount: 500, lastWord: 'failed' }]])
  vi.useRealTimers()
})

test.each([
  { wantsAnother: undefined, typed: '500', visited: 1, left: 1 },
  { wantsAnother: false, typed: '500', visited: 1, left: 0 },
  { wantsAnother: true, typed: '500', visited: 2, left: 1 },
  { wantsAnother: true, typed: '1,400', visited: 2, left: 1, amount: 1400 },
  { wantsAnother: false, typed: '1,400', visited: 1, left: 0, amount: 1400 },
  { wantsAnother: false, typed: '2,001', visited: 1, left: 0, amount: 2001 },
  { wantsAnother: true, typed: undefined, visited: 2, left: 1 },
  { wantsAnother: false, typed: undefined, visited: 1, left: 0, amount: 1500 },
])(
  'where as much was paid, and only he can know by what, he is asked: $wantsAnother, with $typed typed',
  async ({ wantsAnother, typed, visited, left, amount = 500 }) => {
    await begin('withoutIds')
    const { visits, opened } = leaveAtGateway()
    const before = await openPayback()
    before.amountText.value = '500'
    await before.pay(page)
    const [{ paymentId }] = openedCheckouts.all() as [OpenedCheckout]
    const paid = await ask('/services/gateway/checkout/pay', { order_id: opened[0] })
    const proof = { razorpay_order_id: opened[0], razorpay_payment_id: paid.payment_id }
    await validatePaymentOnSuccess(paymentId, { ...proof, razorpay_signature: paid.signature })

    vi.useFakeTimers({ toFake: ['Date'] }).advanceTimersByTime(300_000)
    askForAnother.mockResolvedValueOnce(wantsAnother)
    const controller = await openPayback()
    if (typed) controller.amountText.value = typed
    expect(await controller.pay(page)).toMatchObject({ kind: 'unknown' })
    vi.useRealTimers()
    expect(controller.amount.value).toBe(amount)
    expect(visits).toHaveBeenCalledTimes(visited)
    expect(openedCheckouts.inDoubt()).toHaveLength(left)
  },
)

test('what a start has found out is asked about before as much is paid again', async () => {
  const { visits, opened } = leaveAtGateway()
  const controller = await openPayback()
  controller.amountText.value = '500'
  await controller.pay(page)
  const { payment_id: paymentId, signature } = await ask('/services/gateway/checkout/pay', { order_id: opened[0] })
  await settleCheckout({ ...openedCheckouts.all()[0]!, end: { kind: 'paid', paymentId, signature } })

  askForAnother.mockResolvedValueOnce(undefined)
  expect(await controller.pay(page)).toMatchObject({ kind: 'unknown' })
  askForAnother.mockResolvedValueOnce(false)
  expect(await controller.pay(page)).toEqual({ kind: 'paid', message: '₹500: Payment added successfully' })
  expect(visits).toHaveBeenCalledTimes(1)
})

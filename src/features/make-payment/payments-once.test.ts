import { beforeEach, expect, it, vi } from 'vitest'
import { dice, expectEnd, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { type Order, restoreOrder } from '../../backend/orders/order'
import type { AttemptEnd } from '../../backend/payments/attempt-end'
import { type AskForAnother, askAboutEqual } from '../../backend/payments/equal-checkout'
import { openedCheckouts } from '../../backend/payments/opened-checkouts'
import { tellSeenPayments } from '../../backend/payments/payment-creation'
import { getPaymentDetails, getPaymentList, getUnpaidOrders } from '../../backend/payments/payment-graph-repo'
import { readBeforePayment } from '../../backend/payments/payment-start'
import { readBankDetails } from '../../backend/records/bank-details'
import { createOrder, getOrderDetail } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import type { Outcome } from '../../core/outcome'
import { storedUpload } from '../../core/upload-list'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import type { KeptPayment } from '../../navigation/payment-intents'
import type { CheckoutEnd, CheckoutOptions } from '../../platform/payment-gateway'
import { getString, switchLanguage } from '../../texts/localization'
import { payAtGateway } from '../../ui/pages/checkout-screen'
import { settleLeft } from './checkouts-left'
import { LiveController, type PaymentPage } from './live-controller'
import { NewPayment } from './new-payment'
import { RecordController } from './record-controller'

/** What the lists of the one that knows keys don't name. */
const leavesOut: string[] = []
const keyed = createSandbox({ leavesOut })
const backEnds = {
  'knows keys': keyed,
  'knows no keys': createSandbox({ ignoresKeys: true }),
  // The same one: the app remembers the ids of which he was told, and none may mean two payments.
  'lists payments without ids': keyed,
}
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

const ask = async (method: string, path: string, body?: object) =>
  (await sandbox.fetch(path, { method, body: body && JSON.stringify(body) })).json()
async function answerTo<Value>(asked: Promise<Outcome<Value>>) {
  const outcome = await finish(asked)
  if (outcome.status !== 'done') throw new Error(JSON.stringify(outcome))
  return outcome.value
}

let mobile = 9_600_000_000
let orderId = ''
/** No two back ends may give the same: the app remembers what it was told of each order. */
const orderIds = new Set<string>()

beforeEach(() => {
  const request = async () => {}
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request } as never)
})

/** A large order of a buyer with a credit line. */
async function begin(backEnd: BackEnd): Promise<void> {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  leavesOut.splice(0, 1, ...(backEnd === 'lists payments without ids' ? ['payment_id'] : []))
  vi.stubGlobal('fetch', sandbox.fetch)
  const supplier = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', credit: 1_000_000 })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  const order = {
    ca_id: buyer.user_id,
    la_id: supplier.user_id,
    commodity: '2',
    creator_role: 'ca',
    received_date: '2024-03-05',
    total_amount: '900000',
  }
  orderId = (await answerTo(createOrder(order, 'home'))).orderId
  if (orderIds.has(orderId)) return begin(backEnd)
  orderIds.add(orderId)
  if (backEnd === 'knows no keys') localStorage.removeItem('keyedServices')
  else rememberKeyed('APP')
}

/** The payments that the trader has read in a list. */
let counted = new Set<string>()

/** So many payments were made, as far as he knows. */
let known = 0

/** Where the app can't tell: whether he has found one more in his list. */
let hasFound: boolean | undefined

/** He has paid, as far as he can tell, and has read nowhere that it has arrived, or hasn't. */
let isWaiting = false

function count(paymentIds: readonly string[]) {
  counted = new Set(paymentIds)
  isWaiting = false
}

/** He looks at the order with its payments. */
async function look() {
  const order = await answerTo(getOrderDetail(orderId))
  tellSeenPayments(order)
  count(await listPayments())
  return order
}

/** All that he has paid, as a list shows it that doesn't say for which order. */
const listPayments = async () => (await answerTo(getPaymentList(1, 0))).rows.map(({ paymentId }) => paymentId)

/**
 * He believes what he reads: it is the payment for which he is waiting. Where he waits for none, he knows of it. Where
 * nobody can tell, he looks for it himself.
 */
const askForAnother: AskForAnother = async (_, news) => {
  if (news !== 'paymentUnclear') return !isWaiting
  hasFound = (await listPayments()).length > known
  return !hasFound
}

/** He starts the app anew, and is told what became of his checkouts, unless he closes it just then. True for news. */
async function startAnew(reads: boolean) {
  const left = openedCheckouts.all()
  let isTold = false
  vi.spyOn(pageStack, 'open').mockImplementation(() => {
    isTold = reads
    return { closed: Promise.resolve(reads || undefined), close() {} } as never
  })
  await finish(settleLeft())
  const isNews = (id: string) => left.some(({ paymentId }) => paymentId === id) && !counted.has(id)
  return isTold && (await listPayments()).some(isNews)
}

type Dice = ReturnType<typeof dice>

const orderPath = '/order/details/*'
const requests = [
  { service: 'APP', path: '/order/payment/*' },
  { service: 'APP', path: orderPath },
  { service: 'GRAPHQL', operation: 'retrievePayment' },
]

const ends = ['pay', 'pay', 'pay', 'wallet', 'no wallet', 'fail', 'cancel', 'leave', 'pay and leave'] as const

/** What the trader does on the gateway's page. Nothing comes back when he closes the app there. */
async function visitGateway(roll: Dice, { gatewayOrderId }: CheckoutOptions, taken: Set<string>) {
  const way = ends[roll(ends.length)]!
  const ofGateway = (path: string) => ask('POST', `/services/gateway/checkout/${path}`, { order_id: gatewayOrderId })
  if (way === 'pay' || way === 'wallet' || way === 'pay and leave') isWaiting = true
  const end = async (): Promise<CheckoutEnd | undefined> => {
    if (way === 'wallet') await ofGateway('wallet')
    if (way === 'wallet' || way === 'no wallet') return { kind: 'untold' }
    if (way === 'fail') return { kind: 'failed', reason: '{"error":{"description":"Declined"}}' }
    if (way === 'cancel') return { kind: 'failed', reason: 'Payment Cancelled' }
    if (way === 'leave') return undefined
    const { payment_id: paymentId, signature } = await ofGateway('pay')
    taken.add(gatewayOrderId)
    return way === 'pay' ? { kind: 'paid', paymentId, signature } : undefined
  }
  return end()
}

const amount = 1000
let photos = 0

/** Each form has photos of its own, and the store gives each its own address. */
const receiptOf = (photo: number) => [`http://store/${photo}.jpg`, `http://store/${photo}.pdf`]

type Told = AttemptEnd['kind']

const wait = <Result>(work: Promise<Result>) => work

/** The phone has thrown its page away meanwhile. */
function openAgain(before: RecordController) {
  const kept: KeptPayment = JSON.parse(JSON.stringify(before.kept.content))
  before.leave()
  return new RecordController(new NewPayment({ source: kept.source, order: restoreOrder(kept.order), kept }), kept)
}

/** One flow, from the order to the last step. Each tap there gives what he is told. */
async function openFlow(kind: 'record' | 'live', seen: Order, roll: Dice) {
  const order = await answerTo(readBeforePayment(seen))
  const payment = new NewPayment({ source: 'order_detail', order })
  payment.amountText.value = String(amount)
  if (kind === 'record') {
    const controller = roll(3) ? new RecordController(payment) : openAgain(new RecordController(payment))
    controller.date.value = '2024-03-06'
    controller.receipts.value = receiptOf(++photos).map(storedUpload)
    const stop = roll(2) ? controller.watchEqual() : () => {}
    const tap = async (): Promise<Told> => {
      const equal = await askAboutEqual(payment.amount.peek(), askForAnother, orderId)
      if (equal) return equal.kind
      if ((await finish(controller.askAboutEarlier({ wait, askForAnother }))) === undefined) return 'unknown'
      const outcome = await finish(controller.record())
      const notice = controller.notice.peek()
      if (notice === 'created' && roll(2)) {
        await sandbox.call('DELETE', 'rules')
        await finish(controller.record())
      }
      if (notice === 'unsure') isWaiting = true
      if (outcome?.status === 'done' || notice === 'created') return 'paid'
      return notice === 'failed' ? 'failed' : 'unknown'
    }
    return { tap, leave: () => [stop(), controller.leave()] }
  }
  const controller = new LiveController(payment)
  controller.account.value = { ...readBankDetails({}), id: '7' }
  await finish(controller.checkCredit())
  const wantsCredit = roll(2) && controller.credit.peek()?.isAllowed
  controller.way.value = wantsCredit ? 'credit' : 'online'
  const taken = new Set<string>()
  vi.spyOn(pageStack, 'open').mockImplementation(
    ({ props }) =>
      ({
        closed: visitGateway(roll, (props as unknown as { options: CheckoutOptions }).options, taken),
      }) as unknown as AnyPage,
  )
  const page: PaymentPage = { wait, unlock: async () => true, askForAnother, payAtGateway }
  const tap = async (): Promise<Told> => {
    taken.clear()
    hasFound = undefined
    const doubt = controller.checkoutInDoubt.peek()
    const { kind: told } = await finish(controller.pay(page))
    const open = controller.checkoutInDoubt.peek()
    const isBeingConfirmed = open?.end?.kind === 'paid' && !counted.has(open.paymentId)
    if (isBeingConfirmed || controller.isCreditInDoubt.peek()) isWaiting = true
    if (taken.size > 0) expect(controller.failure.peek()).not.toBe(getString('paymentFail'))
    if (hasFound !== undefined) return hasFound ? 'paid' : told
    // He has asked how that one stands, and known of it already.
    return told === 'paid' && doubt && counted.has(doubt.paymentId) ? 'unknown' : told
  }
  return { tap, leave: controller.leave }
}

/**
 * Three or four equal payments for one order, over a connection on which every second request meets with a mishap. The
 * trader taps again, begins anew, pays another way, closes the app or looks at his order, until he knows that all are
 * made.
 */
async function trade(backEnd: BackEnd, seed: number) {
  await begin(backEnd)
  const roll = dice(seed)
  const log: string[] = []
  /** Without ids, only the order itself tells which payments were there before. */
  const hasIds = leavesOut.length === 0
  /** He knows more than the app. It can ask him only where it reads the order itself. */
  let hasGlanced = false
  const spoil = async () => {
    await sandbox.call('DELETE', 'rules')
    const isOrderRead = hasGlanced || !hasIds
    for (const request of log.length < 40 ? requests.filter(({ path }) => !isOrderRead || path !== orderPath) : []) {
      if (!roll(3)) await sandbox.call('POST', 'rules', { ...request, status: 504 })
      for (let count = 0; count < 24; count++)
        await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(2) && mishaps[roll(mishaps.length)]) })
    }
  }
  const countPayments = async () => (await answerTo(getOrderDetail(orderId))).relatedPayments.length
  const wanted = 3 + roll(2)
  const [listed] = (await answerTo(getUnpaidOrders(1, 0))).rows
  const order = await look()
  for (known = 0; known < wanted; ) {
    const kind = roll(3) ? 'live' : 'record'
    for (let isSettled = false; !isSettled; ) {
      expectEnd(log)
      if (roll(3) === 0) await spoil()
      const flow = await openFlow(kind, roll(2) ? order : listed!, roll)
      for (let taps = 1 + roll(3); taps > 0 && !isSettled; taps--) {
        await spoil()
        const told = await flow.tap()
        log.push(`${kind} ${told}`)
        await sandbox.call('DELETE', 'rules')
        vi.advanceTimersByTime([0, 8000, 300_000][roll(3)]!)
        isSettled = told !== 'unknown'
        if (told === 'paid') known += 1
        if (told === 'failed' || told === 'cancelled') vi.advanceTimersByTime(15_000)
        if (!isSettled) continue
        isWaiting = false
        expect(await countPayments(), `${seed}: ${log}`).toBe(known)
      }
      flow.leave()
      if (!isSettled && roll(2) && (await startAnew(roll(2) === 0))) {
        log.push('told at a start')
        isSettled = true
        isWaiting = false
        known += 1
        expect(await countPayments(), `${seed}: ${log}`).toBe(known)
      }
      if (isSettled || roll(3)) continue
      vi.advanceTimersByTime(15_000)
      hasGlanced = roll(2) === 0
      if (hasGlanced) count(await listPayments())
      else await look()
      isSettled = counted.size > known
      known = counted.size
    }
  }
  vi.advanceTimersByTime(400_000)
  const { relatedPayments } = await look()
  expect(relatedPayments.length, `${seed}: ${log}`).toBe(wanted)
  for (const paymentId of await listPayments()) {
    const { payment } = await answerTo(getPaymentDetails(paymentId))
    const attached = new Set(payment.images.map((url) => Number.parseInt(url.slice('http://store/'.length), 10)))
    expect(payment.images).toEqual([...attached].flatMap(receiptOf))
    if (attached.size > 0) expect(payment.paymentType).toBe('record')
  }
}

/** A thousand have been tried: `TRADES=1000 npx vitest run payments-once`. */
const trades = Number(process.env.TRADES ?? 15)

it.each(Object.keys(backEnds) as BackEnd[])(
  'no payment is made twice, lost or misreported, where the back end %s',
  async (backEnd) => {
    await switchLanguage('en')
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    for (let seed = 1; seed <= trades; seed++) await trade(backEnd, seed * 7919)
    vi.useRealTimers()
  },
  3_600_000,
)

async function beginToPay(backEnd: BackEnd = 'knows keys') {
  await switchLanguage('en')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  await begin(backEnd)
  const order = await look()
  return async (way: 'credit' | 'online', { amountToPay = amount, creation = {} } = {}) => {
    const controller = new LiveController(new NewPayment({ source: 'order_detail', order, amountToPay }))
    controller.account.value = { ...readBankDetails({}), id: '7' }
    await finish(controller.checkCredit())
    controller.way.value = way
    await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/pay/later/create', ...creation })
    const page: PaymentPage = { wait, unlock: async () => true, askForAnother, payAtGateway }
    const end = await finish(controller.pay(page))
    await sandbox.call('DELETE', 'rules')
    controller.leave()
    return end
  }
}

it('an earlier payment of another amount is told as what it is, and he stays where he can pay this one', async () => {
  const pay = await beginToPay()
  expect(await pay('credit', { amountToPay: 5000, creation: { lost: true } })).toMatchObject({ kind: 'unknown' })
  vi.spyOn(pageStack, 'open').mockReturnValue({ closed: Promise.resolve({ kind: 'failed', reason: '' }) } as never)
  expect(await pay('online')).toEqual({ kind: 'unknown', message: '₹5,000: Payment added successfully' })
  expect(openedCheckouts.all()).toEqual([])
  expect(await pay('online')).toMatchObject({ kind: 'failed' })
  vi.useRealTimers()
})

it('whoever has found a payment in his list of which nobody can tell pays the rest at once', async () => {
  const pay = await beginToPay('lists payments without ids')
  known = 0
  vi.spyOn(pageStack, 'open').mockImplementation(({ props }) => {
    const { options } = props as unknown as { options: CheckoutOptions }
    const visit = ask('POST', '/services/gateway/checkout/wallet', { order_id: options.gatewayOrderId })
    return { closed: visit.then(() => ({ kind: 'untold' })) } as unknown as AnyPage
  })
  await pay('online')
  vi.advanceTimersByTime(300_000)
  await pay('online', { amountToPay: 5000 })
  expect(openedCheckouts.all().map((checkout) => checkout.amount)).toEqual([5000])
  vi.useRealTimers()
})

it('an equal payment of last week is not taken for the one of which nobody knows', async () => {
  const pay = await beginToPay()
  expect(await pay('credit')).toMatchObject({ kind: 'paid' })
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', status: 500 })
  await pay('credit', { creation: { status: 504 } })
  vi.advanceTimersByTime(15_000)
  vi.spyOn(pageStack, 'open').mockReturnValue({ closed: Promise.resolve({ kind: 'failed', reason: '' }) } as never)
  expect(await pay('online')).toMatchObject({ kind: 'failed' })
  vi.useRealTimers()
})

it('while nobody can tell how the order stands, he pays by credit from what he has read of it, once', async () => {
  const pay = await beginToPay()
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', status: 500 })
  expect(await pay('credit')).toMatchObject({ kind: 'paid' })
  expect((await look()).relatedPayments).toHaveLength(1)
  vi.useRealTimers()
})

it('credit to one account is not taken for credit to another, and the next to the same account is paid', async () => {
  await switchLanguage('en')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  await begin('knows keys')
  const order = await look()
  const page: PaymentPage = { wait, unlock: async () => true, askForAnother, payAtGateway }
  const pay = async (id: string, mishap?: object) => {
    const controller = new LiveController(new NewPayment({ source: 'order_detail', order, amountToPay: amount }))
    controller.account.value = { ...readBankDetails({}), id }
    await finish(controller.checkCredit())
    controller.way.value = 'credit'
    if (mishap)
      await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/pay/later/create', ...mishap })
    const { kind } = await finish(controller.pay(page))
    await sandbox.call('DELETE', 'rules')
    controller.leave()
    vi.advanceTimersByTime(15_000)
    return kind
  }
  expect([await pay('7', { status: 504 }), await pay('8', { lost: true })]).toEqual(['unknown', 'unknown'])
  expect((await look()).relatedPayments).toHaveLength(1)
  expect(await pay('8')).toBe('paid')
  expect((await look()).relatedPayments).toHaveLength(2)
  vi.useRealTimers()
})

import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { type Order, restoreOrder } from '../../backend/orders/order'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { createOrder, getOrderDetail } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { backHolds } from '../../core/back-hold'
import { getToday } from '../../core/dates'
import { dayLength } from '../../core/day-length'
import { shownMessage } from '../../core/messages'
import { rememberKeyed } from '../../core/once/keyed-services'
import { openDeepLink } from '../../navigation/linked-screens'
import { orderDetailsIntent } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { partyDetailsIntent } from '../../navigation/party-intents'
import { isAtPayment, makePaymentIntent, type PaymentSource } from '../../navigation/payment-intents'
import { getString, switchLanguage } from '../../texts/localization'

vi.mock('../../platform/haptics')
vi.mock('../../backend/payments/checkout-settlement', () => ({
  concludeListed() {},
  settleCheckout: async (checkout: Parameters<typeof openedCheckouts.conclude>[0]) => {
    openedCheckouts.conclude(checkout, 'paid')
    return 'paid'
  },
}))

/** What one that knows keys refuses by way of its gateway is tried again for a while. */
const sandbox = createSandbox({ ignoresKeys: true })
vi.stubGlobal('fetch', sandbox.fetch)
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)
const host = document.createElement('div')
const find = (id: string) => [...host.querySelectorAll<HTMLButtonElement>(`[data-testid="${id}"]`)].at(-1)

/** The first time, the code of a screen takes a while. */
const until = (look: () => unknown) => vi.waitUntil(look, { timeout: 25_000 })

const tap = async (id: string) => {
  await until(() => find(id)?.disabled === false)
  find(id)?.click()
}

let order: Order
let supplier: { token: string; user_id: string }

async function getOrder(orderId = order.orderId) {
  const details = await getOrderDetail(orderId)
  if (details.status !== 'done') throw new Error(details.status)
  return details.value
}

beforeEach(async () => {
  await sandbox.call('DELETE', 'rules')
  localStorage.clear()
  shownMessage.value = undefined
  await switchLanguage('en')
  const la = await sandbox.call('POST', 'traders', { mobile: '9876543211', role: 'la' })
  const ca = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: ca.token, userId: ca.user_id, userRole: 'ca', analyticsDisabled: true })
  supplier = la
  const wish = { ca_id: ca.user_id, la_id: la.user_id, commodity: '2', creator_role: 'ca' }
  const created = await createOrder({ ...wish, received_date: '2024-03-05', total_amount: '90000' }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  order = await getOrder(created.value.orderId)
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
  void makePaymentIntent({ source: 'order_list', order })
  await until(() => find('btnRecordPayment'))
  const checkout = { paymentId: 'p1', gatewayOrderId: 'g1', orderId: order.orderId, amount: 5000 }
  openedCheckouts.keep(newCheckout(checkout))
}, 30_000)

afterEach(() => {
  render(null, host)
  vi.useRealTimers()
})

const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))
const isTold = () => host.querySelector('[data-testid=got_it]') !== null

/** Long enough for what would be wrong to happen. */
const moment = () => new Promise((later) => setTimeout(later, 300))

test('what he writes down stays when an earlier payment is confirmed, and he is told of that afterwards', async () => {
  await tap('btnRecordPayment')
  await until(() => find('byCash'))
  const form = pageStack.top!
  comeBack()
  await moment()
  expect(pageStack.top?.id).toBe(form.id)
  expect(isTold()).toBe(false)
  form.goBack()
  await until(isTold)
})

test('the steps of an online payment close when it was made already, once he has left what a link has opened', async () => {
  await tap('btnPayOnline')
  await until(() => find('btnAddNewAccount'))
  openDeepLink('referral_details')
  const linked = pageStack.top!
  comeBack()
  await moment()
  expect(pageStack.top?.id).toBe(linked.id)
  linked.goBack()
  await until(isTold)
  expect(pageStack.pages.value.map(({ options }) => options.kind)).toEqual([undefined, 'dialog'])
})

test('the steps of an online payment also close where it was made already while he was adding an account', async () => {
  await tap('btnPayOnline')
  await tap('btnAddNewAccount')
  await until(() => find('etHolderName'))
  const form = pageStack.top!
  const loader = pageStack.open(<p>Loading</p>, { kind: 'loader' })
  comeBack()
  await moment()
  loader.close()
  form.close()
  await until(isTold)
  expect(pageStack.pages.value.map(({ options }) => options.kind)).toEqual([undefined, 'dialog'])
})

test('whoever leaves a payment without its receipt reads that the payment is there, and the receipt is not', async () => {
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/append/images/*', status: 400 })
  const photos = ['https://store.test/receipt.jpg']
  const kept = { amount: '2,000', mode: 'cash', date: '2024-03-05', photos, key: 'kept', steps: 2 } as const
  const end = makePaymentIntent({ source: 'order_list', order, kept: { ...kept, source: 'order_list', order } })
  await until(() => find('change_mode'))
  await tap('btnRecordPayment')
  await until(() => host.textContent?.includes('its receipt is not attached yet'))
  shownMessage.value = undefined
  pageStack.top?.goBack()
  expect(await end).toBe('paid')
  await vi.waitFor(() => expect(shownMessage.value?.text).toBe('Payment added, but not its receipt'))
})

/** He writes down a payment, from the given step on, while an earlier one of 700 rupees fails. */
async function failMeanwhile(steps: number) {
  pageStack.top?.close()
  const kept = { amount: '2,000', mode: 'cash', date: '2024-03-05', photos: [], key: 'kept', steps } as const
  void makePaymentIntent({ source: 'order_list', order, kept: { ...kept, source: 'order_list', order } })
  await until(() => find('byCash'))
  const checkout = newCheckout({ paymentId: 'p2', gatewayOrderId: 'g2', orderId: order.orderId, amount: 700 })
  openedCheckouts.keep(checkout)
  openedCheckouts.conclude(checkout, 'failed')
}

test('what has failed while he writes down a payment stands on the last step, before he records it', async () => {
  await failMeanwhile(2)
  const front = () => host.querySelector('[data-front=true]')?.textContent
  await until(() => front()?.includes('₹700: Payment Failed!'))
  // The one of 5,000 rupees has been paid: he is told of it afterwards, since here he would take it for his.
  expect(front()).not.toContain('Payment added successfully')
})

test('what has failed while he writes down a payment stays unread when he goes back before the last step', async () => {
  await failMeanwhile(0)
  pageStack.top?.goBack()
  await moment()
  expect(openedCheckouts.unread(order.orderId).map(({ amount }) => amount)).toContain(700)
})

test('whoever leaves the payment of a new order that his phone has opened again reads that the order exists', async () => {
  const kept = { amount: '2,000', mode: 'cash', date: '', photos: [], key: 'kept', steps: 0 } as const
  const end = makePaymentIntent({ source: 'new_payment', order, kept: { ...kept, source: 'new_payment', order } })
  await until(() => find('byCash'))
  pageStack.top?.goBack()
  expect(await end).toBe('left')
  expect(shownMessage.value?.text).toBe('Order Added')
})

test.each([
  ['cash', false],
  ['bank', true],
] as const)('a payment of 5,000 by %s may be the one that has just been made online: %s', async (mode, mayBe) => {
  await openLastStep('5,000', mode)
  comeBack()
  await moment()
  await tap('btnRecordPayment')
  await until(() => (mayBe ? host.textContent?.includes('Do you want to make another payment') : isTold()))
  expect((await getOrder()).relatedPayments).toHaveLength(mayBe ? 0 : 1)
})

/** He lays his phone aside, and takes it up again the next day. */
function sleep() {
  openedCheckouts.all().forEach(openedCheckouts.drop)
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  comeBack()
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + dayLength })
  visibility.mockRestore()
  comeBack()
}

test('who has opened the form yesterday can choose today', async () => {
  await tap('btnRecordPayment')
  await until(() => find('payment_date'))
  const before = getToday()
  sleep()
  expect(getToday()).not.toBe(before)
  await until(() => find('payment_date')?.getAttribute('max') === getToday())
})

/** The supplier writes down what he has got. */
async function recordAsSupplier(amount: number) {
  const payment = { order_id: order.orderId, amount: String(amount), date: '2024-03-05', mode: 'cash' }
  const headers = { authorization: `Token ${supplier.token}` }
  const path = '/services/app/order/payment/record/create'
  await sandbox.fetch(path, { method: 'POST', headers, body: JSON.stringify(payment) })
}

const dues = () => find('paid_order')?.textContent

test('what was filled in for him follows what the supplier has written down overnight', async () => {
  await recordAsSupplier(5000)
  sleep()
  await until(() => dues()?.includes('Amount paid till now₹5,000'))
  expect(find('etPayableAmount')).toHaveProperty('value', '85,000')
})

/** His phone has thrown the page away when he stood on the last step. */
async function openLastStep(amount: string, mode = 'cash', source: PaymentSource = 'order_list') {
  if (isAtPayment()) pageStack.top?.close()
  const kept = { amount, mode, date: '2024-03-05', photos: [], key: 'kept', steps: 2 } as const
  const read = restoreOrder(JSON.parse(JSON.stringify(order)))
  void makePaymentIntent({ source, order: read, kept: { ...kept, source, order: read } })
  await until(() => find('change_mode'))
}

test.each([
  [86_000, 'Amount cannot exceed 4,000', '₹4,000'],
  [90_000, 'No Pending Payment', '₹0'],
])('once the supplier has got %s, he who wanted to record 5,000 reads: %s', async (amount, text, due) => {
  await openLastStep('5,000')
  await recordAsSupplier(amount)
  sleep()
  await until(() => dues()?.includes(text))
  expect(dues()).toContain(`Balance Pending${due}`)
  expect(find('btnRecordPayment')?.disabled).toBe(true)
})

test('where the order doesn’t say what the supplier’s 5,000 leave to be paid, nobody reads that nothing is paid', async () => {
  await openLastStep('5,000')
  await until(() => dues()?.includes('Amount paid till now₹0'))
  await recordAsSupplier(5000)
  const reply = { data: { unsettled_amount: null, is_paid: null } }
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', reply })
  sleep()
  await until(() => dues()?.includes('Amount paid till now--'))
  expect(dues()).toContain('Balance Pending--')
})

test('what was filled in for him follows what is due also where he was about to change it', async () => {
  await openLastStep('90,000')
  await tap('change_amount')
  await until(() => /Total Zorvi Amount.*Balance Pending₹90,000/.test(dues() ?? ''))
  await recordAsSupplier(5000)
  sleep()
  await until(() => find('etPayableAmount')?.value === '85,000')
  expect(find('btnContinue')?.disabled).toBe(false)
})

test.each([
  ['overnight', sleep],
  ['while he took his time', () => vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 120_000 })],
])('who records 5,000 that the supplier has written down %s reads that first', async (_, pass) => {
  openedCheckouts.all().forEach(openedCheckouts.drop)
  await openLastStep('5,000')
  await until(() => dues()?.includes('Amount paid till now₹0'))
  await recordAsSupplier(5000)
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', delay: 3000 })
  pass()
  await tap('btnRecordPayment')
  await until(() => backHolds.peek() > 0)
  await until(() => backHolds.peek() === 0)
  expect(shownMessage.value?.text).toBe('Amount paid till now: ₹5,000')
  expect((await getOrder()).relatedPayments).toHaveLength(1)
})

test('where nobody can tell how his order stands, he reads that, and his next tap records the payment', async () => {
  openedCheckouts.all().forEach(openedCheckouts.drop)
  rememberKeyed('APP')
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', status: 500 })
  await openLastStep('5,000')
  await until(() => host.textContent?.includes('Something Went Wrong!'))
  await tap('btnRecordPayment')
  await until(() => shownMessage.value?.text === 'Payment added successfully')
})

/** Whatever stands on the page in front from when he reads that he has paid, however short. */
async function filmAfterPayment() {
  await until(() => shownMessage.value?.text === 'Payment added successfully')
  const film = new Set<string>()
  for (let picture = 0; picture < 100; picture++) {
    film.add(host.querySelector('[data-front=true]')?.textContent ?? '')
    await new Promise((later) => setTimeout(later, 5))
  }
  return [...film].join()
}

test.each([
  ['what is paid', 100, ['No payment has been made yet', 'Amount Paid₹0']],
  ['no longer that nothing is, though the answer takes long,', 1500, ['No payment has been made yet']],
])('back on his order he reads %s', async (_, delay, old) => {
  openedCheckouts.all().forEach(openedCheckouts.drop)
  pageStack.top?.close()
  await until(() => !find('btnRecordPayment'))
  void orderDetailsIntent(order.orderId)
  await tap('make_payment')
  await until(() => find('etPayableAmount'))
  await tap('btnRecordPayment')
  await until(() => find('payment_date'))
  const calendar = find('payment_date')!
  calendar.value = '2024-03-05'
  calendar.dispatchEvent(new Event('change', { bubbles: true }))
  await tap('byCash')
  await tap('btnContinue')
  await until(() => find('add_photo'))
  await tap('btnContinue')
  await until(() => find('change_mode'))
  // By then it has been asked what looks the same.
  await until(() => find('btnRecordPayment')?.disabled === false)
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', delay })
  await tap('btnRecordPayment')
  const film = await filmAfterPayment()
  for (const text of old) expect(film).not.toContain(text)
})

test('back on the page of a counterparty he reads what is due since he has paid', async () => {
  pageStack.top?.close()
  void partyDetailsIntent({ partyId: supplier.user_id })
  await until(() => find('dues')?.textContent === '₹90,000')
  await openLastStep('5,000', 'cash', 'my_agents')
  await tap('btnRecordPayment')
  expect(await filmAfterPayment()).not.toContain('Balance Pending₹90,000')
})

const requests = (): Promise<{ path: string; body: { user_id: string } }[]> => sandbox.call('GET', 'requests')

test('a form that was kept pays whom it was for, whatever a smaller answer leaves out', async () => {
  await recordAsSupplier(5000)
  const reply = { data: { la: null, commodity: null, total_amount: null } }
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', reply })
  await openLastStep('5,000')
  await until(() => dues()?.includes('Amount paid till now₹5,000'))
  await tap('btnRecordPayment')
  await until(() => shownMessage.value?.text === 'Payment added successfully')
  expect((await requests()).findLast(({ path }) => path.endsWith('record/create'))?.body.user_id).toBe(supplier.user_id)
})

test('what has gone out is tried again as it was, though less is due since', async () => {
  await openLastStep('90,000')
  const looks = async () => (await requests()).filter(({ path }) => path.startsWith('/order/details/')).length
  const before = await looks()
  await until(async () => (await looks()) > before)
  // The answer is taken a moment later. Should it still be on its way, he is to read it before he records anything.
  await moment()
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/record/create', lost: true })
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', status: 500 })
  await tap('btnRecordPayment')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await finish(vi.waitUntil(() => find('btnRecordPayment')?.textContent === 'TRY AGAIN', { timeout: 25_000 }))
  // What still waits would wait for ever: the button opens again by then.
  vi.advanceTimersByTime(1500)
  vi.useRealTimers()
  await sandbox.call('DELETE', 'rules')
  sleep()
  await until(() => dues()?.includes('Balance Pending₹0'))
  // The same place takes a second tap only after a while.
  await until(() => {
    find('btnRecordPayment')?.click()
    return shownMessage.value?.text === 'Payment added successfully'
  })
  const { relatedPayments } = await getOrder()
  expect(relatedPayments.map(({ amount }) => amount)).toEqual(['90000'])
})

test('whoever has failed to record 5,000 reads the next day that less is due', async () => {
  await openLastStep('5,000')
  localStorage.removeItem('keyedServices')
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/record/create', status: 500 })
  await tap('btnRecordPayment')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  await finish(vi.waitUntil(() => host.textContent?.includes(getString('paymentNotAdded')), { timeout: 25_000 }))
  vi.useRealTimers()
  await sandbox.call('DELETE', 'rules')
  await recordAsSupplier(86_000)
  sleep()
  await until(() => dues()?.includes('Balance Pending₹4,000'))
  expect(dues()).toContain('Amount cannot exceed 4,000')
  expect(find('btnRecordPayment')?.disabled).toBe(true)
})

test.each(['btnRecordPayment', 'btnPayOnline'])(
  'a step that he asked for with %s is dropped when he goes back',
  async (id) => {
    await tap(id)
    // By then the tap has been taken, and the keyboard is on its way out.
    await new Promise((later) => setTimeout(later, 150))
    pageStack.top?.goBack()
    await moment()
    expect(pageStack.pages.value).toHaveLength(1)
  },
)

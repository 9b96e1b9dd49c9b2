import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { shownMessage, showToast } from '../../core/messages'
import { expireSession } from '../../core/session'
import { pageStack } from '../../navigation/page-stack'
import { payForNewOrderIntent } from '../../navigation/payment-intents'
import { switchLanguage } from '../../texts/localization'

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)
const host = document.createElement('div')
/** The first time, the code of a screen takes a while. */
const patience = { timeout: 10_000 }
const find = (id: string) => [...host.querySelectorAll<HTMLInputElement>(`[data-testid="${id}"]`)].at(-1)

async function type(id: string, text: string) {
  const field = await vi.waitUntil(() => find(id), patience)
  field.value = text
  field.dispatchEvent(new Event('input', { bubbles: true }))
}

async function tap(id: string) {
  const button = await vi.waitUntil(() => find(id)?.disabled === false && find(id), patience)
  ;(button as HTMLElement).click()
}

/** He has described an order, and stands before its payment. */
async function describeOrder(isFromUnpaidOrders: boolean) {
  const la = await sandbox.call('POST', 'traders', { mobile: '9876543211', role: 'la' })
  const ca = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: ca.token, userId: ca.user_id, userRole: 'ca', analyticsDisabled: true })
  const counterparty = readUserAgentModel({ user_id: la.user_id, first_name: 'Ravi' })
  const end = payForNewOrderIntent({
    favourites: [{ id: 2, name: 'Onion', url: '' }],
    counterparty,
    isFromUnpaidOrders,
  })
  await type('tv_enter_zorvi_amount', '9000')
  await type('tv_enter_amount', '9000')
  await tap('btn_confirm')
  await vi.waitUntil(() => find('btnRecordPayment'), patience)
  return { end }
}

beforeEach(async () => {
  localStorage.clear()
  shownMessage.value = undefined
  await switchLanguage('en')
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
})

afterEach(() => render(null, host))

const names = () => pageStack.pages.value.slice(1).map(({ options }) => options.link?.[0])

test.each([
  { from: 'the page of the payment', isFromUnpaidOrders: false, pages: ['counter_party_details'] },
  { from: 'RECORD PAYMENT', isFromUnpaidOrders: false, pages: ['counter_party_details'] },
  { from: 'RECORD PAYMENT', isFromUnpaidOrders: true, pages: [] },
])('whoever goes back from $from reads that his order exists: $pages', async ({ from, isFromUnpaidOrders, pages }) => {
  const { end } = await describeOrder(isFromUnpaidOrders)
  if (from === 'RECORD PAYMENT') {
    await tap('btnRecordPayment')
    await vi.waitUntil(() => find('byCash'), patience)
  }
  pageStack.top?.goBack()
  expect(await end).toBeUndefined()
  expect(shownMessage.value?.text).toBe('Order Added')
  await vi.waitFor(() => expect(names()).toEqual(pages))
})

test.each([
  { end: 'a notification has led him away from', isSignedOut: false, message: 'Order Added' },
  { end: 'he is signed out on', isSignedOut: true, message: 'You were logged out' },
])('where $end the payment of his new order, he reads: $message', async ({ isSignedOut, message }) => {
  await describeOrder(false)
  if (isSignedOut) expireSession()
  pageStack.remove(pageStack.pages.peek().slice(1))
  if (isSignedOut) showToast(message)
  await new Promise((later) => setTimeout(later, 100))
  expect(shownMessage.value?.text).toBe(message)
  expect(names()).toEqual([])
})

test('whoever leaves a payment that may have been made reads that his order exists, and is not led to pay again', async () => {
  const { end } = await describeOrder(false)
  const requests: { operation: string; reply: { data: { createOrder: { order_id: string } } } }[] = await sandbox.call(
    'GET',
    'requests',
  )
  const orderId = requests.findLast(({ operation }) => operation === 'createOrder')!.reply.data.createOrder.order_id
  openedCheckouts.keep(newCheckout({ paymentId: 'p1', gatewayOrderId: 'g1', orderId, amount: 9000 }))
  pageStack.top?.goBack()
  expect(await end).toBe(true)
  expect(shownMessage.value?.text).toBe('Order Added')
  expect(names()).toEqual([])
})

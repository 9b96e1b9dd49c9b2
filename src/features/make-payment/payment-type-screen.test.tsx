import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { createOrder, getOrderDetail } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { openDeepLink } from '../../navigation/linked-screens'
import { pageStack } from '../../navigation/page-stack'
import { makePaymentIntent } from '../../navigation/payment-intents'
import { switchLanguage } from '../../texts/localization'

vi.mock('../../backend/payments/checkout-settlement', () => ({
  settleCheckout: async (checkout: Parameters<typeof openedCheckouts.conclude>[0]) => {
    openedCheckouts.conclude(checkout, 'paid')
    return 'paid'
  },
}))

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
const find = (id: string) => [...host.querySelectorAll<HTMLElement>(`[data-testid="${id}"]`)].at(-1)

const tap = async (id: string) => {
  await vi.waitUntil(() => find(id), 10_000)
  find(id)?.click()
}

beforeEach(async () => {
  localStorage.clear()
  await switchLanguage('en')
  const la = await sandbox.call('POST', 'traders', { mobile: '9876543211', role: 'la' })
  const ca = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: ca.token, userId: ca.user_id, userRole: 'ca', analyticsDisabled: true })
  const wish = { ca_id: ca.user_id, la_id: la.user_id, commodity: '2', creator_role: 'ca' }
  const created = await createOrder({ ...wish, received_date: '2024-03-05', total_amount: '90000' }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  const order = await getOrderDetail(created.value.orderId)
  if (order.status !== 'done') throw new Error(order.status)
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
  void makePaymentIntent({ source: 'order_list', order: order.value })
  await vi.waitUntil(() => find('btnRecordPayment'), 10_000)
  const checkout = { paymentId: 'p1', gatewayOrderId: 'g1', orderId: order.value.orderId, amount: 5000 }
  openedCheckouts.keep(newCheckout(checkout))
})

afterEach(() => render(null, host))

const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))
const isTold = () => host.querySelector('[data-testid=got_it]') !== null

/** Long enough for what would be wrong to happen. */
const moment = () => new Promise((later) => setTimeout(later, 300))

test('what he writes down stays when an earlier payment is confirmed, and he is told of that afterwards', async () => {
  await tap('btnRecordPayment')
  await vi.waitUntil(() => find('byCash'), 10_000)
  const form = pageStack.top!
  comeBack()
  await moment()
  expect(pageStack.top?.id).toBe(form.id)
  expect(isTold()).toBe(false)
  form.goBack()
  await vi.waitUntil(isTold)
})

test('the steps of an online payment close when it was made already, once he has left what a link has opened', async () => {
  await tap('btnPayOnline')
  await vi.waitUntil(() => find('btnAddNewAccount'), 10_000)
  openDeepLink('referral_details')
  const linked = pageStack.top!
  comeBack()
  await moment()
  expect(pageStack.top?.id).toBe(linked.id)
  linked.goBack()
  await vi.waitUntil(isTold)
  expect(pageStack.pages.value.map(({ options }) => options.kind)).toEqual([undefined, 'dialog'])
})

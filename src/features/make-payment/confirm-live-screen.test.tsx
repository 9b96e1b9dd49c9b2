import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import type { Order } from '../../backend/orders/order'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { readBankDetails } from '../../backend/records/bank-details'
import { createOrder, getOrderDetail } from '../../backend/rest-client/orders'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { logOutUser } from '../../core/session'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { ConfirmLiveScreen } from './confirm-live-screen'
import { LiveController } from './live-controller'
import { NewPayment } from './new-payment'

vi.mock('../../platform/haptics')
const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const host = document.createElement('div')
const find = (id: string) => host.querySelector<HTMLButtonElement>(`[data-testid=${id}]`)
let order: Order

beforeEach(async () => {
  await switchLanguage('en')
  localStorage.clear()
  await sandbox.call('DELETE', 'rules')
  const la = await sandbox.call('POST', 'traders', { mobile: '9876543211', role: 'la' })
  const ca = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca', credit: 100_000 })
  Object.assign(AppPreferences, { apiToken: ca.token, userId: ca.user_id, userRole: 'ca', analyticsDisabled: true })
  const deal = { ca_id: ca.user_id, la_id: la.user_id, commodity: '2', creator_role: 'ca' }
  const created = await createOrder({ ...deal, received_date: '2024-03-05', total_amount: '9000' }, 'home')
  const details = created.status === 'done' ? await getOrderDetail(created.value.orderId) : undefined
  if (details?.status !== 'done') throw new Error('no order')
  order = details.value
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
})

afterEach(() => render(null, host))

function openLastStep() {
  const live = new LiveController(new NewPayment({ source: 'order_list', order, amountToPay: 500 }))
  live.account.value = readBankDetails({ id: 7 })
  pageStack.open(<ConfirmLiveScreen controller={live} onPaid={() => {}} onLeave={() => {}} />)
  return live
}

test('CHECK STATUS pays nothing, though it becomes known just then that the earlier payment has failed', async () => {
  const checkout = newCheckout({ paymentId: 'p', gatewayOrderId: 'g', amount: 500, orderId: order.orderId })
  openedCheckouts.keep({ ...checkout, openedAt: Date.now() - 300_000 })
  const live = openLastStep()
  await vi.waitUntil(() => find('btnMakePayment')?.disabled === false, { timeout: 20_000 })
  expect(find('btnMakePayment')?.textContent).toBe('CHECK STATUS')
  await sandbox.call('DELETE', 'requests')
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', hold: true })
  void live.settleEarlier()
  await after(50)
  find('btnMakePayment')!.click()
  await after(50)
  await sandbox.call('DELETE', 'rules')
  // Nor does the second tap of an impatient thumb.
  await after(800)
  find('btnMakePayment')!.click()
  await after(500)
  const requests: { path: string }[] = await sandbox.call('GET', 'requests')
  expect(requests.filter(({ path }) => path.includes('initiate'))).toEqual([])
})

test('whoever signs in while a payment by credit is being prepared pays nothing', async () => {
  const live = openLastStep()
  live.way.value = 'credit'
  const wait = <Result,>(work: Promise<Result>) => work
  const never = vi.fn()
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/details/*', hold: true })
  const paying = live.pay({ wait, unlock: async () => true, askForAnother: never, payAtGateway: never })
  await after(100)
  const { apiToken, userId, userRole } = AppPreferences
  logOutUser()
  Object.assign(AppPreferences, { apiToken, userId, userRole })
  await sandbox.call('DELETE', 'rules')
  await paying
  const requests: { path: string }[] = await sandbox.call('GET', 'requests')
  expect(requests.map(({ path }) => path)).not.toContain('/order/payment/pay/later/create')
})

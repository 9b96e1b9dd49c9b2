import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { createCreditCreation } from '../../backend/payments/payment-creation'
import { createOrder } from '../../backend/rest-client/orders'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { showChange } from '../../core/loading/changes'
import { shownMessage, showToast } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { OrderDetailsScreen } from './order-details-screen'

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)

test('nobody cancels an order for which he may have paid already', async () => {
  await switchLanguage('en')
  const la = await sandbox.call('POST', 'traders', { mobile: '9876543211', role: 'la' })
  const ca = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: ca.token, userId: ca.user_id, userRole: 'ca', analyticsDisabled: true })
  const deal = { ca_id: ca.user_id, la_id: la.user_id, commodity: '2', creator_role: 'ca' }
  const created = await createOrder({ ...deal, received_date: '2024-03-05', total_amount: '9000' }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  const { orderId } = created.value
  const host = document.createElement('div')
  const isOffered = () => host.querySelector('[data-testid=withdraw_order]') !== null
  pageStack.openAlone(<OrderDetailsScreen orderId={orderId} />)
  render(<App />, host)
  await vi.waitUntil(isOffered)

  const checkout = newCheckout({ paymentId: 'p', gatewayOrderId: 'g', amount: 500, orderId })
  openedCheckouts.keep({ ...checkout, end: { kind: 'paid', paymentId: 'x', signature: 'y' } })
  await vi.waitUntil(() => !isOffered())
  openedCheckouts.conclude(checkout, 'failed')
  await vi.waitUntil(isOffered)
  // He has read that it was paid, and the order doesn't say so yet.
  openedCheckouts.conclude(checkout, 'paid')
  showChange()
  openedCheckouts.drop(checkout)
  await after(100)
  expect(isOffered()).toBe(false)
  pageStack.openAlone(<OrderDetailsScreen orderId={orderId} />)
  await vi.waitUntil(isOffered)

  // Of this one the order would tell by now.
  openedCheckouts.keep({ ...checkout, openedAt: Date.now() - 20 * 60_000 })
  await after(100)
  expect(isOffered()).toBe(true)

  await sandbox.call('POST', 'rules', { service: 'APP', path: '/order/payment/pay/later/create', status: 500 })
  const wish = { orderId, partyId: la.user_id, amount: 500, bankAccountId: '7' }
  await createCreditCreation('order_detail').run(wish)
  await vi.waitUntil(() => !isOffered())
  render(null, host)
})

test('why an order can not be shown is read, though another message stands there', async () => {
  await sandbox.call('POST', 'rules', {
    service: 'APP',
    path: '/order/details/*',
    reply: { response_code: 90, ui_message: 'Not your order' },
  })
  AppPreferences.isToastShowAsSnackBar = true
  showToast('Reminder sent')
  const host = document.createElement('div')
  pageStack.openAlone(<OrderDetailsScreen orderId="7" />)
  render(<App />, host)
  await vi.waitFor(() => expect(shownMessage.value?.text).toBe('Not your order'))
  render(null, host)
})

import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { paybackAmountIntent } from '../../navigation/credit-intents'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'

vi.mock('../../platform/haptics')
const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const host = document.createElement('div')

afterEach(() => render(null, host))

test.each([-100, 50, 150])('CHECK STATUS pays nothing, though it becomes known %i ms after the tap', async (wait) => {
  await switchLanguage('en')
  localStorage.clear()
  const buyer = { mobile: '9876543210', role: 'ca', parties: 2, orders: 6, payments: 4, credit: 100_000 }
  const { token, user_id: userId } = await sandbox.call('POST', 'traders', buyer)
  Object.assign(AppPreferences, { apiToken: token, userId, userRole: 'ca', analyticsDisabled: true })
  const checkout = newCheckout({ paymentId: 'p', gatewayOrderId: 'g', amount: 500 })
  openedCheckouts.keep({ ...checkout, openedAt: Date.now() - 300_000 })
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/v2/order/paginated/payment/paybacklist', hold: true })
  await sandbox.call('DELETE', 'requests')
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
  paybackAmountIntent()
  const find = () => host.querySelector<HTMLButtonElement>('[data-testid=btnPayNow]')
  await vi.waitUntil(() => find()?.disabled === false, { timeout: 20_000 })
  expect(find()?.textContent).toBe('CHECK STATUS')
  const isKnown = async () => {
    await sandbox.call('DELETE', 'rules')
    await vi.waitUntil(() => host.textContent?.includes('₹500: Payment Failed!'))
  }
  if (wait < 0) await isKnown()
  else find()!.click()
  await after(Math.abs(wait))
  if (wait < 0) find()!.click()
  else await isKnown()
  await after(500)
  const requests: { path: string }[] = await sandbox.call('GET', 'requests')
  expect(requests.map(({ path }) => path)).not.toContain('/order/payment/live/paybackinitiate/')
})

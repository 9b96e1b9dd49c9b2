/*
 * Runs the whole app against a sandbox back end to check when the credit page asks for the lock
 * and which button it ends up showing. The device check is mocked: the first test has a lock to
 * ask for, the others have none and go straight to the content.
 */
import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { openCreditHistory } from '../../navigation/credit-intents'
import { pageStack } from '../../navigation/page-stack'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { switchLanguage } from '../../texts/localization'

// Vitest lifts this above the imports, so the app gets the mock as well. Each test sets the answer
// of `checkDeviceSecurity` before it opens the page.
vi.mock('../../platform/authenticator')
const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const host = document.createElement('div')

// What is drawn after the last test has no page any more.
afterEach(() => render(null, host))

test('the lock is offered on the page of the credit line, and not over what has covered it meanwhile', async () => {
  await switchLanguage('en')
  vi.mocked(checkDeviceSecurity).mockResolvedValue(true)
  Object.assign(AppPreferences, { userRole: 'ca', creditFacility: true, analyticsDisabled: true })
  render(<App />, host)
  pageStack.openAlone(<p>Home</p>)
  openCreditHistory()
  // Covers the credit page at once, before its code has had time to ask for the lock.
  const above = pageStack.open(<p>What a second notification shows</p>)
  await vi.waitUntil(() => host.textContent?.includes('Zorvi Credit'), { timeout: 10_000 })
  // That something does not happen can only be seen by waiting: a dialog opened too early would
  // have 300 ms to show up above the second page.
  await new Promise((later) => setTimeout(later, 300))
  expect(pageStack.top?.id).toBe(above.id)
  above.close()
  await vi.waitUntil(() => pageStack.top?.options.kind === 'dialog', { timeout: 10_000 })
})

const buyer = { mobile: '9876543210', role: 'ca', parties: 2, orders: 6, payments: 4, credit: 100_000 }

// `test.for` passes a row as one array, hence the destructuring. The first row has a single entry
// with nothing in it and no count; the second has no entries and a count of 0.
test.for([
  ['whoever has used his credit can pay it back, though nothing of its history can be read', 'btnPayBackCredit', [{}]],
  ['whoever has no history of credit reads how to begin', 'btnPayByCredit', [], 0],
] as const)('%s', async ([, button, results, count]) => {
  vi.mocked(checkDeviceSecurity).mockResolvedValue(false)
  const { token, user_id } = await sandbox.call('POST', 'traders', buyer)
  Object.assign(AppPreferences, { apiToken: token, userId: user_id })
  const path = '/v2/order/paginated/payment/paybacklist'
  await sandbox.call('DELETE', 'rules')
  await sandbox.call('POST', 'rules', { service: 'APP', path, reply: { data: { results, count } } })
  render(<App />, host)
  pageStack.openAlone(<p>Home</p>)
  openCreditHistory()
  const buttons = '[data-testid=btnPayBackCredit], [data-testid=btnPayByCredit]'
  await vi.waitUntil(() => host.querySelector(buttons), { timeout: 10_000 })
  // All matches are collected, not just the first, so a page that showed both buttons, or one of
  // them twice, would fail.
  const ids = [...host.querySelectorAll<HTMLElement>(buttons)].map(({ dataset }) => dataset.testid)
  expect(ids).toEqual([button])
})

import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { findCopies, keepForms } from '../../core/forms/kept-forms'
import { createOrderIntent } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { CreateOrder } from './create-order-screen'

test('an order whose page could not be drawn at first is one form, and gone with its page', async () => {
  vi.stubGlobal('fetch', createSandbox().fetch)
  vi.stubGlobal('reportError', () => {})
  const request = (_: string, use: () => unknown) => Promise.resolve(use())
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request } as never)
  await switchLanguage('en')
  Object.assign(AppPreferences, { userId: '1', userRole: 'ca', analyticsDisabled: true })
  const host = document.createElement('div')
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)

  vi.spyOn(CreateOrder.prototype, 'render').mockImplementationOnce(() => {
    throw new Error('A fault')
  })
  void createOrderIntent('home', { userAgentModel: readUserAgentModel({ user_id: '2', first_name: 'Ravi' }) })
  const tryAgain = () => host.querySelector<HTMLElement>('[role=alert] + button')
  ;(await vi.waitUntil(tryAgain, { timeout: 10_000 })).click()
  await vi.waitUntil(() => host.querySelector('[data-testid=add_photo]'), { timeout: 10_000 })
  keepForms()
  expect(findCopies()).toHaveLength(1)

  pageStack.top?.close()
  await vi.waitUntil(() => findCopies().length === 0)
  keepForms()
  expect(findCopies()).toEqual([])
  render(null, host)
})

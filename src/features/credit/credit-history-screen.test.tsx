import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { openCreditHistory } from '../../navigation/credit-intents'
import { pageStack } from '../../navigation/page-stack'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { switchLanguage } from '../../texts/localization'

vi.mock('../../platform/authenticator')
vi.stubGlobal('fetch', createSandbox().fetch)

test('the lock is offered on the page of the credit line, and not over what has covered it meanwhile', async () => {
  await switchLanguage('en')
  vi.mocked(checkDeviceSecurity).mockResolvedValue(true)
  Object.assign(AppPreferences, { userRole: 'ca', creditFacility: true, analyticsDisabled: true })
  const host = document.createElement('div')
  render(<App />, host)
  pageStack.openAlone(<p>Home</p>)
  openCreditHistory()
  const above = pageStack.open(<p>What a second notification shows</p>)
  await vi.waitUntil(() => host.textContent?.includes('Zorvi Credit'), { timeout: 10_000 })
  await new Promise((later) => setTimeout(later, 300))
  expect(pageStack.top?.id).toBe(above.id)
  above.close()
  await vi.waitUntil(() => pageStack.top?.options.kind === 'dialog')
})

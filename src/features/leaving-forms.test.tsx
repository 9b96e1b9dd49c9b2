/*
 * Runs the whole app against the sandbox and checks that going back from a form asks first if
 * something was filled in. Each case goes through the form twice, untouched and then filled in,
 * using the page stack for going back and the rendered dialog for the answers.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../sandbox/sandbox'
import { App } from '../app'
import { AppPreferences } from '../core/app-preferences'
import { postRequirementIntent } from '../navigation/market-intents'
import { pageStack } from '../navigation/page-stack'
import { payForNewOrderIntent } from '../navigation/payment-intents'
import { newTruckIntent } from '../navigation/truck-intents'
import { switchLanguage } from '../texts/localization'

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
// An observer that never reports anything, for code that creates one where the test environment
// may have none.
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)
const host = document.body.appendChild(document.createElement('div'))
/** The code of a page comes late on a busy machine. */
const patience = { timeout: 20_000 }
/**
 * Looks only in the page at the front, as pages beneath it may still be rendered.
 */
const find = (id: string) => host.querySelector(`[data-front=true] [data-testid="${id}"]`)

beforeEach(async () => {
  await switchLanguage('en')
  const trader = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
  // Puts a single plain page on the stack, so a length of 1 at the end means that the form is
  // gone.
  pageStack.openAlone(<p />)
  render(<App />, host)
})

afterEach(() => render(null, host))

const question = () => [...host.querySelectorAll('[role=dialog]')].find((it) => /will be lost/.test(it.textContent))
const answer = (text: string) =>
  [...question()!.querySelectorAll('button')].find((it) => it.textContent === text)!.click()

test.each<[form: string, field: string, open: () => unknown]>([
  ['the payment for a new order', 'tv_enter_zorvi_amount', () => payForNewOrderIntent({ favourites: [] })],
  ['a post', 'et_search_commodity', postRequirementIntent],
  ['a truck booking', 'etDate', () => newTruckIntent('info', undefined)],
])('back asks before %s is lost, and only where something is filled in', async (_, field, open) => {
  for (const isFilledIn of [false, true]) {
    void open()
    await vi.waitUntil(() => find(field), patience)
    const form = pageStack.top!
    if (isFilledIn) {
      // The event alone, without a new value, makes the form count as filled in.
      find(field)!.dispatchEvent(new Event('input', { bubbles: true }))
      // Two ways to stay: going back once more, which closes the question on top, and answering
      // NO. After either the same form must be in front, ready to ask again.
      for (const end of [() => pageStack.top!.goBack(), () => answer('NO')]) {
        form.goBack()
        await vi.waitUntil(question)
        end()
        await vi.waitFor(() => expect(question()).toBeUndefined())
        expect(pageStack.top).toBe(form)
      }
      form.goBack()
      await vi.waitUntil(question)
      answer('YES')
    } else form.goBack()
    await vi.waitFor(() => expect(pageStack.pages.peek()).toHaveLength(1))
  }
})

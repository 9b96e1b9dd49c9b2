/*
 * Runs the whole app on canned rates and checks which section headings and banners stand on the
 * page, with and without a search.
 */
import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { CommodityRatesScreen } from './commodity-rates-screen'

// This observer never reports anything, so code that waits for an element to scroll into view is
// not set off here.
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)
const host = document.createElement('div')
const find = (id: string) => host.querySelector<HTMLInputElement>(`[data-testid=${id}]`)
// Rendering null unmounts the app, so the next case begins with an empty host.
afterEach(() => render(null, host))

const named = (name: string) => ({ name, expected_lang: { name } })
const rates = { user_commodities: [named('Onion')], data: [named('Garlic')] }
/**
 * The check filters this list, so it tells which texts are present, not in which order they stand.
 */
const sections = ['Your Commodities', 'Sell with us', 'More Commodities']

// A typed value of undefined leaves the search closed, while an empty one opens it without a
// query.
test.each([
  ['among all rates', rates, undefined, sections],
  ['while he has typed nothing', rates, '', sections],
  ['not among what he has found', rates, 'o', []],
  ['where there are no rates', {}, undefined, sections.slice(1)],
  ['not where he has found nothing', {}, 'o', []],
])('what the operator has to say stands there %s', async (_, result, typed, shown) => {
  await switchLanguage('en')
  const mandiRateBannersConfig = JSON.stringify({ ca_banners: [{ title: { en: 'Sell with us' } }] })
  Object.assign(AppPreferences, { userRole: 'ca', analyticsDisabled: true, mandiRateBannersConfig })
  vi.stubGlobal('fetch', async () => Response.json({ result }))
  pageStack.openAlone(<CommodityRatesScreen />)
  render(<App />, host)
  await vi.waitFor(() => expect(host.textContent).toMatch(/Garlic|not available/))
  if (typed !== undefined) {
    find('search')!.click()
    const field = await vi.waitUntil(() => find('etSearch'))
    field.value = typed
    // Setting the value fires no event by itself; this one tells the field.
    field.dispatchEvent(new Event('input', { bubbles: true }))
  }
  const found = () => sections.filter((text) => host.textContent.includes(text))
  await vi.waitFor(() => expect(found()).toEqual(shown), 2000)
})

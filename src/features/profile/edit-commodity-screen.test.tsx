import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { goToTab } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { editCommoditiesIntent } from '../../navigation/profile-intents'
import { getString, switchLanguage } from '../../texts/localization'

const host = document.createElement('div')
const commodity = (id: number) => ({ id, categoryMap: {}, commodityMap: { en: `Commodity ${id}` }, imageUrl: '' })

const tap = async (label: string) => {
  const find = () =>
    [...host.querySelectorAll('button')].find(
      (button) => button.getAttribute('aria-label') === label || button.textContent === label,
    )
  ;(await vi.waitUntil(find, 10_000)).click()
}

beforeEach(async () => {
  await switchLanguage('en')
  render(<App />, host)
})
afterEach(() => render(null, host))

test('whoever is led away is asked before the commodities that he has removed come back', async () => {
  const home = pageStack.openAlone(<p>Home</p>)
  void editCommoditiesIntent([1, 2].map(commodity))
  await tap(`${getString('remove')} Commodity 2`)
  await tap('YES')
  await vi.waitUntil(() => !host.textContent?.includes('Commodity 2'))
  goToTab('orders')
  await vi.waitUntil(() => host.textContent?.includes(getString('leavePage')), 10_000)
  expect(pageStack.pages.value).not.toEqual([home])
})

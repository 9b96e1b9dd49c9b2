import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { homeTabWanted } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { fillIn } from '../../navigation/until-quiet'
import { switchLanguage } from '../../texts/localization'
import { PaymentSuccessScreen } from './payment-success-screen'

test('the way home asks before it closes an order that he had begun', async () => {
  AppPreferences.analyticsDisabled = true
  await switchLanguage('en')
  const host = document.createElement('div')
  render(<App />, host)
  const home = pageStack.openAlone(<p>Home</p>)
  const form = pageStack.open(<p>An order</p>)
  fillIn(form)
  pageStack.open(<PaymentSuccessScreen />)
  const tabs: string[] = []
  homeTabWanted.listen((name) => tabs.push(name))

  const find = (text: string) =>
    [...host.querySelectorAll('button')].find((one) => one.textContent?.toUpperCase() === text)
  const button = (text: string) => vi.waitUntil(() => find(text), { timeout: 10_000 })
  ;(await button('GO TO HOME PAGE')).click()
  const yes = await button('YES')
  expect(form.isOpen).toBe(true)
  yes.click()
  await vi.waitUntil(() => tabs.length > 0)
  expect(tabs).toEqual(['home'])
  expect(pageStack.pages.value.map(({ id }) => id)).toEqual([home.id])
})

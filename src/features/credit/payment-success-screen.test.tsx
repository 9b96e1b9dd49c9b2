import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { homeTabWanted } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { fillIn } from '../../navigation/until-quiet'
import { switchLanguage } from '../../texts/localization'
import { PaymentSuccessScreen } from './payment-success-screen'

test.each([
  ['YES', ['Home'], ['home']],
  ['NO', ['Home', 'An order'], []],
])('the way home asks before it closes an order that he had begun: %s', async (answer, left, wanted) => {
  AppPreferences.analyticsDisabled = true
  await switchLanguage('en')
  const host = document.createElement('div')
  render(<App />, host)
  pageStack.openAlone(<p>Home</p>)
  const form = pageStack.open(<p>An order</p>)
  fillIn(form)
  pageStack.open(<p>The credit line</p>)
  pageStack.open(<PaymentSuccessScreen />)
  const tabs: string[] = []
  const stop = homeTabWanted.listen((name) => tabs.push(name))

  const find = (text: string) =>
    [...host.querySelectorAll('button')].find((one) => one.textContent?.toUpperCase() === text)
  const button = (text: string) => vi.waitUntil(() => find(text), { timeout: 10_000 })
  ;(await button('GO TO HOME PAGE')).click()
  const chosen = await button(answer)
  expect(form.isOpen).toBe(true)
  chosen.click()
  await vi.waitUntil(() => pageStack.pages.peek().length === left.length)
  expect(pageStack.pages.peek().map(({ view }) => view.props.children)).toEqual(left)
  expect(tabs).toEqual(wanted)
  stop()
  render(null, host)
})

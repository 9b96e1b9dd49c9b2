/*
 * Walks the app with the script `beingOld` put in front of its page and worker code, then shows
 * two unfit browsers that they get a word in Tamil instead of the app. `traderOn` fits the app's
 * test helpers to the `Trader` that `walkMainRoad` drives. The last test holds the README and the
 * feature lookup to the same three numbers from `oldestBrowsers`.
 */
import { readFileSync } from 'node:fs'
import { test } from 'vitest'
import { oldestBrowsers } from '../scripts/oldest-browsers'
import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { type Trader, walkMainRoad } from './support/main-road'
import { beingOld, firstWithAll } from './support/old-browser'

const traderOn = (app: App): Trader => ({
  open: () => app.open(),
  tap: (testId) =>
    front(app, new RegExp(`^${testId}`))
      .filter({ visible: true })
      .first()
      .tap(),
  fill: (testId, text) => front(app, testId).fill(text),
  pickPhoto: () => pickFile(app),
  reads: (text) => frontPage(app).getByText(text).filter({ visible: true }).first().waitFor(),
  back: () => app.back(),
  countPages: () => app.page.locator('[data-front]').count(),
})

journey('a buyer walks the main road in the oldest browsers', async ({ app, sandbox }) => {
  await app.context.addInitScript(beingOld)
  // Init scripts run in pages and frames but not in workers, so the worker's source is fetched and
  // `beingOld` goes before it, where it takes effect before the worker's first line.
  await app.context.route(/worker/, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: beingOld + (await response.text()) })
  })
  await sandbox.call('PUT', 'address-origin', { origin: sandbox.origin })
  const { mobile } = await sandbox.addTrader('ca', { parties: 1 })
  await walkMainRoad(traderOn(app), mobile)
})

journey.for([
  ['an older browser reads in his language that he must renew it', 'அப்டேட் செய்யுங்கள்', 'delete window.CSSPropertyRule'],
  [
    'a browser that may keep nothing reads what to allow it',
    'குக்கீகளையும் தளத் தரவையும்',
    "Object.defineProperty(window, 'localStorage', { get() { throw new DOMException('', 'SecurityError') } })",
  ],
] as const)('whoever comes with %s', async ([, word, flaw], { app, sandbox }) => {
  // The flaw is pasted in as source and runs before the page's own scripts. French stands first
  // and English last, so the Tamil word appears only if the choice passes over `fr-FR` and takes
  // `ta-IN` before `en`.
  await app.context.addInitScript(`
    ${flaw}
    Object.defineProperty(navigator, 'languages', { value: ['fr-FR', 'ta-IN', 'en'] })`)
  await app.page.goto('/')
  await app.page.getByText(word).waitFor()
  await app.screenshot('word')
  // The word has been waited for by now, so a count of 0 means that the app's root is absent, and
  // the empty list that the sandbox was asked for nothing.
  expect(await app.page.locator('#app').count()).toBe(0)
  expect(await sandbox.requests()).toEqual([])
})

test('the README and the word to older browsers name the oldest ones rightly', () => {
  const { chrome, firefox, ios } = oldestBrowsers
  expect(readFileSync('README.md', 'utf8')).toContain(`Chrome ${chrome}, Firefox ${firefox}, iOS ${ios} or newer`)
  expect(firstWithAll(['api.CSSPropertyRule', 'css.types.color.color-mix'])).toEqual([chrome, firefox, ios])
})

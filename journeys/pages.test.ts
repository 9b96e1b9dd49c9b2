/*
 * Tests moving between pages, with a small sample app in a real Chromium and a Vite server of its
 * own. One server serves all the tests, while each test gets a new context that has visited
 * `/before` and then `/app`. `back` calls the `pressBack` that an init script provides, and the
 * tests then wait for the page that should be in front, or for `/before` once the app is left.
 */
import { preact } from '@preact/preset-vite'
import { type BrowserContext, chromium, type Page } from 'playwright-core'
import { createServer, type Plugin, type ViteDevServer } from 'vite'
import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test } from 'vitest'
import { imitateBackButton } from './support/browser-back'

const samplePages = '<div id="app"></div><script type="module" src="/journeys/support/sample-pages.tsx"></script>'

/** `/before` was open before the app; `/foreign/1` leads to `/foreign/2` and so on. */
const addresses: Plugin = {
  name: 'sample-pages',
  configureServer(server) {
    server.middlewares.use((request, response, next) => {
      // '/foreign/2' splits into '', 'foreign' and '2', so the folder is the second part, and the
      // page links to '/foreign/3'.
      const [, folder, number] = request.url?.split('/') ?? []
      const pages: Record<string, string> = {
        before: 'Before',
        app: samplePages,
        foreign: `<a href="/foreign/${Number(number) + 1}">Foreign ${number}</a>`,
      }
      const page = pages[folder ?? '']
      // Other addresses go on to Vite, which must still serve the modules that the sample page
      // loads.
      if (!page) return next()
      response.setHeader('content-type', 'text/html')
      response.end(`<!doctype html><title>${folder}</title>${page}`)
    })
  },
}

let server: ViteDevServer
let context: BrowserContext
let page: Page

beforeAll(async () => {
  // Port 0 lets the system choose a free one, so the address is known only after `listen` and is
  // read from `resolvedUrls`.
  server = await createServer({
    configFile: false,
    cacheDir: 'node_modules/.vite-sample-pages',
    // A dependency found later would load the page anew in the middle of a test.
    optimizeDeps: {
      noDiscovery: true,
      include: ['preact', 'preact/jsx-dev-runtime', '@preact/signals', 'lucide-preact'],
    },
    plugins: [preact(), addresses],
    server: { port: 0, hmr: false },
    logLevel: 'error',
  })
  await server.listen()
})

afterAll(() => server.close())

beforeEach(async () => {
  const browser = await chromium.connect(inject('browser'))
  context = await browser.newContext({ baseURL: server.resolvedUrls!.local[0]! })
  context.setDefaultTimeout(120_000)
  // It has to be added before the page exists, because it runs only in documents that are loaded
  // afterwards.
  await context.addInitScript(imitateBackButton)
  page = await context.newPage()
  // Gives the history an entry before the app, to which the last press of back can lead.
  await page.goto('/before')
  await page.goto('/app')
})

afterEach(() => context.close())

const front = () => page.locator('[data-front=true]')
const tap = (name: string) => front().getByRole('button', { name }).click()
/**
 * A press that leaves the document can break off the evaluation, which then rejects. That error is
 * dropped, and the wait after the press shows whether it worked.
 */
const back = () => page.evaluate('pressBack()').catch(() => {})
/** By the page's own clock, which a busy machine holds up too. */
const pause = (time: number) => page.evaluate((wait) => new Promise((later) => setTimeout(later, wait)), time)
const isInFront = (text: string) => front().getByText(text, { exact: true }).waitFor()

test('back closes one page at a time, finds it as it was left, and leaves the app at last', async () => {
  await front().getByLabel('Note').fill('12 bags')
  await tap('page')
  await isInFront('Page 2')
  await tap('sheet')
  await front().getByRole('dialog', { name: 'Sheet' }).waitFor()
  await back()
  await isInFront('Page 2')
  await back()
  await isInFront('Page 1')
  // The text was typed before two other layers were opened, so finding it proves that the first
  // page was kept and not built anew.
  expect(await front().getByLabel('Note').inputValue()).toBe('12 bags')
  await back()
  await page.waitForURL('/before')
})

test('a screen reader begins at the heading of a page, and comes back to what had opened it', async () => {
  const focused = () => page.evaluate('document.activeElement.textContent')
  await tap('page')
  await expect.poll(focused).toBe('Page 2')
  await tap('page')
  await expect.poll(focused).toBe('Page 3')
  await back()
  // 'page' is the text of the button on Page 2 that opened Page 3, so the focus is back on the
  // button and not on the heading.
  await expect.poll(focused).toBe('page')
})

test('presses faster than the pages close each count', async () => {
  // Depths 1 to 7 each open one more page, which ends at Page 8.
  for (let depth = 1; depth < 8; depth++) {
    await isInFront(`Page ${depth}`)
    await tap('page')
  }
  await isInFront('Page 8')
  // All four presses run inside one evaluation, 2 ms apart, as separate calls from the test would
  // add their own delay. 8 less 4 leaves Page 4.
  await page.evaluate(`(async () => {
    for (let press = 0; press < 4; press++) {
      pressBack()
      await new Promise((resolve) => setTimeout(resolve, 2))
    }
  })()`)
  await isInFront('Page 4')
})

test('back does nothing while something is being sent', async () => {
  await tap('page')
  await isInFront('Page 2')
  await tap('send')
  // Seven presses are more than the two that would leave the app from Page 2, so even a few that
  // got through would show.
  for (let press = 0; press < 7; press++) {
    await back()
    await pause(40)
  }
  await isInFront('Page 2')
  await page.evaluate('endSending()')
  // A single press after the sending leads to Page 1. Had the earlier ones been saved up, they
  // would have led further.
  await back()
  await isInFront('Page 1')
})

test('back goes through a foreign page, and is never dead after it', async () => {
  const foreign = (number: number) => page.frameLocator('iframe').getByText(`Foreign ${number}`)
  await tap('page')
  await isInFront('Page 2')
  await tap('frame')
  // Three clicks lead from 1 to 4 inside the frame, and each adds an entry to the history that the
  // frame shares with the app.
  for (const number of [1, 2, 3]) await foreign(number).click()
  await foreign(4).waitFor()
  await back()
  await foreign(3).waitFor()
  // The arrow closes the frame while entries of the foreign pages still lie in the history. The
  // next press of back must nevertheless reach Page 1 and not be used up on one of them.
  await tap('arrow')
  await isInFront('Page 2')
  await pause(300)
  await back()
  await isInFront('Page 1')
  await back()
  await page.waitForURL('/before')
})

test('after a reload the app begins at its first page, and back leaves it at once', async () => {
  await tap('page')
  await isInFront('Page 2')
  // The reload keeps the browser's history, including what Page 2 added, but the app starts again
  // at Page 1. One press must then be enough to reach `/before`.
  await page.reload()
  await isInFront('Page 1')
  await pause(100)
  await back()
  await page.waitForURL('/before')
})

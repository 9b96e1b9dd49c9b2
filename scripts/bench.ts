import { type CDPSession, chromium, type Page } from 'playwright-core'
import { createServer } from 'vite'
import { SandboxControl } from '../journeys/support/sandbox'
import { startSandbox } from '../sandbox/server'
import { buildAppWhenChanged } from './build'
import { provideChromium } from './chromium'

interface Phone {
  page: Page
  /** The browser's own measuring tools. */
  tools: CDPSession
  origin: string
}

/** One line each: what was measured, and how much it was. */
type Figures = Record<string, string>

const megabyte = 1_048_576

/** Milliseconds until the first paint, and what has been spent by the time the page after the splash stands. */
async function startOnSlowPhone({ page, tools, origin }: Phone): Promise<Figures> {
  let bytes = 0
  await tools.send('Network.enable')
  await tools.send('Performance.enable')
  tools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength
  })
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 6 })
  const throughput = 1_600_000 / 8
  await tools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  })
  await page.goto(origin)
  await page.locator('#splash').waitFor({ state: 'detached' })
  const bytesUpToPage = bytes
  const { metrics } = await tools.send('Performance.getMetrics')
  const metric = (name: string) => metrics.find((one) => one.name === name)?.value ?? Number.NaN
  const painted = await page.evaluate<number>(`performance.getEntriesByName('first-contentful-paint')[0].startTime`)
  return {
    'First paint': `${painted.toFixed(0)} ms`,
    'Travelled up to the page after the splash': `${(bytesUpToPage / 1024).toFixed(0)} KB`,
    'Script time up to there': `${(metric('ScriptDuration') * 1000).toFixed(0)} ms`,
    'Script memory there': `${(metric('JSHeapUsedSize') / megabyte).toFixed(1)} MB`,
  }
}

/**
 * Runs in the page: scrolls to the end of all rows, however they arrive, and gives the frames on which the page has
 * worked for more than 50 ms. How fast this machine draws without a graphics card doesn't count.
 */
const scrollToEnd = `(async () => {
  const scroller = document.querySelector('[data-testid^=order_]').closest('.overflow-y-auto')
  const slow = []
  const note = (list) => slow.push(...list.getEntries().map(({ duration }) => duration))
  new PerformanceObserver(note).observe({ type: 'long-animation-frame' })
  for (let still = 0; still < 60; ) {
    await new Promise(requestAnimationFrame)
    const before = scroller.scrollTop
    scroller.scrollTop += 100
    still = scroller.scrollTop === before ? still + 1 : 0
  }
  return slow
})()`

/** Opens the orders of a buyer who has so many. */
async function openOrders({ page, origin }: Phone, orders: number) {
  const { preferences } = await new SandboxControl(origin).addTrader('ca', { parties: 25, orders })
  const localStorage = Object.entries(preferences).map(([name, value]) => ({ name, value }))
  await page.context().setStorageState({ cookies: [], origins: [{ origin, localStorage }] })
  await page.goto(origin)
  await page.getByTestId('tab_orders').tap()
}

async function scrollOrders(phone: Phone): Promise<Figures> {
  const { page, tools } = phone
  await openOrders(phone, 1000)
  await page.locator('[data-testid^=order_]').first().waitFor()
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const slow = await page.evaluate<number[]>(scrollToEnd)
  const rows = await page.locator('[data-testid^=order_]').count()
  return {
    [`Frames over 50 ms while ${rows} orders scroll by`]: String(slow.length),
    'The longest of them': `${Math.max(0, ...slow).toFixed(0)} ms`,
  }
}

/** Runs in the page: notes how long each key takes until its letter is seen. */
const watchKeys = `
  window.waits = []
  new PerformanceObserver((list) => {
    for (const { name, duration } of list.getEntries()) if (name === 'keydown') waits.push(duration)
  }).observe({ type: 'event', durationThreshold: 16 })`

/** In a search, and in an amount that becomes too large. */
async function typeOnSlowPhone(phone: Phone): Promise<Figures> {
  const { page, tools } = phone
  await page.addInitScript(watchKeys)
  await openOrders(phone, 25)
  const front = (id: string) => page.locator('section:not([inert])').getByTestId(id)
  const type = async (text: string) => {
    await tools.send('Emulation.setCPUThrottlingRate', { rate: 6 })
    await page.waitForTimeout(1500)
    await page.evaluate('waits.length = 0')
    await page.keyboard.type(text, { delay: 200 })
    await page.waitForTimeout(500)
    await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
    return `${await page.evaluate('Math.max(...waits)')} ms`
  }
  await front('add_new').tap()
  await front('select_agent_1').waitFor()
  await front('search').tap()
  const search = await type('kiran bansal')
  await front('iv_back').tap()
  await front('select_agent_1').tap()
  await front('btnContinue').tap()
  await front('etAmount').focus()
  return {
    'From a key to its letter, in a search': search,
    'The same in an amount': await type('99999999'),
  }
}

/** Runs in the page, which has the app's modules from the development server. */
const partiesInDatabase = `(async () => {
  const { DatabaseHelper } = await import('/src/backend/database/database-helper.ts')
  const timed = async (work) => {
    const start = performance.now()
    await work()
    return performance.now() - start
  }
  const rows = Array.from({ length: 5000 }, (_, n) => [String(n), 'Trader ' + n, 'Company ' + (n % 700), 'Nashik'])
  const insert = 'INSERT INTO user_agents_loaders_buyers_table (user_id, firstName, businessName, location)'
  const search = 'SELECT * FROM user_agents_loaders_buyers_table WHERE firstName LIKE ? OR businessName LIKE ? LIMIT 20'
  await DatabaseHelper.query('SELECT 1')
  return [
    await timed(() => DatabaseHelper.transaction([{ sql: insert + ' VALUES (?, ?, ?, ?)', rows }])),
    await timed(() => DatabaseHelper.query(search, ['%4999%', '%4999%'])),
  ]
})()`

async function searchLocalDatabase({ page }: Phone): Promise<Figures> {
  const server = await createServer({ server: { port: 0, hmr: false, watch: null }, logLevel: 'error' })
  await server.listen()
  await page.goto(`${server.resolvedUrls?.local[0]}icon.svg`)
  const [write = Number.NaN, search = Number.NaN] = await page.evaluate<number[]>(partiesInDatabase)
  await server.close()
  return {
    'Writing 5,000 parties': `${write.toFixed(0)} ms`,
    'Searching through them': `${search.toFixed(0)} ms`,
  }
}

/** Each gets a phone with nothing on it and a back end of its own. */
const measures: ((phone: Phone) => Promise<Figures>)[] = [
  startOnSlowPhone,
  scrollOrders,
  typeOnSlowPhone,
  searchLocalDatabase,
]

buildAppWhenChanged()
const browser = await chromium.launch({ executablePath: provideChromium() })
for (const measure of measures) {
  const sandbox = await startSandbox({ port: 0, staticFolder: 'dist', print: () => {} })
  const context = await browser.newContext({
    viewport: { width: 360, height: 740 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  const figures = await measure({ page, tools, origin: `http://localhost:${sandbox.port}` })
  for (const [name, amount] of Object.entries(figures)) console.log(`${name.padEnd(46)}${amount.padStart(8)}`)
  await context.close()
  await sandbox.close()
}
await browser.close()

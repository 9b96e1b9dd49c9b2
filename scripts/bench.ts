import { type CDPSession, chromium, type Page } from 'playwright-core'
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

/** Each gets a phone with nothing on it and a back end of its own. */
const measures: ((phone: Phone) => Promise<Figures>)[] = [startOnSlowPhone]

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
  for (const [name, amount] of Object.entries(figures)) console.log(`${name.padEnd(44)}${amount.padStart(9)}`)
  await context.close()
  await sandbox.close()
}
await browser.close()

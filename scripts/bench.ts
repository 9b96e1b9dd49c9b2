import { chromium } from 'playwright-core'
import { StaticFolder, startSandbox } from '../sandbox/server'
import { measureLocalDatabase } from './bench/local-database'
import { measureLongList } from './bench/long-list'
import { measurePages } from './bench/pages'
import type { Figure, Phone } from './bench/phone'
import { measureStart } from './bench/start'
import { measureTyping } from './bench/typing'
import { buildAppWhenChanged, sandboxApp } from './build'
import { provideChromium } from './chromium'

/** Each gets a phone with nothing on it and a back end of its own. `npm run bench -- pages` runs one of them. */
const measures: Record<string, (phone: Phone) => Promise<Figure[]>> = {
  start: measureStart,
  pages: measurePages,
  list: measureLongList,
  typing: measureTyping,
  database: measureLocalDatabase,
}

function print([name, amount, unit, most]: Figure) {
  const rounded = amount.toFixed(unit === '%' || unit === 'MB' ? 1 : 0)
  const aim = most === undefined ? '' : `  ${amount <= most ? '✓' : '✗'} at most ${most}`
  console.log(`${name.padEnd(54)}${rounded.padStart(6)} ${unit.padEnd(2)}${aim}`)
}

const [wanted] = process.argv.slice(3)
if (!process.env.APP_FOLDER) buildAppWhenChanged()
const app = new StaticFolder(process.env.APP_FOLDER ?? sandboxApp)
const browser = await chromium.launch({ executablePath: provideChromium() })
for (const [name, measure] of Object.entries(measures)) {
  if (wanted && wanted !== name) continue
  const sandbox = await startSandbox({ port: 0, app, print: () => {} })
  const context = await browser.newContext({
    viewport: { width: 360, height: 740 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  for (const figure of await measure({ page, tools, origin: `http://localhost:${sandbox.port}` })) print(figure)
  await context.close()
  await sandbox.close()
}
await browser.close()

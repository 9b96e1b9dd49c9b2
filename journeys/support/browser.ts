import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { buildApp } from '../../scripts/build'
import { provideChromium } from '../../scripts/chromium'

declare module 'vitest' {
  interface ProvidedContext {
    appFolder: string
    browser: string
  }
}

/** For each phone the browser draws an address bar that nobody sees, and these two pages of it took more than the app. */
const unseen = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup']

async function startBrowser() {
  const start = (...args: string[]) =>
    chromium.launchServer({ executablePath: provideChromium(), timeout: 120_000, args })
  // Only the last of these switches counts: what the driver switches off has to stand in it too.
  const plain = await start()
  const switchedOff = plain.process().spawnargs.find((word) => word.startsWith('--disable-features='))!
  await plain.close()
  return start([switchedOff, ...unseen].join())
}

/** One build and one browser for all journeys; each has a profile and a back end of its own. */
export default async function setUp({ provide }: TestProject) {
  const ownFolder = process.env.APP_FOLDER ? undefined : mkdtempSync(join(tmpdir(), 'zorvi-'))
  if (ownFolder) buildApp(ownFolder)
  const browser = await startBrowser()
  provide('appFolder', ownFolder ?? process.env.APP_FOLDER!)
  provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    if (ownFolder) rmSync(ownFolder, { recursive: true })
  }
}

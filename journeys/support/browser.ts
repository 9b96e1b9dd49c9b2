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

/** One build and one browser for all journeys; each has a profile and a back end of its own. */
export default async function setUp({ provide }: TestProject) {
  const ownFolder = process.env.APP_FOLDER ? undefined : mkdtempSync(join(tmpdir(), 'zorvi-'))
  if (ownFolder) buildApp(ownFolder)
  const browser = await chromium.launchServer({ executablePath: provideChromium(), timeout: 120_000 })
  provide('appFolder', ownFolder ?? process.env.APP_FOLDER!)
  provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    if (ownFolder) rmSync(ownFolder, { recursive: true })
  }
}

import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { provideChromium } from '../../scripts/chromium'
import { App, journey as base, expect, phone } from './app'
import type { SandboxControl } from './sandbox'

/** A phone whose battery may die: a browser of its own, which finds again only what has reached the disk. */
export class MortalPhone {
  private readonly disk = mkdtempSync(join(tmpdir(), 'zorvi-'))
  private app: App | undefined

  constructor(
    private readonly sandbox: SandboxControl,
    private readonly journey: string,
  ) {}

  async switchOn() {
    const settings = { ...phone, baseURL: this.sandbox.origin, executablePath: provideChromium(), timeout: 120_000 }
    const context = await chromium.launchPersistentContext(this.disk, settings)
    this.app = await App.openOn(context, this.sandbox, this.journey)
    return this.app
  }

  /**
   * The more an app writes into its `localStorage`, the longer the browser waits before it brings that to the disk. After
   * this it doesn't for minutes.
   */
  async slowDown() {
    const much = 'much '.repeat(200_000)
    await this.app!.page.evaluate((text) => localStorage.setItem('much', text), much)
    const folder = join(this.disk, 'Default/Local Storage/leveldb')
    const isWritten = () => readdirSync(folder).some((file) => readFileSync(join(folder, file)).includes('much much'))
    await expect.poll(isWritten).toBe(true)
  }

  /** The browser ends in good order, and writes down what it holds. */
  readonly switchOff = () => this.app?.context.close()

  /** Without a word to any of the browser's processes. */
  async die() {
    const { context } = this.app!
    const tools = await context.browser()!.newBrowserCDPSession()
    const { processInfo } = await tools.send('SystemInfo.getProcessInfo')
    const dead = context.waitForEvent('close')
    process.kill(-processInfo.find(({ type }) => type === 'browser')!.id, 'SIGKILL')
    await dead
  }

  async throwAway() {
    await this.switchOff()
    rmSync(this.disk, { recursive: true, force: true, maxRetries: 5 })
  }
}

export const journey = base.extend<{ mortalPhone: MortalPhone }>({
  mortalPhone: async ({ sandbox, task }, use) => {
    const mortalPhone = new MortalPhone(sandbox, task.name)
    await use(mortalPhone)
    await mortalPhone.throwAway()
  },
})

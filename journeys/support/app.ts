import { type BrowserContext, chromium, type Page } from 'playwright-core'
import { test as base, inject } from 'vitest'
import { StaticFolder, startSandbox } from '../../sandbox/server'
import { imitateBackButton } from './browser-back'
import { stretchLongWaits } from './long-waits'
import { SandboxControl, type TraderWish } from './sandbox'

export { expect } from 'vitest'

const browser = chromium.connect(inject('browser'))

/** Opened once, for all journeys: a file is packed at its first request, and that takes its time. */
const builtApp = new StaticFolder(inject('appFolder'))

interface SignIn extends TraderWish {
  language?: string
}

/** A cheap phone, as the browser plays it. */
export const phone = {
  viewport: { width: 360, height: 740 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'en-IN',
  // Whatever moves is drawn sixty times a second, and takes that time from all other journeys.
  reducedMotion: 'reduce',
  // Many a clock is set to elsewhere: days are India's all the same.
  timezoneId: 'Asia/Dubai',
  // Nothing travels far here: packing would only take time.
  extraHTTPHeaders: { 'accept-encoding': 'identity' },
} as const

/** The app on one trader's phone. */
export class App {
  readonly errors: Error[] = []

  private constructor(
    readonly sandbox: SandboxControl,
    readonly context: BrowserContext,
    public page: Page,
    private readonly journey: string,
    private readonly origin: string,
  ) {
    context.on('weberror', (event) => this.errors.push(event.error()))
    // The steered clock hands what fails in a timer to the console. The browser's own lines there have no arguments; of
    // them only what the page's policy refuses is a fault of the app.
    context.on('console', (line) => {
      const isOurs = line.args().length > 0 || line.text().includes('Content Security Policy')
      if (line.type() === 'error' && isOurs) this.errors.push(new Error(line.text()))
    })
  }

  /** `origin` is where the app lies; the sandbox serves it too. */
  static async onNewPhone(sandbox: SandboxControl, journey: string, origin = sandbox.origin) {
    return App.openOn(await (await browser).newContext({ ...phone, baseURL: origin }), sandbox, journey, origin)
  }

  static async openOn(context: BrowserContext, sandbox: SandboxControl, journey: string, origin = sandbox.origin) {
    context.setDefaultTimeout(120_000)
    await context.addInitScript(imitateBackButton)
    const page = await context.newPage()
    await page.clock.install()
    await context.addInitScript(stretchLongWaits)
    return new App(sandbox, context, page, journey, origin)
  }

  /** Puts settings on the phone before the app is opened: exact keys, values as they are. */
  async store(preferences: Record<string, unknown>) {
    await this.storeTexts(Object.entries(preferences).map(([key, value]) => [key, JSON.stringify(value)]))
  }

  /** A new trader with that much to his name, signed in on this phone. Call it before `open`. */
  async signIn(role: 'ca' | 'la', { language = 'en', ...wish }: SignIn = {}) {
    const trader = await this.sandbox.addTrader(role, wish)
    await this.storeTexts(Object.entries({ ...trader.preferences, languageCode: JSON.stringify(language) }))
    return trader
  }

  private async storeTexts(entries: [string, string][]) {
    const localStorage = entries.map(([name, value]) => ({ name, value }))
    await this.context.setStorageState({ cookies: [], origins: [{ origin: this.origin, localStorage }] })
  }

  /** Opens the app, with a link's query where one is given. The two seconds of the splash are over by then. */
  async open(query = '') {
    await this.passTime(2000)
    await this.page.goto(`/${query}`)
    await this.page.locator('#splash').waitFor({ state: 'detached' })
  }

  /** Another app comes to the front. */
  async leaveForAnotherApp() {
    await this.page.evaluate(() => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: 'hidden' })
      document.dispatchEvent(new Event('visibilitychange'))
    })
  }

  /** The phone has thrown the page away, and he comes back to the app. */
  async comeBackToNothing(query = '') {
    await this.page.close()
    this.page = await this.context.newPage()
    await this.open(query)
  }

  /**
   * The page's clock jumps on; whatever was due meanwhile happens now. What takes two seconds or more, such as a message,
   * takes 45 seconds longer otherwise.
   */
  async passTime(milliseconds: number) {
    await this.page.clock.fastForward(milliseconds)
    const passWaits = `window.passLongWaits?.(${milliseconds})`
    // A page that is left by it has no more waits.
    await Promise.all(this.context.pages().map((page) => page.evaluate(passWaits).catch(() => {})))
  }

  /** For what must not come: the page has had its turn for a while, by its own clock, which a busy machine holds up too. */
  async rest() {
    await this.page.evaluate(() => new Promise((later) => setTimeout(later, 1000)))
  }

  find(testId: string) {
    return this.page.getByTestId(testId)
  }

  tap(testId: string) {
    return this.find(testId).tap()
  }

  /** The phone's back button. On the last page it leaves the app, and with it the script that has been called. */
  async back() {
    await this.page.evaluate('pressBack()').catch(() => {})
  }

  /** Into test-results/, for whoever wants to see what a trader sees. */
  async screenshot(name: string) {
    await this.page.screenshot({ path: `test-results/${`${this.journey} ${name}`.replace(/\W+/g, '-')}.png` })
  }
}

/** Of the pages that lie on one another, only the one in front takes a tap. */
export const frontPage = (app: App) => app.page.locator('[data-front=true]')

export const front = (app: App, testId: string | RegExp) => frontPage(app).getByTestId(testId)

const photo = {
  name: 'photo.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" width="90" height="120"><path fill="green" d="M0 0h90v120H0z"/></svg>',
  ),
}

/** Picks a file where the app asks for one: a photo from the gallery, if nothing else is said. */
export async function pickFile(app: App, file = photo, testId = 'ivGalleryView') {
  const chooser = app.page.waitForEvent('filechooser')
  await front(app, testId).tap()
  await (await chooser).setFiles(file)
}

interface Fixtures {
  sandbox: SandboxControl
  app: App
  /** A second phone on the same back end, for the trader on the other side. */
  otherApp: App
}

type Use = (app: App) => Promise<void>

async function onPhone(sandbox: SandboxControl, task: { name: string; result?: { state: string } }, use: Use) {
  const app = await App.onNewPhone(sandbox, task.name)
  await use(app)
  if (task.result?.state === 'fail') await app.screenshot('failed')
  await app.context.close()
  if (app.errors.length) throw new AggregateError(app.errors, `The page has failed: ${app.errors.join(', ')}`)
}

/** A test that uses the built app as a trader would, with a phone and a back end of its own. */
export const journey = base.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads from the braces what a fixture needs.
  sandbox: async ({}, use) => {
    const server = await startSandbox({ port: 0, app: builtApp, print: () => {} })
    await use(new SandboxControl(`http://localhost:${server.port}`))
    await server.close()
  },
  app: ({ sandbox, task }, use) => onPhone(sandbox, task, use),
  otherApp: ({ sandbox, task }, use) => onPhone(sandbox, task, use),
})

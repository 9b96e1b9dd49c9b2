import puppeteer, { type ElementHandle } from 'puppeteer-core'
import { expect, vi } from 'vitest'
import { provideFirefox } from '../../scripts/firefox'
import type { Trader } from './main-road'

/** Runs in the page. Nobody sees the phone's chooser for files: a photo is chosen at once. */
function choosePhoto() {
  HTMLInputElement.prototype.click = function () {
    const photo = '<svg xmlns="http://www.w3.org/2000/svg" width="90" height="120"><path d="M0 0h90v120H0z"/></svg>'
    const chosen = new DataTransfer()
    chosen.items.add(new File([photo], 'photo.svg', { type: 'image/svg+xml' }))
    this.files = chosen.files
    this.dispatchEvent(new Event('change'))
  }
}

/** Runs in the page: what a finger would hit there, once it can be touched. */
function findTarget(testId: string) {
  const found = [...document.querySelectorAll(`[data-front=true] [data-testid^=${testId}]`)].find(
    (element) => element.checkVisibility() && !element.matches(':disabled'),
  )
  if (!found) return
  found.scrollIntoView({ block: 'center', behavior: 'instant' })
  const { x, y, width, height } = found.getBoundingClientRect()
  return found.contains(document.elementFromPoint(x + width / 2, y + height / 2)) ? found : undefined
}

function typeInto(field: Element, text: string) {
  ;(field as HTMLInputElement).value = text
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
}

const readFront = () => document.querySelector('[data-front=true]')?.textContent

/** A trader with Firefox on his phone. */
export async function startFirefox(address: string) {
  const browser = await puppeteer.launch({
    browser: 'firefox',
    executablePath: provideFirefox(),
    defaultViewport: null,
    timeout: 120_000,
    args: ['--width=450', '--height=800'],
    // One turn of the wheel is one press of back, which skips entries as the phone's key does.
    extraPrefsFirefox: { 'mousewheel.default.action': 2, 'ui.prefersReducedMotion': 1 },
  })
  const [page] = await browser.pages()
  if (!page) throw new Error('Firefox has opened no page')
  page.setDefaultTimeout(120_000)
  const errors: Error[] = []
  // What the driver stumbles over on a page that goes comes without a place in the app.
  page.on('pageerror', (error) => {
    if (error instanceof Error && error.stack?.includes(address)) errors.push(error)
  })
  await page.evaluateOnNewDocument(choosePhoto)

  const touch = async (testId: string) => {
    const look = async () =>
      (await page.evaluateHandle(findTarget, testId)).asElement() as ElementHandle<Element> | null
    const target = await vi.waitUntil(look, { timeout: 120_000 })
    await target.click()
    return target
  }
  const trader: Trader = {
    open: async () => void (await page.goto(address, { waitUntil: 'domcontentloaded' })),
    tap: async (testId) => void (await touch(testId)),
    fill: async (testId, text) => (await touch(testId)).evaluate(typeInto, text),
    pickPhoto: async () => void (await touch('ivGalleryView')),
    reads: (text) => expect.poll(() => page.evaluate(readFront)).toContain(text),
    back: () => page.mouse.wheel({ deltaY: 100 }),
    countPages: () => page.$$eval('[data-front]', (pages) => pages.length),
  }
  return { browser, errors, trader }
}

import { SandboxControl } from '../../journeys/support/sandbox'
import { type Figure, type Phone, slowDown, startSignedIn } from './phone'

interface Fling {
  frames: number
  /** Milliseconds of each frame on which the page has worked for more than 50. */
  slow: number[]
}

/**
 * Runs in the page: scrolls to the end of all rows, however they arrive, as fast as a thumb flings them. How fast this
 * machine draws without a graphics card doesn't count.
 */
const fling = `(async () => {
  const scroller = document.querySelector('[data-testid^=order_]').closest('.overflow-y-auto')
  const slow = []
  const note = (list) => slow.push(...list.getEntries().map(({ duration }) => duration))
  new PerformanceObserver(note).observe({ type: 'long-animation-frame' })
  let frames = 0
  for (let still = 0, last = performance.now(); still < 60; frames++) {
    const now = await new Promise(requestAnimationFrame)
    const before = scroller.scrollTop
    scroller.scrollTop += 6 * (now - last)
    last = now
    still = scroller.scrollTop === before ? still + 1 : 0
  }
  return { frames, slow }
})()`

/** Runs in the page: he has changed something in another window, and comes back to this one. */
const change = `(() => {
  dispatchEvent(new StorageEvent('storage', { key: 'changed' }))
  for (const value of ['hidden', 'visible']) {
    Object.defineProperty(document, 'visibilityState', { configurable: true, value })
    document.dispatchEvent(new Event('visibilitychange'))
  }
})()`

/** How often the list is asked for until nothing more comes of it. */
async function countRequests({ page, origin }: Phone) {
  const sandbox = new SandboxControl(origin)
  const count = async () => (await sandbox.requests({ operation: 'getAllOrders' })).length
  const before = await count()
  await page.evaluate(change)
  for (let last = -1, now = before; now !== last; now = await count()) {
    last = now
    await page.waitForTimeout(3000)
  }
  return (await count()) - before
}

export async function measureLongList(phone: Phone): Promise<Figure[]> {
  const { page } = phone
  await startSignedIn(phone, { parties: 25, orders: 1000 })
  await page.getByTestId('tab_orders').tap()
  await page.locator('[data-testid^=order_]').first().waitFor()
  await slowDown(phone)
  await page.waitForTimeout(2000)
  const { frames, slow } = await page.evaluate<Fling>(fling)
  const rows = await page.locator('[data-testid^=order_]').count()
  return [
    [`Frames over 50 ms while ${rows} orders fly by`, (100 * slow.length) / frames, '%', 1],
    ['The longest of them', Math.max(0, ...slow), 'ms', 150],
    ['Requests for the list after he has changed something', await countRequests(phone), '', 5],
  ]
}

import { type Figure, middleOf, type Phone, slowDown, startSignedIn } from './phone'

/** Runs in the page: milliseconds from the next tap until a page with its title bar stands in the picture. */
const nextPage = `new Promise((shown) => {
  let tapped = 0
  addEventListener('click', ({ timeStamp }) => (tapped = timeStamp), { capture: true, once: true })
  const before = new Set(document.querySelectorAll('#app > section'))
  const pages = new MutationObserver(() => {
    const page = [...document.querySelectorAll('#app > section')].find((one) => !before.has(one))
    if (!page?.querySelector('header')) return
    pages.disconnect()
    // When the next frame begins, this one is in sight.
    requestAnimationFrame(() => requestAnimationFrame(() => shown(performance.now() - tapped)))
  })
  pages.observe(document.body, { childList: true, subtree: true })
})`

/** The same button takes a second tap only after a while, and the phone has nothing left to do by then. */
const rest = 2000

/** Two pages that are opened all day, each from its tab. */
const ways = {
  'The details of an order': { tab: 'tab_orders', button: '[data-testid^=order_]' },
  'The phone book': { tab: 'tab_counterparties', button: '[data-testid=add_new] button' },
}

const starts = 3
const timesAgain = 3

/** How long a tap waits for the next page, at its first time after a start and later. */
export async function measurePages(phone: Phone): Promise<Figure[]> {
  const { page, tools } = phone
  const figures: Figure[] = []
  await startSignedIn(phone, { parties: 25, orders: 30 })
  for (const [name, { tab, button }] of Object.entries(ways)) {
    const first: number[] = []
    const again: number[] = []
    for (let start = 0; start < starts; start++) {
      await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
      await page.reload()
      await page.getByTestId(tab).tap()
      const opener = page.locator(`${button}:visible`).first()
      await opener.waitFor()
      await slowDown(phone)
      for (let time = 0; time <= timesAgain; time++) {
        await page.waitForTimeout(rest)
        const shown = page.evaluate<number>(nextPage)
        await opener.tap({ position: { x: 12, y: 12 } })
        ;(time === 0 ? first : again).push(await shown)
        await page.waitForTimeout(rest)
        await page.locator('[data-front=true]').getByTestId('back').tap()
      }
    }
    figures.push(
      [`${name} after a tap, the first time`, middleOf(first), 'ms', 300],
      [`${name} after a tap, later`, middleOf(again), 'ms', 200],
    )
  }
  return figures
}

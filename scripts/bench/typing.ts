import { type Figure, type Phone, slowDown, startSignedIn } from './phone'

/** Runs in the page: notes how long each key takes until its letter is seen. */
const watchKeys = `
  window.waits = []
  new PerformanceObserver((list) => {
    for (const { name, duration } of list.getEntries()) if (name === 'keydown') waits.push(duration)
  }).observe({ type: 'event', durationThreshold: 16 })`

/** In a search, and in an amount that becomes too large. */
export async function measureTyping(phone: Phone): Promise<Figure[]> {
  const { page, tools } = phone
  const front = (id: string) => page.locator('[data-front=true]').getByTestId(id)
  const type = async (text: string) => {
    await slowDown(phone)
    await page.waitForTimeout(1500)
    await page.evaluate('waits.length = 0')
    await page.keyboard.type(text, { delay: 200 })
    await page.waitForTimeout(500)
    await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
    return page.evaluate<number>('Math.max(...waits)')
  }
  await page.addInitScript(watchKeys)
  await startSignedIn(phone, { parties: 25, orders: 25 })
  await page.getByTestId('tab_orders').tap()
  await front('add_new').tap()
  await front('select_agent_1').waitFor()
  await front('search').tap()
  const search = await type('kiran bansal')
  await front('iv_back').tap()
  await front('select_agent_1').tap()
  await front('btnContinue').tap()
  await front('etAmount').focus()
  return [
    ['From a key to its letter in a search, at worst', search, 'ms', 60],
    ['The same in an amount', await type('99999999'), 'ms', 60],
  ]
}

import { expect, journey } from './support/app'
import { startFirefox } from './support/firefox'
import { walkMainRoad } from './support/main-road'

journey('a buyer walks the main road in Firefox', async ({ sandbox, onTestFinished }) => {
  const { mobile } = await sandbox.addTrader('ca', { parties: 1 })
  const { browser, trader, errors } = await startFirefox(sandbox.origin)
  onTestFinished(() => browser.close())
  await walkMainRoad(trader, mobile)
  expect(errors).toEqual([])
})

journey(
  'who enters the address again in the open tab loses no page to the back key',
  async ({ sandbox, onTestFinished }) => {
    const { preferences } = await sandbox.addTrader('ca')
    const { browser, trader, errors } = await startFirefox(sandbox.origin)
    onTestFinished(() => browser.close())
    await trader.open()
    const [page] = await browser.pages()
    await page!.evaluate((stored) => Object.assign(localStorage, stored), { ...preferences, languageCode: '"en"' })
    for (let start = 0; start < 2; start++) {
      await trader.open()
      for (const tab of ['orders', 'payments', 'market', 'counterparties', 'home']) await trader.tap(`tab_${tab}`)
    }
    // More than there are spare entries in the browser's history.
    const pages = [
      'profile',
      'kyc_details',
      'kyc_help',
      'referral_details',
      'mandi_mandiwise_rate',
      'bank_details_view',
    ]
    for (const [index, name] of pages.entries()) {
      const data = `/?screenName=${name}`
      await page!.evaluate((data) => navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data })), data)
      await expect.poll(trader.countPages).toBe(index + 2)
    }
    for (const left of [6, 5, 4, 3, 2, 1]) {
      await trader.back()
      await expect.poll(trader.countPages).toBe(left)
    }
    expect(errors).toEqual([])
  },
)

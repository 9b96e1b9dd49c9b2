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

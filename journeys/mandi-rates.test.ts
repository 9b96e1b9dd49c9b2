import { expect, front, frontPage, journey } from './support/app'
import { leaveFor } from './support/steps'

const commodityRow = /^commodity_rate_/

journey('a buyer looks up what onions cost, where, and since when', async ({ app }) => {
  await app.signIn('ca')
  await app.open()
  await app.tap('mandi_mandiwise_rate')
  await front(app, commodityRow).first().waitFor()
  await front(app, 'search').tap()
  await front(app, 'etSearch').fill('onion')
  await app.passTime(1100)
  await frontPage(app).getByText('Search Results (01)').waitFor()
  await front(app, commodityRow).tap()

  const mandis = front(app, 'mandi_rate')
  await mandis.first().waitFor()
  await front(app, 'sort_mandis').tap()
  await front(app, 'sort_mandis').waitFor({ state: 'detached' })
  await frontPage(app).getByRole('button', { name: 'Highest price' }).tap()
  await front(app, 'sort_mandis').getByText('Highest price').waitFor()
  await front(app, 'etSearch').fill('Lasal')
  await app.passTime(1100)
  await frontPage(app).getByText('Searched Mandis').waitFor()
  expect(await mandis.count()).toBe(1)
  const [today] = /₹[\d,]+/.exec(await mandis.innerText())!
  await mandis.tap()

  await front(app, 'price_chart').waitFor()
  const actual = frontPage(app).locator('dd').last()
  expect(await actual.textContent()).toBe(today)
  await front(app, 'price_chart').press('ArrowLeft')
  const before = frontPage(app).locator('li').nth(1)
  expect(await before.textContent()).toContain(await actual.textContent())

  for (const screen of ['mandi_rate', 'ivCancel', 'search', 'mandi_mandiwise_rate']) {
    await app.back()
    await front(app, screen).first().waitFor()
  }
})

journey('a link leads to the rates once, and back leads home', async ({ app, sandbox }) => {
  const commodity = { commodity_id: 2, commodity_name: 'Onion', commodity_default_name: 'Onion' }
  const id = encodeURIComponent(JSON.stringify(commodity))
  await app.signIn('la')
  await app.open(`?screenName=mandi_commoditywise_rate&id=${id}`)
  await front(app, 'view_mandi_rate_footer').getByText('Sell Onion at best prices').waitFor()
  await frontPage(app).getByText('60 Mandis').first().tap()
  await app.back()
  await front(app, 'mandi_mandiwise_rate').waitFor()
  await app.open()
  await front(app, 'mandi_mandiwise_rate').waitFor()
  await app.passTime(1000)
  expect(await sandbox.requests({ path: '/commodity/mandidetail' })).toHaveLength(1)
})

journey(
  'rates that do not come can be asked for again, and come by themselves with the connection',
  async ({ app, sandbox }) => {
    await app.signIn('ca')
    await app.open()
    const end = await sandbox.rule({ service: 'MANDI_RATE', status: 500 })
    await app.tap('mandi_mandiwise_rate')
    await frontPage(app).getByRole('button', { name: 'Try Again' }).waitFor()
    await end()
    await frontPage(app).getByRole('button', { name: 'Try Again' }).tap()
    await front(app, commodityRow).first().tap()
    await front(app, 'mandi_rate').first().waitFor()
    await app.back()

    await app.context.setOffline(true)
    await front(app, commodityRow).nth(1).tap()
    await front(app, 'view_no_internet_screen').waitFor()
    await app.context.setOffline(false)
    await front(app, 'mandi_rate').first().waitFor()
  },
)

journey("on the next day, and without a network, yesterday's rates aren't called today's", async ({ app }) => {
  await app.signIn('ca')
  await app.open()
  await app.tap('mandi_mandiwise_rate')
  await front(app, commodityRow).first().tap()
  await front(app, 'mandi_rate').first().tap()
  await frontPage(app).getByText("Today's Rate").waitFor()
  await app.context.setOffline(true)
  await leaveFor(app, 24 * 3_600_000)
  await frontPage(app).getByText("Today's Rate").waitFor({ state: 'detached' })
  expect(await frontPage(app).getByText("Yesterday's Rate", { exact: true }).count()).toBe(1)
})

import { type App, expect, front, frontPage, journey } from './support/app'
import { leaveFor, tapIfThere } from './support/steps'

const names = (app: App) => app.find('tv_party_name')

const scrollBy = (app: App, distance: number) =>
  names(app)
    .first()
    .evaluate((name, pixels) => name.closest('.overflow-y-auto')!.scrollBy(0, pixels), distance)

journey('after a page that failed, a little scrolling asks for it again', async ({ app, sandbox }) => {
  const path = '/account/filter/la'
  await app.signIn('ca', { parties: 45 })
  await app.open()
  await app.tap('tab_counterparties')
  await expect.poll(() => names(app).count()).toBeGreaterThan(10)
  const endFailure = await sandbox.rule({ service: 'APP', path, status: 500 })
  await expect.poll(() => scrollBy(app, 5000).then(() => names(app).count())).toBe(20)
  await app.page.getByRole('button', { name: 'Try Again' }).waitFor()
  await scrollBy(app, 5000)
  await app.rest()
  await endFailure()
  const asked = (await sandbox.requests({ path })).length
  await scrollBy(app, -200)
  await app.rest()
  expect(await sandbox.requests({ path })).toHaveLength(asked)
  await scrollBy(app, 200)
  await expect.poll(() => names(app).count()).toBeGreaterThan(20)
})

/** The first order that begins in his window, and how far down. */
const look = (app: App) =>
  app.page.evaluate(() => {
    const orders = [...document.querySelectorAll<HTMLElement>('[data-testid^=order_]')]
    const places = orders.map((order) => ({ id: order.dataset.testid!, top: order.getBoundingClientRect().top }))
    return places.find(({ top }) => top > 150)!
  })

async function readToEnd(app: App, count: number) {
  const orders = app.page.getByTestId(/^order_/)
  const goOn = () => orders.last().scrollIntoViewIfNeeded()
  await expect.poll(() => goOn().then(() => orders.count())).toBe(count)
  return orders
}

journey('orders that come in above leave him where he reads', async ({ app, sandbox }) => {
  const { token, user_id } = await app.signIn('ca', { parties: 1, orders: 40 })
  const ask = async (path: string, init?: RequestInit) => {
    const headers = { authorization: `Token ${token}` }
    return (await fetch(`${sandbox.origin}/services/app/${path}`, { ...init, headers })).json()
  }
  const [party] = (await ask('account/filter/la?page=1')).data.results
  const today = new Date().toISOString().slice(0, 10)
  const order = { ca_id: user_id, la_id: party.user_id, creator_role: 'ca', commodity: '2', received_date: today }
  await app.open()
  await app.tap('tab_orders')
  const orders = await readToEnd(app, 40)
  await orders.nth(10).scrollIntoViewIfNeeded()
  // Rows are drawn in groups of eight: one after the other the first in his window has each place in its group.
  for (let count = 41; count <= 49; count++) {
    const { id, top } = await look(app)
    await ask('v2/order/create/new', {
      method: 'POST',
      body: JSON.stringify({ ...order, total_amount: `${count}000` }),
    })
    await leaveFor(app, 31 * 60_000)
    await expect.poll(() => orders.count()).toBe(count)
    await app.rest()
    const place = (await front(app, id).boundingBox())!
    expect(Math.abs(place.y - top), `${id}, ${count} orders`).toBeLessThan(2)
  }
})

journey(
  'who is back on a tab and reads on before the newer list is there stays where he reads',
  async ({ app, sandbox }) => {
    const operation = 'getAllOrders'
    await app.signIn('ca', { parties: 1, orders: 60 })
    await app.open()
    await app.tap('tab_orders')
    const orders = await readToEnd(app, 60)
    await app.tap('tab_home')
    const letGo = await sandbox.rule({ service: 'GRAPHQL', operation, hold: true })
    const asked = (await sandbox.requests({ operation })).length
    await app.tap('tab_orders')
    await expect.poll(() => sandbox.requests({ operation })).toHaveLength(asked + 1)
    await orders.nth(45).scrollIntoViewIfNeeded()
    const { id, top } = await look(app)
    await letGo()
    await app.rest()
    expect(Math.abs((await front(app, id).boundingBox())!.y - top)).toBeLessThan(2)
  },
)

journey(
  'who reads far down is told that his orders are old, and brings them up to date there',
  async ({ app, sandbox }) => {
    const operation = 'getAllOrders'
    await app.signIn('ca', { parties: 1, orders: 100 })
    await app.open()
    await app.tap('tab_orders')
    const orders = await readToEnd(app, 100)
    await orders.nth(50).scrollIntoViewIfNeeded()
    const { id, top } = await look(app)
    const endFailure = await sandbox.rule({ service: 'GRAPHQL', operation, status: 500 })
    await leaveFor(app, 31 * 60_000)
    const tryAgain = app.page.getByRole('button', { name: 'Try Again' })
    await tryAgain.waitFor()
    await endFailure()
    const asked = (await sandbox.requests({ operation })).length
    await expect.poll(() => tapIfThere(tryAgain).then(() => tryAgain.count())).toBe(0)
    await app.rest()
    expect(Math.abs((await front(app, id).boundingBox())!.y - top)).toBeLessThan(2)
    expect((await sandbox.requests({ operation })).length - asked).toBeLessThanOrEqual(3)
  },
)

journey.for([
  { list: 'mandis', service: 'MANDI_RATE', way: ['mandi_mandiwise_rate', /^commodity_rate_/], row: 'mandi_rate' },
  {
    list: "a supplier's other offers",
    service: 'DS_FEED',
    way: ['tab_market', /^cv_supply_tap /],
    row: 'iv_commodity',
  },
] as const)(
  'that $list are old stands below what stays above them',
  async ({ service, way, row }, { app, sandbox }) => {
    await app.signIn('ca')
    await app.open()
    for (const id of way) await front(app, id).first().tap()
    await front(app, row).nth(2).waitFor()
    await sandbox.rule({ service, status: 500 })
    await leaveFor(app, 31 * 60_000)
    const tryAgain = frontPage(app).getByRole('button', { name: 'Try Again' }).last()
    await tryAgain.waitFor()
    await front(app, row)
      .last()
      .evaluate((last) => last.scrollIntoView())
    const isInReach = tryAgain.evaluate((button) => {
      const { x, y, width, height } = button.getBoundingClientRect()
      return button.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
    expect(await isInReach).toBe(true)
  },
)

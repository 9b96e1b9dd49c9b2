import type { Request } from 'playwright-core'
import { type App, expect, front, frontPage, journey } from './support/app'
import type { TraderWish } from './support/sandbox'
import { recordPayment, tapAgain } from './support/steps'

/** Something that a trader changes, after which no place may go on saying what was before. */
interface Change {
  name: string
  role: 'ca' | 'la'
  has: TraderWish
  /** What he taps from the home screen to the page on which he begins it. */
  way: readonly string[]
  /** Up to where he is back on that page, or on one below it. */
  make: (app: App) => Promise<unknown>
}

const tabs = ['home', 'market', 'counterparties', 'orders', 'payments'].map((name) => `tab_${name}`)

/** A notification is tapped while the app is open. */
const tapNotification = (app: App, query: string) =>
  app.page.evaluate(
    (link) => navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data: link })),
    `${app.sandbox.origin}/?${query}`,
  )

async function describeOrder(app: App) {
  await frontPage(app).getByText('ADD SUPPLIER').waitFor()
  await front(app, 'select_agent_1').tap()
  await front(app, 'add_photo').waitFor()
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await tapAgain(app, 'btnContinue')
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('Order Added').waitFor()
}

async function addSupplier(app: App) {
  const add = app.find('add_new').last().getByRole('button')
  await add.tap()
  await app.find('add_1').waitFor()
  await app.passTime(1500)
  await add.tap()
  await front(app, 'phone_text').fill('9000000011')
  await front(app, 'add_agent').tap()
  await front(app, 'add_this_contact').tap()
  await app.page.getByText('Supplier added successfully').waitFor()
}

const changes: Change[] = [
  {
    name: 'an order that a notification asked for while his orders were in front',
    role: 'ca',
    has: { parties: 2, orders: 3 },
    way: ['tab_orders'],
    make: async (app) => {
      await tapNotification(app, 'screenName=create_order')
      await describeOrder(app)
    },
  },
  {
    name: 'a payment that is recorded from an order',
    role: 'la',
    has: { parties: 2, orders: 4 },
    way: ['tab_counterparties', 'select_agent_1', 'order_'],
    make: async (app) => {
      await front(app, 'record_payment').tap()
      await recordPayment(app)
      await app.page.getByText('Payment added successfully').waitFor()
    },
  },
  {
    name: 'his first supplier, whom he adds where he picks one',
    role: 'ca',
    has: {},
    way: ['tab_home'],
    make: async (app) => {
      await front(app, 'ezorvi_create').tap()
      await front(app, 'ezorvi_type_commission').tap()
      await front(app, 'confirm').tap()
      await addSupplier(app)
      await app.back()
      await front(app, 'ezorvi_type_commission').waitFor()
      await app.back()
      await frontPage(app).getByText('EXIT AND YES').tap()
    },
  },
  {
    name: 'an order that he cancels',
    role: 'ca',
    has: { parties: 1, orders: 2 },
    way: ['tab_counterparties', 'select_agent_1', 'order_'],
    make: async (app) => {
      await front(app, 'withdraw_order').tap()
      await front(app, 'yes').tap()
      await front(app, 'dues').waitFor()
    },
  },
]

/** What he reads on the page in front. */
const read = (app: App) => frontPage(app).locator('main').first().innerText()

/** Gives what waits until all that the page has asked for is there, but for news, which may never come. */
function followRequests({ page }: App) {
  const open = new Set<Request>()
  page.on('request', (request) => void (request.url().includes('/push/') || open.add(request)))
  page.on('requestfinished', (request) => void open.delete(request))
  page.on('requestfailed', (request) => void open.delete(request))
  return async () => {
    do await page.waitForTimeout(400)
    while (open.size > 0)
  }
}

async function walk(app: App, way: readonly string[]) {
  for (const step of way) {
    await app.passTime(1500)
    await front(app, new RegExp(`^${step}`))
      .first()
      .tap()
  }
}

/** The same trader on a second phone, with what the first one has kept. */
async function takeOver(app: App, other: App) {
  const { origins } = await app.context.storageState()
  await other.context.setStorageState({ cookies: [], origins })
  await other.open()
}

journey.for(changes)('every place says the same after $name', async (change, { app, otherApp }) => {
  for (const { context } of [app, otherApp]) context.setDefaultTimeout(9000)
  await app.signIn(change.role, change.has)
  await app.open()
  for (const tab of tabs) await walk(app, [tab])
  await walk(app, change.way)
  await change.make(app)

  const untilThere = followRequests(otherApp)
  await takeOver(app, otherApp)
  const compare = async (place: string) => {
    await untilThere()
    await expect.poll(() => read(app), { message: place, timeout: 10_000 }).toBe(await read(otherApp))
  }
  const pages = await app.page.locator('section[data-front]').count()
  for (let depth = pages; depth > 0; depth--) {
    const way = change.way.slice(0, depth)
    await walk(otherApp, way)
    await compare(way.at(-1)!)
    for (let page = depth; page > 1; page--) await otherApp.back()
    if (depth > 1) await app.back()
  }
  for (const tab of tabs) {
    await walk(app, [tab])
    await walk(otherApp, [tab])
    await compare(tab)
  }
})

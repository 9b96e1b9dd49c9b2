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
  await front(app, 'select_agent_1').tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await tapAgain(app, 'btnContinue')
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('Order Added').waitFor()
}

async function addSupplier(app: App) {
  await front(app, 'add_new').getByRole('button').tap()
  await front(app, 'add_new').getByRole('button').tap()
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
      await app.back()
    },
  },
  {
    name: 'a payment that is recorded from an order',
    role: 'la',
    has: { parties: 2, orders: 4 },
    way: ['tab_counterparties', 'select_agent_1', 'order_'],
    make: async (app) => {
      await front(app, 'make_payment').tap()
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
      await app.back()
    },
  },
  {
    name: 'an order that he cancels',
    role: 'ca',
    has: { parties: 1, orders: 2 },
    way: ['tab_counterparties', 'select_agent_1', 'order_'],
    make: async (app) => {
      await front(app, 'reject_order').tap()
      await frontPage(app).getByText('YES', { exact: true }).tap()
      await front(app, 'dues').waitFor()
    },
  },
]

/** What he reads on the page in front. */
const read = (app: App) => frontPage(app).locator('main').first().innerText()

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
  await app.signIn(change.role, change.has)
  await app.open()
  for (const tab of tabs) await walk(app, [tab])
  await walk(app, change.way)
  await change.make(app)

  await takeOver(app, otherApp)
  const compare = async (place: string) => {
    await expect.poll(() => read(app), { message: place, timeout: 15_000 }).toBe(await read(otherApp))
  }
  const open = await app.page.locator('section > div > main').count()
  for (let depth = Math.min(open, change.way.length); depth > 0; depth--) {
    await walk(otherApp, change.way.slice(0, depth))
    await otherApp.page.waitForLoadState('networkidle')
    await compare(change.way[depth - 1]!)
    if (depth > 1) await app.back()
    for (let page = 1; page < depth; page++) await otherApp.back()
  }
  for (const tab of tabs) {
    await walk(app, [tab])
    await walk(otherApp, [tab])
    await otherApp.page.waitForLoadState('networkidle')
    await compare(tab)
  }
})

import type { Request } from 'playwright-core'
import { vi } from 'vitest'
import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import type { TraderWish } from './support/sandbox'
import {
  addPhoto,
  atGateway,
  backTo,
  describeAccount,
  fillInTruck,
  leaveFor,
  recordPayment,
  sees,
  waitsFor,
} from './support/steps'

type Trader = Awaited<ReturnType<App['signIn']>>

/** Something that a trader changes, after which no place may go on saying what was before. */
interface Change {
  name: string
  role: 'ca' | 'la'
  has: TraderWish
  /** What else there is before he opens the app. */
  prepare?: (app: App, trader: Trader) => Promise<unknown>
  /** From the home screen to the page on which he begins it: all that he taps on each of the pages. */
  way: readonly string[]
  /** Up to where he is back on that page, or on one below it. */
  make: (app: App, trader: Trader) => Promise<unknown>
}

const tabs = ['home', 'market', 'counterparties', 'orders', 'payments'].map((name) => `tab_${name}`)

/** What he, or somebody else, does on another phone. */
async function ask({ sandbox }: App, { token }: Trader, path: string, body?: object, method = body ? 'POST' : 'GET') {
  const init = { method, headers: { authorization: `Token ${token}` } }
  const answer = await fetch(`${sandbox.origin}/services/${path}`, { ...init, body: JSON.stringify(body) })
  const { response_code, data } = await answer.json()
  expect(response_code, path).toBe(80)
  return data
}

const getParties = async (app: App, trader: Trader, role: 'ca' | 'la') =>
  (await ask(app, trader, `app/account/filter/${role}?page=1`)).results as { user_id: string; username: string }[]

const addAccount = (app: App, trader: Trader, owner: string) =>
  ask(app, trader, `app/account/la/bank/list/add/${owner}`, {
    bank_account_holder_name: 'Ravi',
    bank_account_number: '30114250123',
    bank_ifsc_code: 'SBIN0001274',
  })

const first = (app: App, testId: string | RegExp) => front(app, testId).first()

/** However far down it stands in a list that comes page by page. */
async function findLast(app: App, testId: RegExp, count: number) {
  const all = front(app, testId)
  await expect
    .poll(async () => {
      await all.last().scrollIntoViewIfNeeded()
      return all.count()
    })
    .toBe(count)
  return all.last()
}

/** A notification is tapped while the app is open. */
const tapNotification = (app: App, query: string) =>
  app.page.evaluate(
    (link) => navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data: link })),
    `${app.sandbox.origin}/?${query}`,
  )

async function tapAll(app: App, ...testIds: (string | RegExp)[]) {
  for (const testId of testIds) {
    await app.passTime(1600)
    await first(app, testId).tap()
  }
}

/** From the photos, of which he takes none, to the last tap. */
async function sendOrder(app: App) {
  await front(app, 'add_photo').waitFor()
  await tapAll(app, 'btnContinue')
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await tapAll(app, 'btnContinue', 'btnConfirm')
}

async function writeBill(app: App) {
  await tapAll(app, 'ezorvi_type_commission', 'confirm', 'select_agent_1')
  await frontPage(app).getByText('Onion', { exact: true }).last().tap()
  await tapAll(app, 'btnContinue')
  await front(app, 'zorvi_date').fill('2024-03-05')
  await front(app, 'truck_number').fill('MH 12 AB 1234')
  await tapAll(app, 'btnContinue')
  await front(app, 'lot_name').waitFor()
  for (const field of ['number_of_packets', 'total_weight', 'rate']) await front(app, field).fill('40')
  await tapAll(app, 'confirm', 'done', 'confirm')
  await app.page.locator('canvas').waitFor()
  await tapAll(app, 'btnConfirm')
  await sees(app, 'We have created an order')
}

async function addSupplier(app: App) {
  await frontPage(app).getByRole('button', { name: 'ADD SUPPLIER' }).tap()
  await front(app, 'add_1').waitFor()
  await app.passTime(1500)
  await front(app, 'add_new').getByRole('button').tap()
  await front(app, 'phone_text').fill('9000000011')
  await tapAll(app, 'add_agent', 'add_this_contact')
  await sees(app, 'Supplier added successfully')
}

/** What his clerk does in the office. */
async function workElsewhere(app: App, trader: Trader) {
  const [party] = await getParties(app, trader, 'la')
  const order = { ca_id: trader.user_id, la_id: party!.user_id, creator_role: 'ca', commodity: '2' }
  await ask(app, trader, 'app/v2/order/create/new', { ...order, total_amount: '125000', received_date: '2024-03-05' })
  const contact = { contact_name: 'Asha', contact_organisation: 'Asha Farms', contact_phonenumber: '9812345670' }
  const post = { commodity_name: 'Jackfruit', district_id: '102', ...contact }
  await ask(app, trader, `ds-feed/prod/${trader.user_id}/demand`, post)
  await ask(app, trader, 'app/account/profile/edit', { first_name: 'Asha Devi' }, 'PUT')
}

const changes: Change[] = [
  {
    name: 'an order that a notification asked for while his orders were in front',
    role: 'ca',
    has: { parties: 2, orders: 3 },
    way: ['tab_orders'],
    make: async (app) => {
      await tapNotification(app, 'screenName=create_order')
      await frontPage(app).getByText('ADD SUPPLIER').waitFor()
      await tapAll(app, 'select_agent_1')
      await sendOrder(app)
      await sees(app, 'Order Added')
    },
  },
  {
    name: 'a bill that a notification asked for while his orders were in front',
    role: 'ca',
    has: { parties: 2, orders: 3 },
    way: ['tab_orders'],
    make: async (app) => {
      await tapNotification(app, 'screenName=ezorvi_create')
      await writeBill(app)
      await app.back()
    },
  },
  {
    name: 'a payment at the bank for the oldest of many orders',
    role: 'ca',
    has: { parties: 2, orders: 24 },
    prepare: async (app, trader) => {
      for (const { user_id } of await getParties(app, trader, 'la')) await addAccount(app, trader, user_id)
    },
    way: ['tab_orders'],
    make: async (app) => {
      await (await findLast(app, /^pay_/, 24)).tap()
      await tapAll(app, 'btnPayOnline', /^itemBankDetails/, 'btnContinue', 'btnMakePayment')
      await atGateway(app, 'pay')
      await sees(app, 'Payment added successfully')
    },
  },
  {
    name: 'a payment from his credit line for the oldest order of a supplier',
    role: 'ca',
    has: { parties: 1, orders: 24, credit: 1_000_000 },
    prepare: async (app, trader) => {
      for (const { user_id } of await getParties(app, trader, 'la')) await addAccount(app, trader, user_id)
    },
    way: ['tab_counterparties', 'select_agent_1'],
    make: async (app) => {
      await (await findLast(app, /^order_/, 24)).tap()
      await tapAll(app, 'make_payment')
      await front(app, 'etPayableAmount').fill('4000')
      await tapAll(app, 'btnPayOnline', /^itemBankDetails/, 'btnContinue', 'pay_credit', 'btnMakePayment')
      await sees(app, 'Payment added successfully')
      await app.back()
    },
  },
  {
    name: 'a payment that is recorded without its receipt',
    role: 'la',
    has: { parties: 2, orders: 4 },
    way: ['tab_counterparties', 'select_agent_1', 'order_'],
    make: async (app) => {
      await tapAll(app, 'record_payment', 'btnRecordPayment')
      await front(app, 'payment_date').fill('2024-03-05')
      await tapAll(app, 'btnContinue')
      await addPhoto(app)
      await app.sandbox.rule({ service: 'APP', path: '/order/payment/append/images/*', status: 500 })
      await tapAll(app, 'btnRecordPayment')
      await waitsFor(app, app.page.getByText('The payment is added, but its receipt is not attached yet'))
      await app.back()
      await frontPage(app).getByText('Payment History').waitFor()
    },
  },
  {
    name: 'the last payment to a supplier, found among those with dues',
    role: 'ca',
    has: { parties: 3, orders: 3 },
    way: ['tab_counterparties filter payment_due applyFilter'],
    make: async (app) => {
      await tapAll(app, 'select_agent_1', /^order_/, 'make_payment')
      await recordPayment(app)
      await sees(app, 'Payment added successfully')
      await app.back()
      await app.back()
    },
  },
  {
    name: 'his first supplier, whom he adds where he picks one',
    role: 'ca',
    has: {},
    way: ['tab_home'],
    make: async (app) => {
      await tapAll(app, 'ezorvi_create', 'ezorvi_type_commission', 'confirm')
      await addSupplier(app)
      await app.back()
      await front(app, 'ezorvi_type_commission').waitFor()
      await app.back()
      await frontPage(app).getByText('EXIT AND YES').tap()
    },
  },
  {
    name: 'a supplier whom he adds while he searches for another',
    role: 'ca',
    has: { parties: 3, orders: 3 },
    way: ['tab_counterparties'],
    make: async (app) => {
      await tapAll(app, 'filter', 'payment_due', 'applyFilter', 'search')
      await front(app, 'etSearch').fill('nobody')
      await app.passTime(700)
      await sees(app, 'No Results Found')
      await addSupplier(app)
    },
  },
  {
    name: 'the number of a supplier that was missing',
    role: 'ca',
    has: { parties: 2, orders: 2 },
    prepare: async (app, trader) => {
      const [{ username } = { username: '' }] = await getParties(app, trader, 'la')
      await app.sandbox.call('PATCH', `traders/${username}`, { profile: { has_invalid_number: true } })
    },
    way: ['tab_counterparties', 'select_agent_1'],
    make: async (app, trader) => {
      const [{ username } = { username: '' }] = await getParties(app, trader, 'la')
      await tapAll(app, 'add_now')
      await frontPage(app).locator('input').fill('9876512345')
      await app.sandbox.call('PATCH', `traders/${username}`, { profile: { has_invalid_number: false } })
      await tapAll(app, 'confirm')
      await front(app, 'call').waitFor()
    },
  },
  ...(['cancels', 'rejects'] as const).map(
    (does): Change => ({
      name: `an order that he ${does}`,
      role: does === 'cancels' ? 'la' : 'ca',
      has: { parties: 1, orders: 2 },
      way: ['tab_counterparties', 'select_agent_1', 'order_'],
      make: async (app) => {
        await tapAll(app, 'withdraw_order', 'yes')
        await front(app, 'dues').waitFor()
      },
    }),
  ),
  {
    name: 'a photo that he adds to an order',
    role: 'ca',
    has: { parties: 1, orders: 2 },
    way: ['tab_orders', 'order_'],
    make: async (app) => {
      await tapAll(app, 'addNewImage')
      await addPhoto(app)
      await frontPage(app).getByText('Order updated on').scrollIntoViewIfNeeded()
    },
  },
  {
    name: 'an order on a post',
    role: 'la',
    has: { parties: 1, orders: 1 },
    way: ['tab_market'],
    make: async (app) => {
      const posts = front(app, /^cv_demand {2}/).filter({ hasNot: app.page.getByTestId('tv_req_qty') })
      await posts
        .getByTestId(/^btn_add_order /)
        .first()
        .tap()
      await sendOrder(app)
      await sees(app, 'Order Added')
      await front(app, 'tv_total_amount').waitFor()
      await app.back()
    },
  },
  {
    name: 'another language',
    role: 'ca',
    has: { parties: 1, orders: 2, payments: 1, trucks: 1 },
    way: ['tab_home', 'my_profile'],
    make: async (app) => {
      await tapAll(app, 'optionChangeLanguage', 'cvLangItemHindi', 'btnContinue')
      await front(app, 'optionChangeLanguage').waitFor()
    },
  },
  {
    name: 'a paper for his KYC',
    role: 'ca',
    has: { parties: 1 },
    way: ['tab_home', 'my_profile'],
    make: async (app) => {
      await tapAll(app, 'optionKyc', 'btnStartKyc', 'optionFillPanDetails')
      await front(app, 'etPanCardDetails').fill('ABCDE1234F')
      await tapAll(app, 'uploadPanCardPhoto')
      await pickFile(app)
      await front(app, 'original').waitFor()
      await frontPage(app).getByRole('button', { name: 'Done' }).tap()
      await tapAll(app, 'btnSubmitPanDetails')
      await front(app, 'optionFillPanDetails').filter({ hasText: 'Uploaded' }).waitFor()
      await backTo(app, 'optionKyc')
    },
  },
  {
    name: 'a payment for a new order',
    role: 'la',
    has: { parties: 2, orders: 3, payments: 1 },
    way: ['tab_payments'],
    make: async (app) => {
      await front(app, 'add_new').getByRole('button').tap()
      await first(app, /^order_/).waitFor()
      await app.passTime(1600)
      await front(app, 'add_new').getByRole('button').tap()
      await tapAll(app, 'iw_open_party_picker', 'select_agent_1')
      await front(app, 'tv_enter_zorvi_amount').fill('125000')
      await front(app, 'tv_enter_amount').fill('30000')
      await tapAll(app, 'commodity_0', 'tap_open_image_picker')
      await pickFile(app)
      await front(app, 'step_5_filled').waitFor()
      await frontPage(app).getByRole('progressbar').waitFor({ state: 'detached' })
      await tapAll(app, 'btn_confirm')
      await front(app, 'etPayableAmount').waitFor()
      await recordPayment(app)
      await sees(app, 'Payments (2)')
    },
  },
  {
    name: 'an order that may have been saved, and that he leaves in doubt',
    role: 'ca',
    has: { parties: 2, orders: 3 },
    way: ['tab_counterparties', 'select_agent_1'],
    make: async (app) => {
      await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', lost: true, times: 4 })
      await tapAll(app, 'add_order')
      await sendOrder(app)
      await waitsFor(app, app.page.getByText('The order may have been saved'))
      await backTo(app, 'dues')
    },
  },
  {
    name: 'his name, and what he deals in',
    role: 'ca',
    has: { parties: 1 },
    way: ['tab_home', 'my_profile'],
    make: async (app) => {
      await tapAll(app, 'btnEditProfile')
      await front(app, 'etYourName').fill('Asha Devi')
      await tapAll(app, 'btnEditProfileSubmit')
      await sees(app, 'Asha Devi')
      await tapAll(app, 'btnManageCommodity', 'btnEditCommodities', /^btnDelete_/)
      await frontPage(app).getByText('YES', { exact: true }).tap()
      await tapAll(app, 'btnDone')
      await sees(app, 'Successfully Removed')
      await app.back()
    },
  },
  {
    name: 'a call about something else that is offered by one whom he has called',
    role: 'ca',
    has: { parties: 1 },
    prepare: async (app, trader) => {
      const feed = `ds-feed/prod/${trader.user_id}`
      const { results } = await ask(app, trader, `${feed}/supply?page=1`)
      await ask(app, trader, `${feed}/contacted`, { post_id: results[0].u_id })
      const configuration = { allowed_call_recording: true }
      await app.sandbox.call('PATCH', `traders/${trader.mobile}`, { configuration })
    },
    way: ['tab_market', 'btn_contacted'],
    make: async (app) => {
      await tapAll(app, /^cv_supply_tap/, /^cv_supply/, /^btn_call /, 'btn_call')
      await front(app, /^btn_call /).waitFor()
      await app.back()
      await app.back()
    },
  },
  {
    name: 'a post of his own',
    role: 'ca',
    has: { parties: 1 },
    way: ['tab_market'],
    make: async (app) => {
      await front(app, 'add_new').getByRole('button').tap()
      await front(app, 'et_search_commodity').fill('Dragon fruit')
      await tapAll(app, 'BTN_SUBMIT', 'btn_back')
    },
  },
  {
    name: 'a bank account',
    role: 'la',
    has: { parties: 1 },
    way: ['tab_home', 'my_profile', 'optionBankDetails'],
    make: async (app) => {
      await tapAll(app, 'btnAddNewAccount')
      await describeAccount(app)
      await tapAll(app, 'btnContinue')
      await front(app, /^itemBankDetails/).waitFor()
    },
  },
  {
    name: 'credit that he pays back',
    role: 'ca',
    has: { parties: 2, orders: 12, payments: 9, credit: 1_000_000 },
    way: ['tab_home', 'payBackCredit'],
    make: async (app) => {
      await tapAll(app, 'btnPayBackCredit')
      await front(app, 'etPaybackAmount').fill('5000')
      await tapAll(app, 'btnPayNow')
      await atGateway(app, 'pay')
      await sees(app, 'Your payment was successful')
      await app.back()
    },
  },
  {
    name: 'a reward that he takes out',
    role: 'ca',
    has: { parties: 1, referrals: 3 },
    prepare: async (app, trader) => {
      await addAccount(app, trader, trader.user_id)
      const kyc = { kyc_status: 'success', data_upload_completed: true }
      await app.sandbox.call('PATCH', `traders/${trader.mobile}`, { kyc })
    },
    way: ['tab_home', 'my_profile', 'optionReferAndEarn'],
    make: async (app) => {
      await tapAll(app, 'btnRedeem', /^itemBankDetails/, 'btnContinue', 'btnRedeemAmount')
      await front(app, 'itemRedemption').waitFor()
      await tapAll(app, 'tab_referral')
    },
  },
  {
    name: 'a truck that he books, and for whom',
    role: 'ca',
    has: { parties: 2, trucks: 2 },
    way: ['tab_home', 'logistics_booking'],
    make: async (app) => {
      await tapAll(app, 'btnTruckBooking')
      await fillInTruck(app, 'tvSourceLoc')
      await tapAll(app, 'btnContinue', 'add', 'select_agent_1', 'submit')
      await front(app, 'counterparty').waitFor()
      await app.back()
    },
  },
  {
    name: 'a truck that he finds approved',
    role: 'ca',
    has: { parties: 2, trucks: 2 },
    way: ['tab_home', 'logistics_booking'],
    make: async (app, { mobile }) => {
      await first(app, 'viewTruckBookingDetails').getByText('Pending').waitFor()
      await app.sandbox.call('PATCH', `traders/${mobile}`, { trucks: 'approved' })
      await tapAll(app, 'viewTruckBookingDetails')
      await front(app, 'truck_card').getByText('Approved').waitFor()
      await app.back()
    },
  },
  ...[
    ['tab_home'],
    ['tab_market'],
    ['tab_orders'],
    ['tab_counterparties', 'select_agent_1'],
    ['tab_home', 'my_profile'],
  ].map(
    (way): Change => ({
      name: `a night with the app open on ${way.at(-1)}`,
      role: 'ca',
      has: { parties: 1, orders: 2 },
      way,
      make: async (app, trader) => {
        await workElsewhere(app, trader)
        await leaveFor(app, 8 * 3_600_000)
      },
    }),
  ),
]

/** What he reads on the page in front. */
async function read(app: App) {
  const page = frontPage(app)
  // Rows that are far from being seen have no text otherwise.
  await page.locator('ul').evaluateAll((lists) => {
    for (const { style } of lists) style.contentVisibility = 'visible'
  })
  return page.innerText()
}

/** Gives what waits until all that the page has asked for is there, but for news, which may never come. */
function followRequests(app: App) {
  const { page } = app
  const open = new Set<Request>()
  page.on('request', (request) => void (request.url().includes('/push/') || open.add(request)))
  page.on('requestfinished', (request) => void open.delete(request))
  page.on('requestfailed', (request) => void open.delete(request))
  return async () => {
    do await app.rest()
    while (open.size > 0)
  }
}

const walk = async (app: App, way: readonly string[]) => {
  for (const step of way.flatMap((page) => page.split(' '))) await tapAll(app, new RegExp(`^${step}`))
}

// It takes longest, and so it begins first.
journey.concurrent(
  'whoever has only looked at something asks for nothing on his way back',
  async ({ app, sandbox }) => {
    await app.signIn('ca', { parties: 2, orders: 8, payments: 9, credit: 900_000, trucks: 2 })
    const untilThere = followRequests(app)
    await app.open()
    for (const way of [
      ['tab_counterparties', 'select_agent_1', 'order_'],
      ['tab_orders', 'pay_', 'btnPayOnline'],
      ['tab_payments', 'payment_'],
      ['tab_market', 'btn_apply_filter'],
      ['tab_home', 'my_profile', 'optionBankDetails', 'btnAddNewAccount'],
      ['tab_home', 'logistics_booking', 'viewTruckBookingDetails'],
      ['tab_home', 'payBackCredit', 'btnPayBackCredit'],
    ]) {
      for (const step of way) {
        await walk(app, [step])
        await untilThere()
      }
      await sandbox.call('DELETE', 'requests')
      for (const _ of way.slice(1)) {
        await app.back()
        await untilThere()
      }
      const services = ['APP', 'GRAPHQL', 'DS_FEED', 'HOME_CONFIG', 'USER_SERVICE']
      const asked = (await sandbox.requests()).filter(({ service }) => services.includes(service))
      expect(asked.map(({ path, operation }) => path + operation)).toEqual([])
    }
  },
)

/** Runs in the page. Here are sixty phones, and none starts without a network: they don't fetch all of the app to keep it. */
const keepNothing = 'ServiceWorkerContainer.prototype.register = () => new Promise(() => {})'

/** The same trader on a second phone, with what the first one has kept. */
async function takeOver(app: App, other: App) {
  const { origins } = await app.context.storageState()
  await other.context.setStorageState({ cookies: [], origins })
  await other.passTime((await app.page.evaluate(() => Date.now())) - Date.now())
  await other.open()
}

journey.concurrent.for(changes)('every place says the same after $name', async (change, { app, otherApp }) => {
  for (const { context } of [app, otherApp]) await context.addInitScript(keepNothing)
  const trader = await app.signIn(change.role, change.has)
  await change.prepare?.(app, trader)
  const untilThere = followRequests(app)
  await app.open()
  await walk(app, [...tabs, 'tab_home'])
  await untilThere()
  await walk(app, change.way)
  await untilThere()
  await change.make(app, trader)

  const untilOtherIsThere = followRequests(otherApp)
  await takeOver(app, otherApp)
  const compare = async (place: string) => {
    await untilOtherIsThere()
    await vi.waitFor(
      async () => {
        const [one, other] = [await read(app), await read(otherApp)]
        // He may have read further than the second phone has.
        if (one !== other)
          await frontPage(one.length < other.length ? app : otherApp)
            .locator('main li')
            .last()
            .scrollIntoViewIfNeeded({ timeout: 5000 })
            .catch(() => {})
        expect(one, place).toBe(other)
      },
      { timeout: 300_000, interval: 200 },
    )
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
    await Promise.all([app, otherApp].map((phone) => walk(phone, [tab])))
    await compare(tab)
  }
})

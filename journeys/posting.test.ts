import type { Locator } from 'playwright-core'
import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import type { SandboxControl } from './support/sandbox'
import { describeOrder, tapAgain, waitsFor } from './support/steps'

const card = /^cv_(supply|demand) {2}/

async function openMarket(app: App, role: 'ca' | 'la') {
  const trader = await app.signIn(role)
  await app.sandbox.call('PATCH', `traders/${trader.mobile}`, { configuration: { rating_actions: ['ORDER_CREATED'] } })
  await app.open()
  await app.tap('tab_market')
  await front(app, card).first().waitFor()
  return trader
}

const startPost = (app: App) => front(app, 'add_new').getByRole('button').tap()

/** What lets a tap on the same button, or on one that binds, count again. */
const wait = (app: App) => app.passTime(1600)

/** Until it is stored, nothing goes out. */
async function addPhoto(app: App) {
  await front(app, 'tap_open_image_picker').tap()
  await pickFile(app)
  await expect.poll(() => front(app, 'tv_remove').isEnabled()).toBe(true)
}

/** The post arrives, and until the function that comes back is called nobody can tell. */
async function loseAnswer(sandbox: SandboxControl, kind: 'supply' | 'demand') {
  const looking = { service: 'DS_FEED', path: '/*/post/all' } as const
  // Before it is sent, he still learns what there is.
  await sandbox.rule({ ...looking, times: 1 })
  const mend = await sandbox.rule({ ...looking, status: 500 })
  await sandbox.rule({ service: 'DS_FEED', method: 'POST', path: `/*/${kind}`, lost: true, times: 1 })
  return mend
}

const waitForDoubt = (app: App) => waitsFor(app, frontPage(app).getByText('Your post may have been published.'))

async function search(app: App, text: string) {
  await front(app, 'tv_search_hint').tap()
  await front(app, 'etSearch').fill(text)
  await app.passTime(600)
}

journey(
  'what a supplier publishes once, though no answer comes, a buyer finds and orders from',
  async ({ app: supplier, otherApp: buyer, sandbox }) => {
    const { user_id } = await openMarket(supplier, 'la')
    await startPost(supplier)
    await front(supplier, 'et_search_commodity').fill('tom')
    await supplier.passTime(400)
    await front(supplier, 'tv_commodity').getByText('Tomato').tap()
    await front(supplier, 'et_variety').fill('Kashi Vishesh')
    await addPhoto(supplier)
    await front(supplier, 'et_min_amount').fill('1,850.50')
    await front(supplier, 'BTN_SUBMIT').tap()
    const units = front(supplier, 'select_qty_unit')
    await supplier.page.getByText('Please select unit for Selling Rate.').waitFor()
    const message = (await supplier.page.getByText('Please select unit for Selling Rate.').boundingBox())!
    const topOf = async (it: Locator) => (await it.boundingBox())!.y
    expect(message.y + message.height).toBeLessThan(await topOf(units.first()))
    // The tick needs room, and takes none from what stands below.
    const volume = front(supplier, 'et_trade_volume')
    const distance = (await topOf(volume)) - (await topOf(units.first()))
    await units.getByText('Quintal').first().tap()
    await front(supplier, 'select_qty_unit').and(supplier.page.locator('[aria-pressed=true]')).waitFor()
    expect((await topOf(volume)) - (await topOf(units.first()))).toBeCloseTo(distance, 0)

    const mend = await loseAnswer(sandbox, 'supply')
    await wait(supplier)
    await front(supplier, 'BTN_SUBMIT').tap()
    await waitForDoubt(supplier)
    await mend()
    await front(supplier, 'BTN_SUBMIT').tap()
    await front(supplier, 'tv_matching_buyer_supplier').getByText('Tomato').waitFor()
    await supplier.back()
    await front(supplier, 'btn_my_posts').getByText('My Posts (1)').tap()
    await frontPage(supplier).getByText('Kashi Vishesh').waitFor()

    await openMarket(buyer, 'ca')
    await search(buyer, 'vishesh')
    const offer = front(buyer, card)
    await expect.poll(() => offer.count()).toBe(1)
    expect(await offer.getByTestId('tv_min_max_price').textContent()).toBe('₹1,850.5')
    await offer.getByTestId(/^btn_add_order /).tap()
    await describeOrder(buyer)
    await front(buyer, 'btnContinue').tap()
    await tapAgain(buyer, 'btnConfirm')
    await front(buyer, 'btnCloseFeedback').waitFor()
    await buyer.back()
    await front(buyer, 'tv_total_amount').waitFor()
    expect(await sandbox.requests({ path: '/v2/order/create/new' })).toMatchObject([{ body: { la_id: user_id } }])
  },
)

journey('whoever can not be told whether his post is published finds it among his own', async ({ app, sandbox }) => {
  await openMarket(app, 'ca')
  await startPost(app)
  await front(app, 'et_search_commodity').fill('Dragon fruit')
  const mend = await loseAnswer(sandbox, 'demand')
  await wait(app)
  await front(app, 'BTN_SUBMIT').tap()
  await waitForDoubt(app)
  await mend()
  await app.back()
  await front(app, 'btn_my_posts').getByText('My Posts (1)').tap()
  await frontPage(app).getByText('Dragon fruit').waitFor()
})

journey(
  'back asks before it throws away a post that he has begun, and leaves it as it was',
  async ({ app, sandbox }) => {
    await openMarket(app, 'la')
    await startPost(app)
    await front(app, 'et_search_commodity').fill('Dragon fruit')
    await addPhoto(app)
    const field = front(app, 'et_trade_volume')
    await field.fill('40')
    const stand = () => field.evaluate((it) => [it.matches(':focus'), it.getBoundingClientRect().y])
    const before = await stand()
    const question = frontPage(app).getByText('Do you want to leave this page?')
    await app.back()
    await question.waitFor()
    await app.back()
    await expect.poll(stand).toEqual(before)

    const isStored = async () => (await sandbox.call<object[]>('GET', 'objects')).length > 0
    expect(await isStored()).toBe(true)
    await front(app, 'back').tap()
    await question.waitFor()
    await frontPage(app).getByRole('button', { name: 'Yes' }).tap()
    await front(app, 'add_new').waitFor()
    await expect.poll(isStored).toBe(false)
  },
)

journey('a post that he has begun is there when he opens its form again, and once only', async ({ app, sandbox }) => {
  await openMarket(app, 'la')
  const comeBack = async () => {
    await app.leaveForAnotherApp()
    await app.comeBackToNothing()
    await app.tap('tab_market')
    await startPost(app)
  }
  await startPost(app)
  await front(app, 'et_search_commodity').fill('Dragon fruit')
  await addPhoto(app)
  await comeBack()
  await expect.poll(() => front(app, 'et_search_commodity').inputValue()).toBe('Dragon fruit')
  await tapAgain(app, 'BTN_SUBMIT')
  await app.page.getByText('Thank you for submitting').waitFor()
  expect((await sandbox.requests({ service: 'DS_FEED' })).filter(({ method }) => method === 'POST')).toMatchObject([
    { body: { commodity_name: 'Dragon fruit', images: [expect.any(String)] } },
  ])
  await comeBack()
  await front(app, 'et_variety').waitFor()
  expect(await front(app, 'et_search_commodity').inputValue()).not.toBe('Dragon fruit')
})

/** The first post in the market of somebody for whom customer care acts. */
const managedPost = (app: App) =>
  front(app, card)
    .filter({ has: app.page.getByTestId('tv_req_qty') })
    .first()

journey('nobody orders by weight before the units are known', async ({ app, sandbox }) => {
  const letUnitsCome = await sandbox.rule({ service: 'DS_FEED', path: '/*/config', status: 500 })
  await openMarket(app, 'la')
  const order = managedPost(app).getByTestId(/^btn_add_order /)
  await order.tap()
  await app.page.getByText('Something went wrong').waitFor()
  expect(await front(app, 'et_total_weight').count()).toBe(0)
  await letUnitsCome()
  await wait(app)
  await order.tap()
  await front(app, 'select_qty_unit').first().waitFor()
})

journey('a supplier sells at the rate of the day, which changes twice while he orders', async ({ app, sandbox }) => {
  const { user_id } = await openMarket(app, 'la')
  const setRate = (min_price: number, rate_range_id: string) =>
    sandbox.rule({
      service: 'DS_FEED',
      path: '/*/range',
      reply: { data: { min_price, rate_range_id, is_expired: false } },
    })
  const reset = await setRate(1950, '2')
  await managedPost(app)
    .getByTestId(/^btn_add_order /)
    .tap()
  await front(app, 'tv_updated_buying_rate_with_unit').getByText('₹1,950/Quintal').waitFor()
  await tapAgain(app, 'btn_confirm_order')
  await front(app, 'et_total_weight').fill('251')
  await front(app, 'btnContinue').tap()
  await app.page.getByText('You can add weight upto 250.0 Quintal').waitFor()
  await front(app, 'et_total_weight').fill('20.5')
  await wait(app)
  await front(app, 'btnContinue').tap()
  await addPhoto(app)

  await reset()
  await setRate(20.1, '3')
  await sandbox.rule({ service: 'APP', path: '/v2/order/create/new', lost: true, times: 1 })
  await tapAgain(app, 'btn_confirm_order')
  await front(app, 'tv_total_updated_zorvi_amount_value').getByText('₹41,205').waitFor()
  await tapAgain(app, 'btn_confirm_order')
  await app.page.getByText('Order Added').waitFor()
  await front(app, 'btnCloseFeedback').waitFor()
  await app.back()
  await frontPage(app).getByText('ORDER PENDING').waitFor()
  const orders = await sandbox.requests({ path: '/v2/order/create/new' })
  expect(new Set(orders.map(({ body }) => JSON.stringify(body))).size).toBe(1)
  expect(orders[0]).toMatchObject({
    query: { source: 'dsfeed' },
    body: { la_id: user_id, total_amount: '41205', buying_rate: 20.1, quantity: 20.5, image_count: 1 },
  })
  await app.back()
  await managedPost(app).waitFor()
})

journey(
  'whoever may not read the order that he has made on a post finds it among his orders',
  async ({ app, sandbox }) => {
    await openMarket(app, 'la')
    const hidden = { response_code: 90, message: 'This order is not there any more' }
    await sandbox.rule({ service: 'APP', path: '/order/details/*', reply: hidden, delay: 1000 })
    await managedPost(app)
      .getByTestId(/^btn_add_order /)
      .tap()
    await front(app, 'et_total_weight').fill('20')
    await front(app, 'btnContinue').tap()
    await addPhoto(app)
    await tapAgain(app, 'btn_confirm_order')
    await app.page.getByText('Orders (1)').waitFor()
    await app.page.getByText('Order Added').waitFor()
    expect(await app.page.getByText(hidden.message).count()).toBe(0)
    // How he likes the app is asked above it, or not at all if he is at his orders by then.
    await app.page.getByTestId(/^order_/).waitFor()
  },
)

journey('nobody orders on a post that has expired', async ({ app, sandbox }) => {
  await openMarket(app, 'la')
  await sandbox.rule({ service: 'DS_FEED', path: '/*/range', reply: { data: { is_expired: true } } })
  await managedPost(app)
    .getByTestId(/^btn_add_order /)
    .tap()
  await app.page.getByText('This post has been expired').waitFor()
  await managedPost(app).waitFor()
})

journey('a buyer wants what nobody has named yet, and sees the market for it', async ({ app }) => {
  await openMarket(app, 'ca')
  await startPost(app)
  await front(app, 'et_search_commodity').fill('Dragon fruit')
  await wait(app)
  await front(app, 'BTN_SUBMIT').tap()
  await front(app, 'tv_thank_you_msg').waitFor()
  await front(app, 'btn_back').tap()
  await front(app, 'btn_my_posts').getByText('My Posts (1)').waitFor()

  await startPost(app)
  await front(app, 'et_search_commodity').fill('Mang')
  await wait(app)
  await front(app, 'BTN_SUBMIT').tap()
  await front(app, 'tap_see_all').tap()
  await front(app, 'btn_apply_filter').getByText('1 Filter').waitFor()
  const names = front(app, card).getByTestId('tv_commodity')
  await names.first().waitFor()
  expect(new Set(await names.allTextContents())).toEqual(new Set(['Mango']))
  await front(app, 'btn_clear_filter').tap()
  await front(app, 'tv_relevant_buyer_supplier_count').waitFor()
})

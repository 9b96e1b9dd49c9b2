import { type App, expect, front, frontPage, journey, pickFile } from './support/app'

const card = /^cv_(supply|demand) {2}/

async function openMarket(app: App, role: 'ca' | 'la') {
  const trader = await app.signIn(role)
  await app.open()
  await app.tap('tab_market')
  await front(app, card).first().waitFor()
  return trader
}

const startPost = (app: App) => front(app, 'add_new').getByRole('button').tap()

/** What lets a tap on the same button, or on one that binds, count again. */
const wait = (app: App) => app.passTime(1600)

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
    await front(supplier, 'tv_commodity').waitFor({ state: 'detached' })
    await front(supplier, 'et_variety').fill('Kashi Vishesh')
    await front(supplier, 'tap_open_image_picker').tap()
    await pickFile(supplier)
    await front(supplier, 'et_min_amount').fill('1,850.50')
    await front(supplier, 'BTN_SUBMIT').tap()
    await supplier.page.getByText('Please select unit for Selling Rate.').waitFor()
    await front(supplier, 'select_qty_unit').getByText('Quintal').first().tap()

    const looking = { service: 'DS_FEED', path: '/*/post/all' } as const
    // He looks what there is, and then nobody can tell any more.
    await sandbox.rule({ ...looking, times: 1 })
    const mend = await sandbox.rule({ ...looking, status: 500 })
    await sandbox.rule({ service: 'DS_FEED', path: '/*/supply', lost: true, times: 1 })
    await wait(supplier)
    await front(supplier, 'BTN_SUBMIT').tap()
    const lookOn = async () => {
      await supplier.passTime(2000)
      return frontPage(supplier).getByText('Your post may have been published.').count()
    }
    await expect.poll(lookOn).toBe(1)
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
    await front(buyer, 'add_photo').tap()
    await pickFile(buyer)
    await front(buyer, 'btnContinue').tap()
    await front(buyer, 'etAmount').fill('90000')
    await front(buyer, 'date').fill('2024-03-05')
    await front(buyer, 'btnContinue').tap()
    await front(buyer, 'btnConfirm').tap()
    await front(buyer, 'tv_total_amount').waitFor()
    expect(await sandbox.requests({ path: '/v2/order/create/new' })).toMatchObject([{ body: { la_id: user_id } }])
  },
  120_000,
)

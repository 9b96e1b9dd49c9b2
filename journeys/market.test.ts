import { type App, expect, front, frontPage, journey } from './support/app'
import { describeOrder, tapAgain, tapIfThere } from './support/steps'

const card = /^cv_(supply|demand) {2}/
const tapCard = /^cv_(supply|demand)_tap /

async function openMarket(app: App, role: 'ca' | 'la') {
  const trader = await app.signIn(role)
  await app.sandbox.call('PATCH', `traders/${trader.mobile}`, { configuration: { allowed_call_recording: true } })
  await app.open()
  await app.tap('tab_market')
  return trader
}

journey('a buyer looks at an offer, calls about it, and finds it again', async ({ app, sandbox }) => {
  await openMarket(app, 'ca')
  const first = front(app, card).first()
  const organisation = (await first.getByTestId('tv_organization').textContent())!
  const price = await first.getByTestId('tv_min_max_price').textContent()
  expect(await front(app, 'btn_contacted').count()).toBe(0)

  await front(app, tapCard).first().tap()
  const details = frontPage(app).locator('main')
  await details.getByText(organisation).first().waitFor()
  expect(await details.getByTestId('tv_min_max_price').first().textContent()).toBe(price)
  await details.getByTestId('tap_open_gallery_view').first().tap()
  await frontPage(app).getByText('1/').waitFor()
  await app.back()

  await details.getByTestId(/^btn_call /).tap()
  await front(app, 'btn_call').tap()
  await expect
    .poll(() => sandbox.requests({ path: '/v2/account/callRecording/initiate' }))
    .toMatchObject([{ body: { source: 'ds_feed' }, reply: { response_code: 80 } }])
  // The sheet holds back until the call is connected, and closes itself.
  await front(app, /^btn_call /).waitFor()
  await app.back()

  await front(app, 'btn_contacted').getByText('Contacted (1)').tap()
  await frontPage(app).getByText('Suppliers You Contacted (1)').waitFor()
  expect(await front(app, card).getByTestId('tv_organization').textContent()).toBe(organisation)
})

journey("what he can tap in the market stays where it is when the operator's line comes", async ({ app, sandbox }) => {
  await app.page.emulateMedia({ reducedMotion: 'no-preference' })
  const answer = await sandbox.rule({ service: 'DS_FEED', path: '/*/config', hold: true })
  await openMarket(app, 'ca')
  const filter = front(app, 'btn_apply_filter')
  await filter.getByText('1 Filter').waitFor()
  const { y } = (await filter.boundingBox())!
  await answer()
  await front(app, 'view_marquee_ticker').waitFor()
  expect((await filter.boundingBox())!.y).toBeCloseTo(y, 0)
})

journey(
  "the market's ticker runs only while it is seen, and breaks into lines for whoever wants less motion",
  async ({ app }) => {
    await app.page.emulateMedia({ reducedMotion: 'no-preference' })
    await openMarket(app, 'ca')
    const line = front(app, 'view_marquee_ticker').locator('span').first()
    const isMoving = () =>
      line.evaluate((text) => text.parentElement!.getAnimations().some(({ playState }) => playState === 'running'))
    await expect.poll(isMoving).toBe(true)
    await front(app, tapCard).first().tap()
    const covered = app.page.locator('[data-front=false]').getByTestId('view_marquee_ticker')
    await expect
      .poll(() =>
        covered
          .locator('span')
          .first()
          .evaluate((text) => getComputedStyle(text.parentElement!).animationPlayState),
      )
      .toBe('paused')
    await app.back()
    await expect.poll(isMoving).toBe(true)
    await app.page.emulateMedia({ reducedMotion: 'reduce' })
    await expect.poll(isMoving).toBe(false)
    const { width } = (await line.boundingBox())!
    expect(width).toBeLessThan(360)
  },
)

journey('a supplier orders on what a buyer has posted', async ({ app, sandbox }) => {
  const { user_id } = await openMarket(app, 'la')
  const wanted = front(app, card)
    .filter({ has: app.page.getByTestId(/^btn_add_order /), hasNot: app.page.getByTestId('tv_req_qty') })
    .first()
  const commodity = (await wanted.getByTestId('tv_commodity').textContent())!
  await wanted.getByTestId(/^btn_add_order /).tap()
  await describeOrder(app)
  await frontPage(app).getByText(commodity).first().waitFor()
  await front(app, 'btnContinue').tap()
  const letGo = await sandbox.rule({ service: 'APP', path: '/order/details/*', hold: true })
  await tapAgain(app, 'btnConfirm')
  // He hears of his order before it can be shown.
  await app.page.getByText('Order Added').waitFor()
  await letGo()
  await front(app, 'tv_total_amount').waitFor()
  expect(await sandbox.requests({ path: '/v2/order/create/new' })).toMatchObject([
    {
      query: { source: 'dsfeed' },
      body: { la_id: user_id, total_amount: '125000', post_id: expect.stringMatching(/^p\d+$/) },
      reply: { response_code: 80 },
    },
  ])
  await app.back()
  await front(app, card).first().waitFor()
})

journey('a supplier narrows the market to one place, and sees all of it again', async ({ app, sandbox }) => {
  await openMarket(app, 'la')
  await front(app, 'btn_apply_filter').getByText('1 Filter').waitFor()
  await front(app, 'btn_clear_filter').tap()
  const all = front(app, 'tv_relevant_buyer_supplier_count')
  await all.waitFor()
  const count = await all.textContent()

  await front(app, 'btn_apply_filter').tap()
  await front(app, 'select_location').waitFor()
  expect(await front(app, 'btn_apply_filter').isDisabled()).toBe(true)
  await app.passTime(500)
  await front(app, 'select_location').tap()
  await app.tap('noShareLoc')
  await front(app, 'etLocationSearch').fill('Dewas')
  await app.passTime(1000)
  await front(app, /^locationselect/).tap()
  await front(app, 'btnChooseLocation').tap()
  await front(app, 'cb_guarantee_image_tag').tap()
  await front(app, 'btn_apply_filter').tap()
  await front(app, 'btn_apply_filter').getByText('2 Filters').waitFor()
  await expect
    .poll(async () => (await sandbox.requests({ service: 'DS_FEED' })).at(-1))
    .toMatchObject({ query: { guarantee: '1', commodity_id: '', search_value: '' }, reply: { response_code: 80 } })

  await app.passTime(1500)
  await front(app, 'btn_clear_filter').tap()
  await all.waitFor()
  expect(await all.textContent()).toBe(count)
})

/** As a finger does that begins at the top of the page. */
async function pullDown(app: App) {
  const page = frontPage(app).locator('main > div > div').first()
  const finger = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 180, clientY }] })
  await page.dispatchEvent('touchstart', finger(100))
  await page.dispatchEvent('touchmove', finger(300))
  await page.dispatchEvent('touchend', { touches: [] })
}

journey('a supplier looks through his own posts, and pulls the list down for the latest', async ({ app, sandbox }) => {
  const { user_id, token } = await app.signIn('la')
  const publish = async (commodity_name: string) => {
    const contact = { contact_name: 'Asha', contact_organisation: 'Asha Farms', contact_phonenumber: '9812345670' }
    await fetch(`${sandbox.origin}/services/ds-feed/prod/${user_id}/supply`, {
      method: 'POST',
      headers: { authorization: `Token ${token}` },
      body: JSON.stringify({ commodity_name, district_id: '102', ...contact }),
    })
  }
  await publish('Jackfruit')
  await publish('Turmeric')
  await app.open()
  await app.tap('tab_market')
  await front(app, 'btn_my_posts').getByText('My Posts (2)').tap()
  await frontPage(app).getByText('Your Supply Details (2)').waitFor()
  await front(app, 'search').tap()
  await front(app, 'etSearch').fill('jack')
  await app.passTime(600)
  await frontPage(app).getByText('Your Supply Details (1)').waitFor()
  await publish('Tamarind')
  await pullDown(app)
  await frontPage(app).getByText('Your Supply Details (3)').waitFor()
  expect(await front(app, 'etSearch').count()).toBe(0)
  expect(await front(app, 'tv_commodity').allTextContents()).toEqual(['Tamarind', 'Turmeric', 'Jackfruit'])
})

journey('a trader reads the whole market over a bad connection, each post once', async ({ app, sandbox }) => {
  await sandbox.rule({ service: 'DS_FEED', path: '/*/supply', status: 500, times: 1 })
  await openMarket(app, 'ca')
  const tryAgain = frontPage(app).getByRole('button', { name: 'Try Again' })
  await front(app, 'btn_clear_filter').tap()
  await front(app, 'tv_relevant_buyer_supplier_count').waitFor()
  const failing = { service: 'DS_FEED', path: '/*/supply', status: 500 } as const
  const mend = await sandbox.rule(failing)
  const cards = front(app, card)
  const readOn = async () => {
    await cards.last().scrollIntoViewIfNeeded()
    return cards.count()
  }
  await expect.poll(readOn).toBe(20)
  await tryAgain.waitFor()
  await mend()
  // The next movement of the list asks again by itself, and takes the button away.
  await tapIfThere(tryAgain)
  await expect.poll(readOn).toBeGreaterThan(60)
  const names = await cards.evaluateAll((all) => all.map((one) => one.getAttribute('data-testid')))
  expect(new Set(names).size).toBe(names.length)

  // However far down he is, he reads what he searches for from its beginning.
  await front(app, 'tv_search_hint').tap()
  await front(app, 'etSearch').fill('onion')
  await app.passTime(600)
  await expect.poll(() => cards.first().evaluate((card) => card.getBoundingClientRect().top)).toBeGreaterThan(0)
})

journey('what a managed client writes in his post can neither run nor look outside', async ({ app, sandbox }) => {
  const foreign: string[] = []
  app.page.on('request', (request) => {
    if (!request.url().startsWith(sandbox.origin)) foreign.push(request.url())
  })
  const html_data = `<b>Fresh</b><img src="https://spy.example/seen.png"><script>document.title='run'</script>`
  await sandbox.rule({ service: 'DS_FEED', path: '/*/post', reply: { data: { is_mq: true, html_data } } })
  await openMarket(app, 'ca')
  const title = await app.page.title()
  await front(app, tapCard).first().tap()
  await front(app, 'html_commodity_details').getByText('Fresh').waitFor()
  await app.rest()
  expect(foreign).toEqual([])
  expect(await app.page.title()).toBe(title)
})

journey('offline the market says so, and comes by itself with the connection', async ({ app, sandbox }) => {
  await app.signIn('la')
  await app.open()
  await app.find('fab_add_order').or(app.find('my_profile')).first().waitFor()
  await app.tap('tab_market')
  await front(app, card).first().waitFor()
  await app.context.setOffline(true)
  await frontPage(app).getByTestId('tv_ic_no_internet').waitFor()
  await front(app, 'btn_clear_filter').tap()
  await app.page.getByText('You are offline, please connect to the internet').waitFor()
  await app.passTime(3000)
  await front(app, /^btn_add_order /)
    .first()
    .tap()
  await app.page.getByText('Please check your internet connection', { exact: true }).waitFor()
  expect(await front(app, card).count()).toBeGreaterThan(0)

  await front(app, 'tv_search_hint').tap()
  await front(app, 'etSearch').fill('potato')
  await app.passTime(600)
  await front(app, 'view_no_internet_screen').waitFor()
  await app.context.setOffline(false)
  await frontPage(app).getByTestId('tv_ic_check_connected_internet').waitFor()
  await front(app, card).first().waitFor()
  expect((await sandbox.requests({ service: 'DS_FEED' })).at(-1)).toMatchObject({ query: { search_value: 'potato' } })
})

journey('the operator learns at which post a trader has stopped', async ({ app, sandbox }) => {
  await openMarket(app, 'la')
  // What the app itself moves says nothing of him.
  await front(app, card).nth(1).scrollIntoViewIfNeeded()
  await app.passTime(1200)
  await app.page.mouse.move(180, 400)
  const first = front(app, card).first()
  let stops = 0
  const readAndLeave = async () => {
    stops++
    await app.page.mouse.wheel(0, 900)
    await expect.poll(async () => (await first.boundingBox())!.y).toBeLessThan(-200)
    // The page comes to rest.
    await app.rest()
    await app.tap('tab_home')
  }
  await readAndLeave()
  const getLog = async () => {
    const [log] = await sandbox.requests({ path: '/logmanager/audit/ds-feed' })
    if (log) return (log.body as { posts?: string }).posts
    // A busy machine may take it for a movement of its own, or note it when he has left: then it is told the next time.
    await app.tap('tab_market')
    await first.waitFor()
    await readAndLeave()
  }
  await expect.poll(getLog, { interval: 1000 }).toMatch(/^\[(\{"post_id":"p\d+","timestamp":"\d+"\},?)+\]$/)
  expect(JSON.parse((await getLog())!).length).toBeLessThanOrEqual(stops)
})

journey('from a mandi’s rates a trader gets to the market for that commodity, and back', async ({ app }) => {
  const commodity = { commodity_id: 2, commodity_name: 'Onion', commodity_default_name: 'Onion' }
  await app.signIn('ca')
  await app.open(`?screenName=mandi_commoditywise_rate&id=${encodeURIComponent(JSON.stringify(commodity))}`)
  await front(app, 'view_mandi_rate_footer').tap()
  await front(app, 'btn_apply_filter').getByText('1 Filter').waitFor()
  const names = await front(app, card).getByTestId('tv_commodity').allTextContents()
  expect(new Set(names)).toEqual(new Set(['Onion']))
  await front(app, 'back').tap()
  await front(app, 'view_mandi_rate_footer').waitFor()
})

import { expect, front, frontPage, journey } from './support/app'
import { recordPayment, tellPage } from './support/steps'

/** Runs in the page: notes by how much what is seen moves without the trader's doing. */
const watchShifts = `
  window.shifts = []
  new PerformanceObserver((list) => {
    for (const { value, hadRecentInput } of list.getEntries()) if (!hadRecentInput) shifts.push(value)
  }).observe({ type: 'layout-shift', buffered: true })`

const tabs = ['home', 'market', 'counterparties', 'orders', 'payments']

journey('a trader is at home: five tabs, and back leaves only after a second press', async ({ app }) => {
  await app.signIn('la')
  await app.open()
  await app.find('tab_home').waitFor()
  const labels = await app.page.getByRole('navigation').getByRole('button').allTextContents()
  expect(labels).toEqual(['Home', 'Sell', 'Buyers', 'Orders', 'Payments'])
  const hint = app.page.getByText('Press Back Again to Exit')
  const front = (name: string) => app.page.locator(`[aria-current=page][data-testid=tab_${name}]`).waitFor()

  for (const tab of tabs) await app.tap(`tab_${tab}`)
  await app.back()
  await front('home')
  expect(await hint.count()).toBe(0)

  await app.back()
  await hint.waitFor()
  await app.passTime(7000)
  await app.back()
  await hint.waitFor()
  expect(app.page.url()).toContain(app.sandbox.origin)
  await app.back()
  await expect.poll(() => app.page.url()).toBe('about:blank')
})

journey('the second start needs no network, and the home screen catches up by itself', async ({ app, sandbox }) => {
  await app.signIn('ca')
  await app.open()
  await expect.poll(() => app.page.evaluate(`localStorage.homeApiKeyGet`)).toContain('referral_code')
  await app.page.evaluate('navigator.serviceWorker.ready.then(() => true)')

  await app.context.setOffline(true)
  await app.open()
  await tellPage(app, 'offline')
  await app.page.getByText('Please check your internet connection').waitFor()
  await app.tap('tab_orders')
  await app.page.getByRole('heading', { name: 'Orders' }).waitFor()
  await app.tap('tab_home')

  await sandbox.call('DELETE', 'requests')
  await app.context.setOffline(false)
  await tellPage(app, 'online')
  await expect.poll(() => sandbox.requests({ path: '/homeconfig' })).toMatchObject([{ status: 200 }])
  await app.page.getByText('Please check your internet connection').waitFor({ state: 'detached' })
})

journey('a supplier records from home what he has got; the fresh home counts it', async ({ app }) => {
  await app.signIn('la', { parties: 2, orders: 6 })
  await app.open()
  const figures = frontPage(app).locator('ul').first()
  await figures.getByText('6', { exact: true }).waitFor()
  await app.tap('fab_add_payment')
  await front(app, /^order_/)
    .first()
    .tap()
  await recordPayment(app)
  await app.page.getByText('Payments (1)').waitFor()
  await app.tap('tab_home')
  await figures.getByText('5', { exact: true }).waitFor()
})

journey('the operator reads no source page where a payment begins at home or with a link', async ({ app, sandbox }) => {
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('fab_add_payment')
  await front(app, /^order_/).waitFor()
  await app.leaveForAnotherApp()
  await app.open('?screenName=create_payment')
  await front(app, /^order_/).waitFor()
  await app.leaveForAnotherApp()
  const pageLoads = async () => {
    const events = await sandbox.call<{ receiver: string; name: string }[]>('GET', 'events')
    return events.filter(({ receiver, name }) => receiver === 'segment' && name === 'mob_pending_payments_page_load')
  }
  const unnamed = { properties: { source_page: null } }
  await expect.poll(pageLoads).toMatchObject([unnamed, unnamed])
})

journey(
  'the home of the last start stands at once, and nothing moves when the fresh one comes',
  async ({ app, sandbox }) => {
    await app.signIn('ca', { parties: 2, orders: 3, credit: 500_000 })
    await app.context.addInitScript(watchShifts)
    await app.open()
    await app.find('mandi_mandiwise_rate').waitFor()
    const letGo = await sandbox.rule({ service: 'HOME_CONFIG', hold: true })
    await app.open()
    await app.find('mandi_mandiwise_rate').waitFor()
    await letGo()
    await expect.poll(async () => (await sandbox.requests({ path: '/homeconfig' })).at(-1)?.status).toBe(200)
    for (const card of ['share', 'whatsapp_consent', 'share']) await app.find(card).last().scrollIntoViewIfNeeded()
    expect(await app.page.evaluate('shifts.filter((shift) => shift > 0.01)')).toEqual([])
  },
)

journey(
  'an announcement comes over the home screen once, and a switch for messages keeps its word',
  async ({ app, sandbox }) => {
    const { mobile } = await app.signIn('ca')
    const pop_up = { title: { en: 'Closed on Friday' }, image: { default_lang: '/pages/pictures/home/film.svg' } }
    await sandbox.call('PATCH', `traders/${mobile}`, { home: { app_config: { pop_up } } })
    await app.open()
    await front(app, 'home_pop_up').getByText('Closed on Friday').waitFor()
    await app.back()

    const toggle = app.find('whatsapp_consent')
    const endFailure = await sandbox.rule({ service: 'APP', path: '/account/profile/edit', status: 500 })
    await toggle.tap()
    await app.page.getByText('Something went wrong').waitFor()
    expect(await toggle.isChecked()).toBe(false)
    await endFailure()
    await app.passTime(500)
    await toggle.tap()
    await app.page.getByText('WhatsApp notifications turned on.').waitFor()
    await app.open()
    await expect.poll(() => toggle.isChecked()).toBe(true)
  },
)

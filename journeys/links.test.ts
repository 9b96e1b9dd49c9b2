import { type App, expect, front, frontPage, journey } from './support/app'
import { describeOrder, tapNotification } from './support/steps'

const pageNamed = (app: App, name: string) => frontPage(app).getByRole('heading', { name, exact: true })

journey('back leads home from where a link has led, also before the first touch', async ({ app }) => {
  await app.signIn('ca')
  await app.open('?screenName=profile')
  await pageNamed(app, 'My Profile').waitFor()
  await app.back()
  await front(app, 'tab_home').waitFor()
  await app.back()
  await app.page.getByText('Press Back Again to Exit').waitFor()
})

journey('a link to the payment of an order begins it once, and needs no second start', async ({ app, sandbox }) => {
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open('?screenName=orders')
  await front(app, /^order_/)
    .first()
    .tap()
  await front(app, 'share_order').waitFor()
  const [, id] = (await sandbox.requests()).flatMap(({ path }) => /^\/order\/details\/(.+)/.exec(path) ?? [])

  await app.open(`?screenName=order_create_payment&id=${id}`)
  await front(app, 'etPayableAmount').waitFor()
  await app.back()
  await front(app, 'share_order').waitFor()
  await app.back()
  await front(app, 'tab_home').waitFor()
  await app.open()
  await front(app, 'tab_home').waitFor()
})

journey('a link out of the app waits for a tap', async ({ app, sandbox }) => {
  await app.signIn('la')
  await app.open(`?screenName=launcher&id=${encodeURIComponent(`${sandbox.origin}/pages/faq/`)}`)
  await front(app, 'launch').waitFor()
  const opened = app.context.waitForEvent('page')
  await front(app, 'launch').tap()
  expect((await opened).url()).toContain('/pages/faq/')
  await front(app, 'tab_home').waitFor()
})

journey(
  "the shortcuts at the app's icon are the trader's own, and each leads to its screen",
  async ({ app, sandbox }) => {
    const { mobile } = await app.signIn('la', { language: 'hi' })
    await sandbox.call('PATCH', `traders/${mobile}`, { configuration: { app_shortcuts: ['market', 'create_ezorvi'] } })
    await app.open()
    await app.page.evaluate('navigator.serviceWorker.ready.then(() => true)')
    const list = `fetch('/manifest.webmanifest').then((answer) => answer.json()).then(({ shortcuts }) => shortcuts)`
    const shortcuts = () => app.page.evaluate<{ name: string; url: string }[]>(list)
    await expect.poll(shortcuts).toMatchObject([{ name: 'बेचें' }, { name: 'ई-ज़ोर्वी बनाएँ' }])
    const [, bill] = await shortcuts()
    await app.open(bill!.url.slice(1))
    await frontPage(app).getByRole('heading').first().waitFor()
    await app.screenshot('bill')
    await app.leaveForAnotherApp()
    await expect
      .poll(() => sandbox.call('GET', 'events'))
      .toContainEqual(
        expect.objectContaining({
          name: 'app_shortcut_clicked',
          properties: expect.objectContaining({ shortcut_type: 'create_ezorvi' }),
        }),
      )
  },
)

journey('a notification closes no order that he is filling in', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await front(app, 'fab_add_order').tap()
  await front(app, 'select_agent_1').tap()
  await describeOrder(app)
  const readAmount = () => front(app, 'etAmount').inputValue()
  const amount = await readAmount()

  await tapNotification(app, 'ds_requirement')
  await front(app, 'etAmount').waitFor({ state: 'detached' })
  await app.back()
  expect(await readAmount()).toBe(amount)

  const answer = (name: string) => frontPage(app).getByRole('button', { name }).tap()
  await tapNotification(app, 'orders')
  await frontPage(app).getByText('Do you want to leave this page?').waitFor()
  await app.screenshot('question')
  await answer('No')
  expect(await readAmount()).toBe(amount)
  await tapNotification(app, 'orders')
  await answer('Yes')
  await frontPage(app).getByText('Orders (1)').waitFor()
})

journey('nor does it close a truck booking for which he has only chosen something', async ({ app }) => {
  await app.signIn('la')
  await app.open('?screenName=logistics_booking_app_link')
  await front(app, 'cvCommodity').tap()
  await frontPage(app).getByText('Onion', { exact: true }).tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'viewChip').first().waitFor()
  await tapNotification(app, 'orders')
  await frontPage(app).getByText('Do you want to leave this page?').waitFor()
})

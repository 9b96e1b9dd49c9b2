import { expect, journey } from './support/app'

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
  await app.page.getByText('Please check your internet connection').waitFor()
  await app.tap('tab_orders')
  await app.page.getByRole('heading', { name: 'Orders' }).waitFor()
  await app.tap('tab_home')

  await sandbox.call('DELETE', 'requests')
  await app.context.setOffline(false)
  await expect.poll(() => sandbox.requests({ path: '/homeconfig' })).toMatchObject([{ status: 200 }])
  await app.page.getByText('Please check your internet connection').waitFor({ state: 'detached' })
})

import { expect, front, journey } from './support/app'
import { tellPage, waitsFor } from './support/steps'

journey('a language whose file was lost on its way is spoken a little later', async ({ app }) => {
  await app.signIn('ca', { language: 'ta' })
  let tries = 0
  await app.context.route(/\/assets\/ta-.*\.js$/, (route) => {
    tries += 1
    return tries === 1 ? route.abort() : route.continue()
  })
  await app.open()
  await app.find('tab_home').getByText('Home').waitFor()
  await waitsFor(app, app.find('tab_home').getByText('ஹோம்'))
})

journey('nobody stays at the mark for the sake of a language whose file never comes', async ({ app, sandbox }) => {
  const mobile = '9000000003'
  const body = JSON.stringify({ mobile_number: mobile })
  await fetch(`${sandbox.origin}/services/app/account/create_otp`, { method: 'POST', body })
  let asked = 0
  await app.context.route(/\/assets\/(hi|ta)-.*\.js$/, () => {
    asked += 1
  })
  /** The first start speaks Hindi, and the link brings Tamil. */
  for (const address of ['', `?screenName=auto_login&mob=${mobile}&otp=${await sandbox.code(mobile)}&hl=ta`]) {
    const before = asked
    const opened = app.open(address)
    await expect.poll(() => asked).toBeGreaterThan(before)
    await expect.poll(() => app.passTime(5000).then(() => app.page.locator('#splash').count())).toBe(0)
    await opened
  }
  await app.find('etMobileNumber').waitFor()
})

journey('a language that is only looked at changes nothing outside of its list', async ({ app }) => {
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  const slide = app.page.getByText("Today's rates from every mandi")
  await slide.waitFor()
  const texts = await app.page.evaluate(`localStorage.getItem('language_data')`)
  await app.tap('btnIntro')
  await front(app, 'ivLang').tap()
  await app.tap('cvLangItemTamil')
  await app.page.getByText('மொழியைத் தேர்வு செய்ய').waitFor()
  await app.back()
  await app.find('cvLangItemTamil').waitFor({ state: 'detached' })
  await app.back()
  await slide.waitFor()
  expect(await app.page.evaluate(`localStorage.getItem('language_data')`)).toBe(texts)
})

journey('the introduction comes by itself once there is a network', async ({ app }) => {
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.page.evaluate('navigator.serviceWorker.ready.then(() => true)')
  await app.context.setOffline(true)
  await app.open()
  await tellPage(app, 'offline')
  await app.find('view_no_internet_screen').waitFor()
  await app.context.setOffline(false)
  await tellPage(app, 'online')
  await app.page.getByText("Today's rates from every mandi").waitFor()
})

journey('no title of the introduction is cut, however tall its letters are', async ({ app }) => {
  await app.store({ languageSelected: true, languageCode: 'mr' })
  await app.open()
  const titles = app.page.getByRole('listitem').getByRole('heading')
  await titles.first().waitFor()
  const hidden = await titles.evaluateAll((all) => all.map((title) => title.scrollHeight - title.clientHeight))
  expect(hidden).toEqual([0, 0, 0])
})

journey.for(['pa', 'as'])('in %s the months have names, though browsers know none', async (language, { app }) => {
  await app.signIn('ca', { language })
  await app.open()
  await app.tap('mandi_mandiwise_rate')
  await front(app, /^commodity_rate_/)
    .first()
    .tap()
  await front(app, 'mandi_rate')
    .getByText(/\d\d [^ -~]+ \d{4}/)
    .first()
    .waitFor()
})

journey('the terms of a payment change with the language', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 1, credit: 5000 })
  await app.open()
  await app.tap('my_profile')
  await front(app, 'optionChangeLanguage').tap()
  await app.tap('cvLangItemHindi')
  await front(app, 'btnContinue').tap()
  await front(app, 'optionChangeLanguage').waitFor()
  await app.back()
  await app.tap('tab_orders')
  await front(app, /^pay_/).first().tap()
  await app.page.getByText('दो कामकाजी दिन').waitFor()
})

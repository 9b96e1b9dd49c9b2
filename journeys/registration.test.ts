import { type App, expect, front, journey, pickFile } from './support/app'
import { tapTwice } from './support/steps'

const goOn = (app: App) => front(app, 'btnContinue').tap()

journey('a farmer registers, is interrupted, and goes on where he was', async ({ app, sandbox }) => {
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.context.grantPermissions(['geolocation'])
  await app.context.setGeolocation({ latitude: 20.1, longitude: 74.2 })
  await app.open()
  await app.tap('btnIntro')
  await front(app, 'etMobileNumber').fill('9876543210')
  await goOn(app)

  await front(app, 'tvRoleFarmer').tap()
  await goOn(app)

  await front(app, 'userPic').tap()
  await pickFile(app)
  await front(app, 'original').waitFor()
  await app.page.getByRole('button', { name: 'Done' }).tap()
  await front(app, 'btnContinue')
    .filter({ hasText: /^CONTINUE$/ })
    .tap()

  await front(app, 'tvEnterName').fill('   ')
  expect(await front(app, 'btnContinue').isDisabled()).toBe(true)
  await front(app, 'tvEnterName').fill(' Ramesh Kumar ')
  await goOn(app)
  await front(app, 'ivSearch').tap()
  await front(app, 'etSearch').fill('gold')
  await app.page.getByText('Searched commodity not available').waitFor()

  await app.open()
  await tapTwice(app, 'cvCommodity_2')
  const mend = await sandbox.rule({ service: 'APP', path: '/account/user/form', status: 500 })
  await goOn(app)
  await app.page.getByText('Something went wrong').waitFor()
  await mend()
  await app.passTime(1500)
  await goOn(app)

  await front(app, 'cvLocItem_0').tap()
  await expect.poll(() => front(app, 'cvLocItem_0').getAttribute('aria-pressed')).toBe('true')
  await goOn(app)
  await app.find('tab_home').waitFor()
  const saved = await sandbox.requests({ path: '/account/user/form' })
  expect(saved.at(-1)).toMatchObject({
    body: {
      first_name: 'Ramesh Kumar',
      business_name: 'Farmer',
      role: 'la',
      is_farmer: true,
      business_items: [2],
      location: 'Lasalgaon, Maharashtra',
    },
    reply: { data: { is_registered: true } },
  })

  await app.open()
  await app.find('tab_home').waitFor()
})

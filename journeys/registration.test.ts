import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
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

journey(
  'neither his photo nor a code that nobody checks holds a newcomer up, and his inviter is told',
  async ({ app, sandbox }) => {
    const { user_id: inviter } = await sandbox.addTrader('ca')
    const code = `ZRV${inviter.padStart(5, '0')}`
    await app.store({ languageSelected: true, languageCode: 'en' })
    await app.open()
    await app.tap('btnIntro')
    await front(app, 'etMobileNumber').fill('9876543210')
    await goOn(app)
    await front(app, 'tvRoleFarmer').tap()
    await goOn(app)

    const letPhotoArrive = await sandbox.rule({ service: 'STORE', method: 'PUT', hold: true })
    await front(app, 'userPic').tap()
    await pickFile(app)
    await front(app, 'original').waitFor()
    await app.page.getByRole('button', { name: 'Done' }).tap()
    await front(app, 'btnContinue').filter({ hasText: 'CONTINUE WITHOUT PHOTO' }).tap()

    await front(app, 'tvEnterName').fill('Ramesh Kumar')
    await front(app, 'tvEnterRefCode').tap()
    const letCodeBeChecked = await sandbox.rule({ service: 'APP', path: `/refer/validate/code/${code}`, status: 500 })
    await front(app, 'tvEnableRefCode').fill(code)
    await frontPage(app).getByText('Clear the field to go on without it').waitFor()
    await app.screenshot('unchecked code')
    await letCodeBeChecked()
    await letPhotoArrive()
    await goOn(app)

    // The back end takes him for registered before he has said where he is at home.
    await sandbox.rule({ service: 'APP', path: '/account/user/form', reply: { data: { is_registered: true } } })
    await front(app, 'cvCommodity_2').tap()
    await goOn(app)
    await frontPage(app).getByText('Sharing Location').waitFor()
    const saved = await sandbox.requests({ path: '/account/user/form' })
    expect(saved.at(-1)?.body).toMatchObject({ profile_image: expect.stringContaining('http') })

    await app.open()
    await app.find('tab_home').waitFor()
    await expect
      .poll(() => sandbox.requests({ path: '/refer/create' }))
      .toMatchObject([{ body: { referred_by_user_code: code }, reply: { result: { success: 1 } } }])
  },
)

journey('who has to sign in again while he registers is invited still', async ({ app, sandbox }) => {
  const { user_id: inviter } = await sandbox.addTrader('ca')
  const code = `ZRV${inviter.padStart(5, '0')}`
  const newcomer = '9876543210'
  const signIn = async () => {
    await front(app, 'btnIntro').tap()
    await front(app, 'etMobileNumber').fill(newcomer)
    await goOn(app)
  }
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open(`?invitedby=${code}`)
  await signIn()
  await front(app, 'tvRoleFarmer').tap()
  const letIn = await sandbox.rule({ service: 'APP', path: '/account/user/form', status: 401 })
  await goOn(app)
  await front(app, 'btnIntro').waitFor()
  await letIn()

  // The back end takes him for registered before he has told everything.
  await sandbox.call('PATCH', `traders/${newcomer}`, { user: { is_registered: true } })
  await signIn()
  await app.find('tab_home').waitFor()
  await expect
    .poll(() => sandbox.requests({ path: '/refer/create' }))
    .toMatchObject([{ body: { referred_by_user_code: code }, reply: { result: { success: 1 } } }])
})

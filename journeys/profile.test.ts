import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { sees, tapAgain } from './support/steps'

async function openProfile(app: App) {
  await app.open()
  await app.tap('my_profile')
  await front(app, 'btnEditProfile').waitFor()
}

async function openForm(app: App) {
  await openProfile(app)
  await front(app, 'btnEditProfile').tap()
  await front(app, 'etYourName').waitFor()
}

const edits = (app: App) => app.sandbox.requests({ path: '/account/profile/edit' })

journey('a trader changes who he is, and every screen knows it', async ({ app }) => {
  await app.signIn('la')
  await openForm(app)
  expect(await front(app, 'btnEditProfileSubmit').isDisabled()).toBe(true)
  await front(app, 'etYourName').fill('Asha Devi')
  await front(app, 'etYourLocation').tap()
  await frontPage(app).getByText('No,  don’t share my location').tap()
  await front(app, 'etLocationSearch').fill('Lasalgaon')
  await front(app, /^locationselect/)
    .first()
    .tap()
  await front(app, 'btnChooseLocation').tap()
  await front(app, 'btnEditProfileSubmit').tap()
  await sees(app, 'Asha Devi')
  await sees(app, 'Lasalgaon, Maharashtra')
  expect((await edits(app))[0]?.body).toMatchObject({ first_name: 'Asha Devi', location: 'Lasalgaon, Maharashtra' })
})

journey('a back end that writes otherwise signs nobody out, and loses nothing by an edit', async ({ app, sandbox }) => {
  await app.signIn('ca')
  const profile = { role: 'CA', is_farmer: 'False', is_mq: '0', business_items: null }
  const letWrite = await Promise.all([
    sandbox.rule({ service: 'APP', path: '/account/self/profile/details', reply: { data: profile } }),
    sandbox.rule({ service: 'HOME_CONFIG', path: '/homeconfig', reply: { data: { profile } } }),
  ])
  await openForm(app)
  await front(app, 'etYourName').fill('Asha Devi')
  await front(app, 'btnEditProfileSubmit').tap()
  await sees(app, 'Asha Devi')
  expect((await edits(app))[0]?.body).not.toHaveProperty('business_items')
  for (const end of letWrite) await end()
  await openProfile(app)
  await sees(app, 'Onion')
})

journey('a home page that comes after he has changed his name leaves him the new one', async ({ app, sandbox }) => {
  await app.signIn('la')
  const bringHome = await sandbox.rule({ service: 'HOME_CONFIG', path: '/homeconfig', hold: true, times: 1 })
  await openForm(app)
  await front(app, 'etYourName').fill('Asha Devi')
  await front(app, 'btnEditProfileSubmit').tap()
  await sees(app, 'Asha Devi')
  const home = app.page.waitForResponse('**/homeconfig?*')
  await bringHome()
  await (await home).finished()
  await tapAgain(app, 'btnEditProfile')
  expect(await front(app, 'etYourName').inputValue()).toBe('Asha Devi')
})

journey(
  'a home service that still names his old role signs him out never, customer care once',
  async ({ app, sandbox }) => {
    const { mobile } = await app.signIn('ca', { parties: 1 })
    const stale = { service: 'HOME_CONFIG', path: '/homeconfig', reply: { data: { profile: { role: 'la' } } } } as const
    const catchUp = await sandbox.rule(stale)
    for (let start = 0; start < 2; start++) {
      await openProfile(app)
      await app.back()
      await app.find('tab_counterparties').getByText('Suppliers').waitFor()
    }
    await catchUp()

    // What the open app has asked for could sign him out already.
    await app.page.goto('about:blank')
    await sandbox.call('PATCH', `traders/${mobile}`, { profile: { role: 'la' }, user: { role: 'la' } })
    await app.open()
    await sees(app, 'Please log in again')
    await front(app, 'btnIntro').tap()
    await front(app, 'etMobileNumber').fill(mobile)
    await front(app, 'btnContinue').tap()
    await app.find('tab_counterparties').getByText('Buyers').waitFor()
    await openProfile(app)
    await app.back()
    await app.find('tab_counterparties').getByText('Buyers').waitFor()
  },
)

journey('who changes the side of the market signs in again, also when the answer is lost', async ({ app, sandbox }) => {
  await app.signIn('ca', { orders: 1 })
  await openForm(app)
  await front(app, 'tvRolelabelUserTypeSelectionLA').tap()
  await front(app, 'btnEditProfileSubmit').tap()
  await sandbox.rule({ service: 'APP', path: '/account/profile/edit', lost: true })
  await frontPage(app).getByText('CHANGE', { exact: true }).tap()
  await sees(app, 'LOGIN')
})

journey(
  'a new photo is saved without what is typed beside it, and one that fails can be sent again',
  async ({ app, sandbox }) => {
    await app.signIn('ca')
    await openForm(app)
    await front(app, 'etYourName').fill('Not sent')
    const letSave = await sandbox.rule({ service: 'APP', path: '/account/profile/edit', status: 500 })
    await front(app, 'ivChangeProfilePhoto').tap()
    await pickFile(app)
    await frontPage(app).getByText('DONE').tap()
    const photo = frontPage(app).getByRole('button', { name: 'Try again' })
    await photo.waitFor()
    await letSave()
    await app.passTime(1500)
    await photo.tap()
    const saved = async () => (await edits(app)).filter(({ status }) => status === 200).map(({ body }) => body)
    await expect.poll(saved).toEqual([expect.objectContaining({ profile_image: expect.stringContaining('/') })])
    expect(await saved()).not.toMatchObject([{ first_name: 'Not sent' }])
    expect(await front(app, 'etYourName').inputValue()).toBe('Not sent')
    expect(await sandbox.call('GET', 'objects')).toHaveLength(1)
  },
)

journey('commodities are gone once that is saved, and the last one only makes room', async ({ app, sandbox }) => {
  await app.signIn('la')
  await openProfile(app)
  await front(app, 'btnManageCommodity').tap()
  const names = async () => (await frontPage(app).locator('main li').allInnerTexts()).map((text) => text.trim())
  await front(app, 'btnAddMoreCommodity').waitFor()
  const [first, second, third] = await names()

  const removeAll = async (count: number) => {
    await tapAgain(app, 'btnEditCommodities')
    for (let left = count; left > 0; left--) {
      await front(app, /^btnDelete_/)
        .first()
        .tap()
      await frontPage(app).getByText('YES', { exact: true }).tap()
      await expect.poll(() => front(app, /^btnDelete_/).count()).toBe(2 - (count - left))
    }
    await front(app, 'btnDone').tap()
  }
  const letSave = await sandbox.rule({ service: 'APP', path: '/account/profile/edit', status: 500 })
  await removeAll(1)
  await sees(app, 'Something went wrong')
  expect(await names()).toEqual([first, second, third])
  await letSave()
  await removeAll(2)
  await sees(app, `”${first}, ${second}” Successfully Removed`)
  expect(await names()).toEqual([third])

  await tapAgain(app, 'btnEditCommodities')
  await front(app, /^btnDelete_/).tap()
  await frontPage(app).getByText('ADD ANOTHER', { exact: true }).tap()
  await frontPage(app).locator('[aria-pressed=false]').first().tap()
  await front(app, 'btnContinue').tap()
  await expect.poll(() => front(app, /^btnDelete_/).count()).toBe(2)
  await tapAgain(app, 'btnDone')
  await sees(app, 'Commodity successfully changed')
  expect(await names()).toHaveLength(2)
})

journey('without a connection the profile shows what the phone knows, and no form opens', async ({ app }) => {
  await app.signIn('ca')
  await openProfile(app)
  await app.back()
  await app.context.setOffline(true)
  await app.passTime(1500)
  await app.tap('my_profile')
  await front(app, 'btnEditProfile').tap()
  await sees(app, 'Please check your internet connection')
  expect(await front(app, 'etYourName').count()).toBe(0)
})

journey('the account moves to a new number, once its code has come', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('la')
  await openForm(app)
  await front(app, 'tvChangeNumber').tap()
  await front(app, 'btnNext').tap()
  await front(app, 'etNewMobileNumber').fill('9000000001')
  await front(app, 'btnContinue').tap()
  await sees(app, 'This number is already registered')
  await front(app, 'etNewMobileNumber').fill('9876543299')
  await tapAgain(app, 'btnContinue')
  await sees(app, mobile)
  await sandbox.rule({ service: 'APP', path: '/account/update/contact/*', lost: true })
  await front(app, 'btnSendOtp').tap()
  await expect.poll(() => front(app, 'etMobileNumber').inputValue()).toBe('9876543299')
  await app.passTime(1000)
  await sees(app, 'Your new mobile number has been successfully registered')
})

journey('whoever has a credit line switches its lock on, and off again', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('ca')
  await sandbox.call('PATCH', `traders/${mobile}`, { profile: { credit_facility: true } })
  const devTools = await app.context.newCDPSession(app.page)
  await devTools.send('WebAuthn.enable')
  await devTools.send('WebAuthn.addVirtualAuthenticator', {
    options: { protocol: 'ctap2', transport: 'internal', hasUserVerification: true, isUserVerified: true },
  })
  await openProfile(app)
  const isLocked = () => app.page.evaluate("localStorage.getItem('SET_SECURITY_ENABLE_ON_APP_LEVEL')")
  for (const isOn of [true, false]) {
    await tapAgain(app, 'toggleSecurity')
    await expect.poll(isLocked).toBe(String(isOn))
    expect(await front(app, 'toggleSecurity').isChecked()).toBe(isOn)
  }
  expect((await edits(app)).map(({ body }) => body)).toMatchObject([
    { security_check_enabled: true },
    { security_check_enabled: false },
  ])
})

journey('every row of the profile leads to its page, and back', async ({ app }) => {
  await app.signIn('ca')
  await openProfile(app)
  const pages = {
    optionChangeLanguage: 'Select Language',
    optionKyc: 'KYC',
    optionBankDetails: 'Bank Accounts',
    optionReferAndEarn: 'Referral',
    optionCashbackEarnings: 'Cashback',
    optionFeedbackRating: 'Do you like using Zorvi?',
    optionFAQs: 'Zorvi',
    optionPrivacyPolicy: 'Privacy Policy',
    optionTermAndCondition: 'Terms & Conditions',
  }
  for (const [row, title] of Object.entries(pages)) {
    await front(app, row).tap()
    await front(app, row).waitFor({ state: 'detached' })
    await frontPage(app).getByText(title).first().waitFor()
    await app.back()
    await front(app, row).waitFor()
  }
})

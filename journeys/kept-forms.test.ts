import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { readsWhatMayBeThere, recordPayment, sees, tapAgain } from './support/steps'

const creations = (app: App) => app.sandbox.requests({ path: '/v2/order/create/new' })

const photosAdded = (app: App) => expect.poll(() => front(app, 'tv_image_count').textContent())

/** From his home screen to the photos of the slip, one of which is stored. */
async function beginOrder(app: App) {
  const trader = await app.signIn('ca', { parties: 1, orders: 2 })
  await app.open()
  await app.tap('fab_add_order')
  await front(app, 'select_agent_1').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await photosAdded(app).toContain('1 file')
  // It counts from when it was picked, and outlives the page once it is stored.
  await expect.poll(() => front(app, 'btnContinue').isEnabled()).toBe(true)
  return trader
}

/** On to the last step, where only the confirmation is missing. */
async function fillInOrder(app: App) {
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'btnConfirm').waitFor()
}

/** How many photos each order has that the back end knows of that amount. */
async function recordedOrders(app: App, token: string) {
  const { la_id } = (await creations(app))[0]!.body as Record<string, string>
  const answer = await fetch(
    `${app.sandbox.origin}/services/app/v2/order/paginated/individual/order?cp_id=${la_id}&page=1`,
    { headers: { authorization: `Token ${token}` } },
  )
  const { data } = (await answer.json()) as { data: { results: { total_amount: string; images: unknown[] }[] } }
  return data.results.filter((order) => order.total_amount === '125000').map(({ images }) => images.length)
}

const readCopies = (app: App) =>
  app.page.evaluate(() => Object.entries<string>(localStorage).filter(([key]) => key.startsWith('keptForm')))

/** When its battery dies, the phone forgets what was removed in the last minutes. */
const bringBack = (app: App, written: [string, string][]) =>
  app.page.evaluate((all) => {
    for (const [key, copy] of all) localStorage.setItem(key, copy)
  }, written)

/** Nothing has opened above the home screen by then. */
async function findsNothingOpen(app: App) {
  await front(app, 'tab_home').waitFor()
  await app.rest()
  expect(await front(app, 'tab_home').count()).toBe(1)
}

journey('an order outlives its page, whichever app is in front, and is made once', async ({ app }) => {
  const { token } = await beginOrder(app)
  await front(app, 'add_more').tap()
  const camera = app.page.waitForEvent('filechooser')
  await front(app, 'ivCameraView').tap()
  await camera
  // On his way back he taps a notification.
  await app.comeBackToNothing('?screenName=profile')
  await front(app, 'optionBankDetails').waitFor()
  await app.back()
  await photosAdded(app).toContain('1 file')
  await fillInOrder(app)
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await front(app, 'btnConfirm').waitFor()
  await app.screenshot('confirm')
  await app.back()
  await expect.poll(() => front(app, 'etAmount').inputValue()).toBe('1,25,000')
  await tapAgain(app, 'btnContinue')
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('March 2024').waitFor()
  expect(await recordedOrders(app, token)).toEqual([1])
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await findsNothingOpen(app)
  expect(await creations(app)).toHaveLength(1)
})

journey('an order that was on its way when the phone threw its page away does not open again', async ({ app }) => {
  const { token } = await beginOrder(app)
  await fillInOrder(app)
  await app.leaveForAnotherApp()
  const written = await readCopies(app)
  expect(written).toHaveLength(1)
  await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, times: 1 })
  await tapAgain(app, 'btnConfirm')
  await expect.poll(() => creations(app)).toHaveLength(1)
  await app.leaveForAnotherApp()
  expect(await readCopies(app)).toEqual([])
  await bringBack(app, written)
  await app.comeBackToNothing()
  await sees(app, 'The order may have been saved')
  await readsWhatMayBeThere(app, 'tab_orders')
  await findsNothingOpen(app)
  expect(await recordedOrders(app, token)).toHaveLength(1)
})

journey('a payment that was on its way when the phone threw its page away is named once', async ({ app }) => {
  await app.signIn('la', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await front(app, /^order_/)
    .first()
    .tap()
  await front(app, 'record_payment').tap()
  await front(app, 'etPayableAmount').fill('4000')
  await app.sandbox.rule({ service: 'APP', path: '/order/payment/record/create', hold: true })
  await recordPayment(app)
  await expect.poll(() => app.sandbox.requests({ path: '/order/payment/record/create' })).toHaveLength(1)
  await app.comeBackToNothing()
  await sees(app, '₹4,000')
  await app.screenshot('may be there')
  await readsWhatMayBeThere(app, 'tab_payments')
  await app.comeBackToNothing()
  await findsNothingOpen(app)
})

journey('whoever comes back with a link reads first what may have been saved, and is led on then', async ({ app }) => {
  await beginOrder(app)
  await fillInOrder(app)
  await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, times: 1 })
  await tapAgain(app, 'btnConfirm')
  await expect.poll(() => creations(app)).toHaveLength(1)
  await app.comeBackToNothing('?screenName=ds_feed')
  await front(app, 'got_it').tap()
  await front(app, 'tab_market').and(app.page.locator('[aria-current=page]')).waitFor()
})

journey(
  'a form that another window still has open is not opened twice, and what he leaves is gone',
  async ({ app }) => {
    await beginOrder(app)
    await app.leaveForAnotherApp()
    const written = await readCopies(app)
    const first = app.page
    app.page = await app.context.newPage()
    await app.open()
    await findsNothingOpen(app)
    await app.page.close()
    app.page = first
    for (let step = 0; step < 2; step++) await app.back()
    await front(app, 'tab_home').waitFor()
    const photos = async () => (await app.sandbox.requests({ service: 'STORE' })).map(({ method }) => method)
    await expect.poll(photos).toEqual(['PUT', 'DELETE'])
    await bringBack(app, written)
    await app.comeBackToNothing()
    await findsNothingOpen(app)
  },
)

journey('whoever looks for the message with his code comes back to the step of the code', async ({ app, sandbox }) => {
  const mobile = '9000000001'
  await sandbox.rule({ service: 'SMS', hold: true })
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.tap('btnIntro')
  await front(app, 'etMobileNumber').fill(mobile)
  await front(app, 'btnContinue').tap()
  await front(app, 'tvEnterOTP').waitFor()
  await app.leaveForAnotherApp()
  await app.comeBackToNothing('?screenName=link_login&mob=9000000002')
  await expect.poll(() => front(app, 'etMobileNumber').inputValue()).toBe('9000000002')
  await app.back()
  await front(app, 'tvEnterOTP').fill(await sandbox.code(mobile))
  await app.screenshot('code')
  await front(app, 'btnContinue').tap()
  await front(app, 'tab_home').waitFor()
  expect(await sandbox.requests({ path: '/account/create_otp' })).toHaveLength(1)
})

journey('a payment that he was writing down outlives its page', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 2 })
  await app.open()
  await app.tap('tab_orders')
  await front(app, /^pay_/).first().tap()
  await front(app, 'etPayableAmount').fill('5000')
  await tapAgain(app, 'btnRecordPayment')
  await front(app, 'payment_date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await photosAdded(app).toContain('1 file')
  await front(app, 'btnContinue').tap()
  await frontPage(app).getByText('₹5,000').waitFor()
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await frontPage(app).getByText('₹5,000').waitFor()
  await frontPage(app).getByText('05-Mar-2024').waitFor()
  await app.screenshot('payment')
  await tapAgain(app, 'btnRecordPayment')
  await sees(app, 'Payment added successfully')
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await findsNothingOpen(app)
})

journey('whoever has to sign in again reads so, and finds his order as he left it', async ({ app, sandbox }) => {
  const { token, mobile } = await beginOrder(app)
  await fillInOrder(app)
  const letIn = await sandbox.rule({ service: 'APP', path: '/v2/order/create/new', status: 401 })
  await tapAgain(app, 'btnConfirm')
  await sees(app, 'Please log in again')
  await app.screenshot('signed out')
  await letIn()
  await front(app, 'btnIntro').tap()
  await front(app, 'etMobileNumber').fill(mobile)
  await front(app, 'btnContinue').tap()
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('March 2024').waitFor()
  expect(await recordedOrders(app, token)).toEqual([1])
  expect((await sandbox.requests({ service: 'STORE' })).map(({ method }) => method)).not.toContain('DELETE')
})

journey('the photos of an order outlive a dead battery, also where he signs in again days later', async ({ app }) => {
  const { token, mobile } = await beginOrder(app)
  await fillInOrder(app)
  await app.leaveForAnotherApp()
  const written = await readCopies(app)
  await tapAgain(app, 'btnConfirm')
  await expect.poll(() => creations(app)).toHaveLength(1)
  await expect.poll(() => recordedOrders(app, token)).toEqual([1])
  await bringBack(app, written)
  await app.passTime(3 * 86_400_000)
  const letIn = await app.sandbox.rule({ service: 'APP', status: 401 })
  await app.comeBackToNothing()
  await sees(app, 'Please log in again')
  await letIn()
  await front(app, 'btnIntro').tap()
  await front(app, 'etMobileNumber').fill(mobile)
  await front(app, 'btnContinue').tap()
  await findsNothingOpen(app)
  expect(await readCopies(app)).toEqual([])
  expect((await app.sandbox.requests({ service: 'STORE' })).map(({ method }) => method)).toEqual(['PUT'])
})

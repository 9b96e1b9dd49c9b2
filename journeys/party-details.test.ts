import { type App, expect, front, frontPage, journey } from './support/app'
import { describeAccount, recordPayment, tapAgain, tapIfThere } from './support/steps'

const order = /^order_/
const payment = /^payment_\d/
const rupees = (text: string | null) => Number(text?.replace(/\D/g, ''))
const dues = async (app: App) => rupees(await front(app, 'dues').textContent())

async function openParty(app: App) {
  await app.open()
  await app.tap('tab_counterparties')
  await app.tap('select_agent_1')
  await front(app, order).first().waitFor()
}

journey('a buyer pays for an order and finds the page of his supplier true, and as he left it', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 12, payments: 4 })
  await openParty(app)
  // Both lists share the page that he scrolls.
  await front(app, 'tab_payments').tap()
  await app.rest()
  await front(app, 'tab_orders').tap()
  await front(app, order).first().waitFor()
  await app.rest()
  const before = await dues(app)
  const row = front(app, order).nth(7)
  await row.scrollIntoViewIfNeeded()
  const place = async () => (await row.boundingBox())!.y
  const placeBefore = await place()
  const amount = rupees(await row.locator('.text-red').textContent())
  await row.tap()
  await front(app, 'make_payment').waitFor()

  const letAnswer = await app.sandbox.rule({ service: 'APP', path: '/account/profile/details/*', status: 500 })
  await front(app, 'make_payment').tap()
  await recordPayment(app)
  await app.page.getByText('Payment added successfully').waitFor()
  await app.back()
  await expect.poll(() => row.locator('.text-red').textContent()).toBe('₹0')
  await frontPage(app).getByText('Something went wrong').waitFor()
  expect(await dues(app)).toBe(before)
  await expect.poll(place).toBeCloseTo(placeBefore, 0)

  await front(app, 'tab_payments').tap()
  await app.rest()
  await front(app, payment).first().tap()
  await front(app, 'btnViewOrderDetailsProfile').waitFor()
  await app.back()
  await front(app, 'tab_orders').tap()
  await expect.poll(place).toBeCloseTo(placeBefore, 0)

  await letAnswer()
  const tryAgain = frontPage(app).getByText('Try Again')
  await expect.poll(() => tapIfThere(tryAgain).then(() => dues(app))).toBe(before - amount)
})

journey('a supplier first needs the number of his buyer, then reminds him once', async ({ app, sandbox }) => {
  const { token } = await app.signIn('la', { parties: 1, orders: 2 })
  const headers = { authorization: `Token ${token}` }
  const buyers = await (await fetch(`${sandbox.origin}/services/app/account/filter/ca?page=1`, { headers })).json()
  const { username } = buyers.data.results[0]
  await sandbox.call('PATCH', `traders/${username}`, { profile: { has_invalid_number: true } })
  await openParty(app)
  await front(app, 'not_now').tap()
  for (const button of ['add_order', 'add_payment', 'settle_dues', 'payment_reminder']) {
    await front(app, button).tap()
    await front(app, 'confirm').waitFor()
    await app.back()
  }
  await front(app, 'add_number').tap()
  await frontPage(app).locator('input').fill('9876512345')
  await sandbox.call('PATCH', `traders/${username}`, { profile: { has_invalid_number: false } })
  await front(app, 'confirm').tap()
  await front(app, 'call').waitFor()

  await tapAgain(app, 'payment_reminder')
  await app.page.getByText('Reminder Sent!').waitFor()
  expect(await front(app, 'payment_reminder').isDisabled()).toBe(true)
  expect(await sandbox.requests({ path: '/communication/initiate' })).toHaveLength(1)
  expect(await front(app, 'tab_bank_details').count()).toBe(0)
  await front(app, 'tab_payments').tap()
  await frontPage(app).getByText('No payments so far from').waitFor()
  await app.back()
  expect(await front(app, 'btnAddNumber').count()).toBe(0)
})

journey('a buyer adds an account of his supplier, and copies the one at the operator', async ({ app, sandbox }) => {
  const { token } = await app.signIn('ca', { parties: 1, orders: 1 })
  const headers = { authorization: `Token ${token}` }
  const suppliers = await (await fetch(`${sandbox.origin}/services/app/account/filter/la?page=1`, { headers })).json()
  const [{ username, first_name }] = suppliers.data.results
  await sandbox.call('PATCH', `traders/${username}`, { profile: { virtual_account: { is_visible: true } } })
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openParty(app)
  await front(app, 'virtual_account').tap()
  await front(app, 'btnCopyVirtualCardDetails').tap()
  await app.page.getByText('Details Copied!').waitFor()
  const copied = await app.page.evaluate(() => navigator.clipboard.readText())
  expect(copied).toContain(`Account Holder ${first_name}\nAccount No.  9801${username}\n`)
  await front(app, 'got_it').tap()

  await front(app, 'tab_bank_details').tap()
  await frontPage(app).getByText(`No bank account added for ${first_name}`).waitFor()
  await front(app, 'btnAddNewPaymentVideoEmptyView').tap()
  await describeAccount(app)
  await front(app, 'btnContinue').tap()
  await frontPage(app).getByText('3011-XXXX-XXXX-0120').waitFor()
  await front(app, 'add_account').waitFor()
})

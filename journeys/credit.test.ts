/*
 * Journeys in which a buyer looks at his credit and pays some of it back through a payment
 * gateway. `openPayback` leads to the details of a payment, from which the credit history and the
 * payment page open. The gateway is made to pay, to fail or to be left waiting, and the
 * confirmation to the back end can be made to fail separately. Amounts are read from the screen as
 * whole rupees and compared with the requests, which carry paise, so that money is neither taken
 * twice nor shown wrongly.
 */
import { type App, expect, front, journey } from './support/app'
import { addPhoneLock } from './support/phone-lock'
import { atGateway, leaveFor, sees, tapAgain } from './support/steps'

/** From the details of the last payment, by which a buyer has paid some of his credit back. */
async function openPayback(app: App) {
  await app.signIn('ca', { parties: 2, orders: 12, payments: 9, credit: 1_000_000 })
  await app.open()
  await app.tap('tab_payments')
  await front(app, /^payment_/)
    .first()
    .tap()
}

/**
 * Drops all but the digits, so ₹6,00,000 becomes 600000. The element must hold a single amount
 * without paise, as any further digits would be joined on. A text without digits gives 0.
 */
async function getRupees(app: App, id: string) {
  const text = await front(app, id).textContent()
  return Number(text!.replace(/\D/g, ''))
}

/**
 * Counts the reports to the back end that a payment was made, by the part of the path that they
 * share.
 */
const countReports = async (app: App) =>
  (await app.sandbox.requests({ service: 'APP' })).filter(({ path }) => path.includes('/validate/')).length
/**
 * The digit after the underscore leaves out `credit_used` and `credit_left`, which begin alike but
 * aren't rows.
 */
const rows = /^credit_\d/

journey('a buyer pays some of his credit back at the second attempt, and it is less at once', async ({ app }) => {
  await openPayback(app)
  await front(app, 'btnCreditHistory').tap()
  const used = await getRupees(app, 'credit_used')
  const left = await getRupees(app, 'credit_left')
  // What is used and what is left must add up to the whole credit given at sign-in.
  expect(used + left).toBe(1_000_000)
  await expect.poll(() => front(app, rows).count()).toBe(2)

  await front(app, 'btnPayBackCredit').tap()
  expect(await getRupees(app, 'payable_amount')).toBe(used)
  // One rupee more than is due, the smallest amount that has to be refused.
  await front(app, 'etPaybackAmount').fill(String(used + 1))
  await sees(app, 'Amount cannot exceed')
  await app.passTime(1500)
  expect(await front(app, 'btnPayNow').isEnabled()).toBe(false)
  await front(app, 'etPaybackAmount').fill('5000')
  await tapAgain(app, 'btnPayNow')
  // The first attempt fails at the gateway, and the retry has to open a new payment for the same
  // amount.
  await atGateway(app, 'fail')
  await sees(app, 'your money is safe')
  await tapAgain(app, 'btnRetryPayment')
  await atGateway(app, 'pay')
  await sees(app, 'Your payment was successful')
  await app.back()
  // Polled, since the new state may take a moment, but without a restart: 5000 less is used than
  // before.
  await expect.poll(() => getRupees(app, 'credit_used')).toBe(used - 5000)
  expect(await front(app, rows).first().textContent()).toContain('₹5,000')

  const opened = await app.sandbox.requests({ path: '/order/payment/live/paybackinitiate/' })
  // Both attempts are there, each over 5000 rupees, which is 500000 paise.
  expect(opened.map(({ body }) => body)).toEqual(Array(2).fill(expect.objectContaining({ amount_paise: '500000' })))
})

journey('money that was taken for used credit is not taken again, also after a restart', async ({ app, sandbox }) => {
  await openPayback(app)
  await front(app, 'btnCreditHistory').tap()
  await front(app, 'btnPayBackCredit').tap()
  await front(app, 'etPaybackAmount').fill('5000')
  // The gateway takes the money, but the back end can't confirm it. This is the state in which
  // paying again would cost him twice.
  const confirm = await sandbox.rule({ service: 'APP', path: '/order/payment/live/validate/*', status: 500 })
  await tapAgain(app, 'btnPayNow')
  await atGateway(app, 'pay')
  await sees(app, 'Your money has been taken')
  await tapAgain(app, 'btnPayNow')
  // The second tap sends a second report of the same payment and doesn't open the gateway again.
  await expect.poll(() => countReports(app)).toBe(2)
  await confirm()
  await app.open()
  await sees(app, 'Payment added successfully')
  // One payment was opened in all, over both taps and the restart.
  expect(await sandbox.requests({ path: '/order/payment/live/paybackinitiate/' })).toHaveLength(1)
})

journey('what failed while he did something else stands at the head of the page, with its amount', async ({ app }) => {
  await openPayback(app)
  await front(app, 'btnCreditHistory').tap()
  const openPage = async () => {
    await tapAgain(app, 'btnPayBackCredit')
    await front(app, 'etPaybackAmount').waitFor()
  }
  await openPage()
  await front(app, 'etPaybackAmount').fill('500')
  await tapAgain(app, 'btnPayNow')
  // The gateway stands open and nothing has been paid when the app is started anew, so the outcome
  // is unknown.
  await app.page.frameLocator('iframe').getByTestId('pay').waitFor()
  await app.open()
  await app.tap('tab_payments')
  await front(app, /^payment_/)
    .first()
    .tap()
  await front(app, 'btnCreditHistory').tap()
  await openPage()
  await sees(app, '₹500: It is not known yet')
  await leaveFor(app, 300_000)
  await sees(app, '₹500: Payment Failed!')
  // The failure belongs to an earlier visit, so it is told with its amount but offers no retry.
  expect(await app.find('btnRetryPayment').count()).toBe(0)
})

journey(
  'who comes back to the page after more was used reads what is due, and pays with his next tap',
  async ({ app }) => {
    await openPayback(app)
    await front(app, 'btnCreditHistory').tap()
    await front(app, 'btnPayBackCredit').tap()
    await front(app, 'etPaybackAmount').fill('5000')
    const profile = { service: 'APP', path: '/account/self/profile/details' } as const
    // The credit left drops to 400,000 of 1,000,000, so 600,000 is now due. The delay makes his
    // tap come before the new figure does.
    const answerSoon = await app.sandbox.rule({
      ...profile,
      delay: 2000,
      reply: { data: { zorvi_credit_left: 400_000 } },
    })
    await leaveFor(app, 3_600_000)
    // This tap doesn't pay: the amount due has changed meanwhile, so he is shown the new one
    // first.
    await tapAgain(app, 'btnPayNow')
    await sees(app, 'Total Payable Amount: ₹6,00,000')
    expect(await getRupees(app, 'payable_amount')).toBe(600_000)
    await answerSoon()
    // The list of paybacks is slow, yet the new row must be there when he goes back.
    await app.sandbox.rule({ service: 'APP', path: '/v2/order/paginated/payment/paybacklist', delay: 400 })
    await tapAgain(app, 'btnPayNow')
    await atGateway(app, 'pay')
    await sees(app, 'Your payment was successful')
    const opened = await app.sandbox.requests({ path: '/order/payment/live/paybackinitiate/' })
    // A single payment was opened, by the second tap, and over the 5000 that he had typed before
    // leaving.
    expect(opened.map(({ body }) => body)).toEqual([expect.objectContaining({ amount_paise: '500000' })])
    await app.back()
    expect(await front(app, rows).first().textContent()).toContain('₹5,000')
  },
)

journey('nobody but the owner of the phone sees how the credit stands', async ({ app }) => {
  const phoneLock = await addPhoneLock(app)
  await openPayback(app)
  await front(app, 'btnCreditHistory').tap()
  await front(app, 'toggleSecurity').waitFor()
  // The figures must be missing from the page altogether, not just covered by the request for the
  // lock.
  expect(await app.find('credit_used').count()).toBe(0)
  await front(app, 'toggleSecurity').tap()
  await front(app, 'credit_used').waitFor()

  await app.back()
  await phoneLock.opensTo('stranger')
  await tapAgain(app, 'btnCreditHistory')
  await sees(app, 'Authentication failed, Please try again')
  // A stranger ends up at the details of the payment again, with the figures still absent.
  await front(app, 'btnCreditHistory').waitFor()
  expect(await app.find('credit_used').count()).toBe(0)
})

journey('a buyer takes the account for his dues from his profile to a banking app', async ({ app }) => {
  // Without these permissions the browser may refuse the app's copying or the reading back below.
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.signIn('ca', { credit: 1_000_000 })
  await app.open()
  await app.tap('my_profile')
  await front(app, 'btnCopyVirtualCardDetails').tap()
  await sees(app, 'Details Copied!')
  const copied = await app.page.evaluate(() => navigator.clipboard.readText())
  // Checks the text as a whole, line breaks and double spaces included, because that is what he
  // pastes elsewhere.
  expect(copied).toMatch(/^Zorvi Account Info\n\nAccount Holder .+\nAccount No\. {2}\d+\nIFSC Code {2}\w+$/)
})

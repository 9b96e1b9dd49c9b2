/*
 * Journeys about guarding payments by credit with the screen lock of the phone. A simulated lock
 * is put in place before the app starts, except where its absence is the point, and is then told
 * whom it opens to. `startBuyer` leads up to the last button, `pay` presses it, and the app then
 * offers the lock, asks for it or pays. The requests recorded for credit payments tell whether
 * money was really spent, whatever the screen says.
 */
import { type App, expect, front, journey } from './support/app'
import { addPhoneLock } from './support/phone-lock'
import { describeAccount, sees, tapAgain, tapNotification } from './support/steps'

/** A buyer with credit, who is about to pay with it. */
async function startBuyer(app: App) {
  await app.signIn('ca', { parties: 1, orders: 8, payments: 1, credit: 500_000 })
  await app.open()
  await pickOrder(app)
  await front(app, 'btnAddNewAccount').tap()
  await describeAccount(app)
  await front(app, 'btnContinue').tap()
  await chooseCredit(app)
}

/**
 * Usable from any page that shows the tabs. It stops where an account is chosen, so the journeys
 * can repeat it for a second payment.
 */
async function pickOrder(app: App) {
  await app.tap('tab_payments')
  await front(app, 'add_new').tap()
  await front(app, /^order_/)
    .first()
    .tap()
  await front(app, 'btnPayOnline').tap()
}

async function chooseCredit(app: App) {
  await front(app, /^itemBankDetails/).tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'pay_credit').tap()
}

async function pay(app: App) {
  await tapAgain(app, 'btnMakePayment')
}

/**
 * Counts requests that reached the back end, so a payment that the screen doesn't mention is found
 * as well.
 */
const creditPayments = (app: App) => app.sandbox.requests({ path: '/order/payment/pay/later/create' })

journey('a buyer guards his credit with the lock of his phone, and nobody else pays with it', async ({ app }) => {
  const phoneLock = await addPhoneLock(app)
  await startBuyer(app)
  await phoneLock.opensTo('stranger')
  await pay(app)
  await front(app, 'toggleSecurity').tap()
  await sees(app, 'Authentication failed, Please try again')
  // A failed check must leave the switch off, or the lock would count as set up by a stranger.
  expect(await front(app, 'toggleSecurity').isChecked()).toBe(false)
  await phoneLock.opensTo('owner')
  // Any sooner, it belongs to the tap before.
  await app.passTime(500)
  await front(app, 'toggleSecurity').tap()
  // One payment came with the sign-in, and this is the second.
  await sees(app, 'Payments (2)')

  await app.passTime(3000)
  await pickOrder(app)
  await chooseCredit(app)
  await phoneLock.opensTo('stranger')
  await pay(app)
  await sees(app, 'Authentication failed, Please try again')
  // Still only the payment made by the owner: the stranger's attempt stopped before any request
  // was sent.
  expect(await creditPayments(app)).toHaveLength(1)
  await phoneLock.opensTo('owner')
  await pay(app)
  await sees(app, 'Payments (3)')
})

journey('whoever does not want the lock pays by credit without it', async ({ app }) => {
  await addPhoneLock(app)
  await startBuyer(app)
  expect(await app.page.evaluate("localStorage.getItem('SET_BIO_METRIC_ON_DEVICE')")).toBe('true')
  await pay(app)
  await front(app, 'not_now').tap()
  // Declining the lock doesn't cancel the payment: it goes through, and the one from the sign-in
  // becomes two.
  await sees(app, 'Payments (2)')
})

journey('whoever follows a notification while the lock is offered pays nothing', async ({ app }) => {
  await addPhoneLock(app)
  await startBuyer(app)
  await pay(app)
  await front(app, 'not_now').waitFor()
  // The offer is still unanswered here, with the payment waiting behind it.
  await tapNotification(app, 'orders')
  await sees(app, 'Do you want to leave this page?')
  await app.page.getByRole('button', { name: 'Yes' }).tap()
  await sees(app, 'Orders (8)')
  // Gives a payment that might still be on its way time to show up, since an empty list right
  // after leaving would prove little.
  await app.passTime(3000)
  await app.rest()
  expect(await creditPayments(app)).toEqual([])
})

journey(
  "a trader gives his phone a lock, guards his credit with it, and a newer lock doesn't shut him out",
  async ({ app }) => {
    await app.signIn('ca', { credit: 500_000 })
    await app.open()
    await app.tap('my_profile')
    await front(app, 'optionEnableSecurity').tap()
    await front(app, 'createPhoneLock').tap()
    await sees(app, "Create a screen lock in your phone's settings")
    const phoneLock = await addPhoneLock(app)
    // The lock was added while the app was open. The event stands for his return from the settings
    // and makes the app look for a lock again.
    await app.page.evaluate("document.dispatchEvent(new Event('visibilitychange'))")
    await app.back()
    await front(app, 'toggleSecurity').tap()
    await expect.poll(() => front(app, 'toggleSecurity').isChecked()).toBe(true)

    // From here on the app's stored key no longer fits the lock, as after a change of lock.
    await phoneLock.loseKeys()
    // Two quick taps on a switch count as one.
    const switchAgain = async () => {
      await app.passTime(500)
      await front(app, 'toggleSecurity').tap()
    }
    // The first try with the lost key is turned down. The second switches the guard off, so he
    // isn't caught behind a lock that can't open.
    await switchAgain()
    await sees(app, 'Authentication failed, Please try again')
    await switchAgain()
    await expect.poll(() => front(app, 'toggleSecurity').isChecked()).toBe(false)
    await app.back()
    await front(app, 'btnEditProfile').waitFor()
    await app.back()
    await front(app, 'tab_home').waitFor()
  },
)

/*
 * Plays whole trades through the visible texts, with a buyer and a supplier in two apps at once or
 * two traders one after the other in the same app. The small helpers work on the page in front,
 * and each leaves the app where the next step begins, so their order is that of the screens. What
 * one trader does must show up in the other's app, or, after a logout, must be gone.
 */
import { type App, expect, front, frontPage, journey, pickFile } from './support/app'

/** Taps what a trader reads, one after the other. */
async function tap(app: App, ...texts: string[]) {
  // The taps are awaited in turn because a text may appear only after the tap before it. The match
  // is exact, so that 'CONTINUE' does not also find 'CONTINUE WITHOUT PHOTO'.
  for (const text of texts) await frontPage(app).getByText(text, { exact: true }).tap()
}

const sees = (app: App, text: string) => frontPage(app).getByText(text).waitFor()

async function signIn(app: App, mobile: string) {
  await tap(app, 'LOGIN')
  await front(app, 'etMobileNumber').fill(mobile)
  await tap(app, 'CONTINUE')
}

async function signUp(app: App, mobile: string) {
  // The language is stored before the app opens, so the sign-up can start straight at 'LOGIN'.
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await signIn(app, mobile)
  await tap(app, 'Commission Agent', 'CONTINUE', 'CONTINUE WITHOUT PHOTO')
  await front(app, 'tvEnterName').fill('Imran Shaikh')
  await front(app, 'tvEnterBusinessName').fill('Shaikh Traders')
  await tap(app, 'CONTINUE', 'Onion', 'CONTINUE', 'No,  don’t share my location')
  await front(app, 'etSearch').fill('Lasalgaon')
  await tap(app, 'Lasalgaon', 'CONTINUE')
}

async function addPhoto(app: App) {
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await tap(app, 'CONTINUE')
}

journey('two strangers trade, from the sign-up to the cancelled order', async ({ app: buyer, otherApp: supplier }) => {
  // The supplier needs his account first, as the buyer types this number to add him.
  const { mobile } = await supplier.signIn('la')
  await signUp(buyer, '9876543210')
  await tap(buyer, 'Orders', 'CREATE NEW ORDER', 'ADD SUPPLIER', 'ADD MANUALLY')
  await front(buyer, 'phone_text').fill(mobile)
  await tap(buyer, 'ADD SUPPLIER', 'ADD THIS CONTACT')
  await front(buyer, 'select_agent_1').tap()
  await addPhoto(buyer)
  await front(buyer, 'etAmount').fill('90300')
  await front(buyer, 'date').fill('2024-03-05')
  await tap(buyer, 'CONTINUE', 'CONFIRM ORDER')
  await sees(buyer, 'March 2024')

  await supplier.open()
  await tap(supplier, 'Orders', 'Imran Shaikh')
  await sees(supplier, 'Shaikh Traders')
  await front(supplier, 'addNewImage').tap()
  await addPhoto(supplier)
  // One photo came with the buyer's order and one from the supplier, which makes 2. The count is
  // polled because the new photo arrives some time after the last tap.
  await expect.poll(() => front(supplier, 'viewImage').count()).toBe(2)

  // The buyer opens the order only after the supplier's photo has gone up, so his own count of 2
  // proves that it reached him.
  await front(buyer, /^order_/).tap()
  await expect.poll(() => front(buyer, 'viewImage').count()).toBe(2)
  await tap(buyer, 'CANCEL THIS ORDER', 'YES')
  await sees(buyer, 'Cancelled')

  // He still had it open.
  await tap(supplier, 'REJECT THIS ORDER', 'YES')
  await sees(supplier, 'CANCELLED')
  // `count()` does not wait, so the wait for 'CANCELLED' must come first. The pattern covers both
  // buttons, and 0 means that neither is left.
  expect(await front(supplier, /^(withdraw_order|record_payment)$/).count()).toBe(0)
})

journey('who logs out leaves nothing behind for the next trader on the same phone', async ({ app, sandbox }) => {
  await app.signIn('ca', { parties: 3, orders: 3 })
  // The second trader gets no parties or orders, so any row he sees would be from the first.
  const { mobile } = await sandbox.addTrader('ca')
  await app.open()
  // Both lists are opened before the logout, so that the app has loaded something it could leave
  // behind.
  await app.tap('tab_orders')
  await app.tap('tab_counterparties')
  await sees(app, '3 Suppliers')
  await app.tap('tab_home')
  await front(app, 'my_profile').tap()
  await tap(app, 'Logout', 'YES')

  await signIn(app, mobile)
  await app.tap('tab_orders')
  await sees(app, 'No Orders added by you')
  await app.tap('tab_counterparties')
  await sees(app, 'No Suppliers Added')
})

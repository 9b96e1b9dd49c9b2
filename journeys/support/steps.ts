import type { Locator } from 'playwright-core'
import { type App, expect, front, frontPage, pickFile } from './app'

/** Waits until a trader can read it, also in a message that lies over the page. */
export const sees = (app: App, text: string) => app.page.getByText(text).last().waitFor()

/** The same place takes a second tap only after a while, and what binds him takes one only once he can have read it. */
export async function tapAgain(app: App, id: string) {
  await front(app, id).waitFor()
  await app.passTime(1500)
  await front(app, id).tap()
}

/** For a button that the app takes away by itself once all is well again, such as "Try Again": he may be too late for it. */
export const tapIfThere = (button: Locator) =>
  button.evaluateAll(([there]) => (there as HTMLElement | undefined)?.click())

/** For what comes only after a while, such as the word on several attempts: the time passes until it is there. */
export async function waitsFor(app: App, what: Locator) {
  const look = async () => {
    const isThere = (await what.count()) > 0
    // Less than any message stands.
    if (!isThere) await app.passTime(1000)
    return isThere
  }
  // Not so fast that answers seem to take for ever.
  await expect.poll(look, { interval: 500 }).toBe(true)
}

/** Closes page after page until he is back where this stands. Each takes its time to go, and one back too many leaves the app. */
export async function backTo(app: App, id: string) {
  while ((await front(app, id).count()) === 0) {
    const page = await frontPage(app).elementHandle()
    await app.back()
    await expect.poll(() => page!.evaluate((it) => it.isConnected && it.matches('[data-front=true]'))).toBe(false)
  }
}

/** By habit: the second tap comes when the first has changed something already. Meanwhile time passes for nobody else. */
export async function tapTwice(app: App, id: string) {
  const { x, y } = (await front(app, id).boundingBox())!
  const { clock, mouse } = app.page
  // The clock has to stop at a time that hasn't come yet.
  await clock.pauseAt((await app.page.evaluate(() => Date.now())) + 60_000)
  for (let tap = 0; tap < 2; tap++) {
    await mouse.click(x + 50, y + 20)
    await clock.runFor(250)
  }
  await clock.resume()
}

/** Chromium 150 forgets with each new page that it was told to have no network: the page is told itself. */
export const tellPage = (app: App, connection: 'online' | 'offline') =>
  app.page.evaluate((name) => dispatchEvent(new Event(name)), connection)

/** What a trader does on the page of the payment gateway. */
export const atGateway = (app: App, way: 'pay' | 'fail' | 'wallet') =>
  app.page.frameLocator('iframe').getByTestId(way).tap()

/** From the page that asks for photos to the one after it. */
export async function addPhoto(app: App, pick = pickFile) {
  await front(app, 'add_photo').tap()
  await pick(app)
  await front(app, 'tv_image_count').waitFor()
  await front(app, 'btnContinue').tap()
}

/** From the photos of the slip to what it says, up to the tap that leads on to the confirmation. */
export async function describeOrder(app: App, pick = pickFile) {
  await addPhoto(app, pick)
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
}

/** From the amount of a payment to the last tap: it was paid elsewhere, and there is no receipt. */
export async function recordPayment(app: App) {
  await front(app, 'btnRecordPayment').tap()
  await front(app, 'payment_date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'add_photo').waitFor()
  await front(app, 'btnContinue').tap()
  await tapAgain(app, 'btnRecordPayment')
}

/** The form for a bank account, up to the tap that adds it. */
export async function describeAccount(app: App, { number = '30114250120', ifscCode = 'SBIN0001274' } = {}) {
  await front(app, 'etHolderName').fill('Ramesh Gupta')
  await front(app, 'etAccountNumber').fill(number)
  await front(app, 'etRepeatedNumber').fill(number)
  await front(app, 'etIfscCode').fill(ifscCode)
  await front(app, 'branch').waitFor()
}

async function choosePlace(app: App, row: string, name: string) {
  await front(app, row).tap()
  await front(app, 'etSearch').fill(name)
  await front(app, 'cvLocItem_0').getByText(name).tap()
  await frontPage(app).getByRole('button', { name: 'CONTINUE' }).tap()
}

/** All but the tap that books it. The trader's own place stands there already. */
export async function fillInTruck(app: App, otherSide: 'tvSourceLoc' | 'tvDestinationLoc') {
  await front(app, 'cvCommodity').tap()
  await frontPage(app).getByText('Onion', { exact: true }).tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'viewChip').getByText('9.0 Tonne').tap()
  await choosePlace(app, otherSide, 'Nagpur')
  await frontPage(app).getByText('Nagpur (Maharashtra)').waitFor()
}

/** He uses another app, or lays his phone aside, and comes back. */
export async function leaveFor(app: App, milliseconds: number) {
  const show = (state: string) =>
    app.page.evaluate((visibilityState) => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: visibilityState })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  await show('hidden')
  await app.passTime(milliseconds)
  await show('visible')
}

/** Scrolls to a row of a list and stays there until he has read it. */
export async function readRow(app: App, row: Locator) {
  await row.scrollIntoViewIfNeeded()
  // The app hears with the next frame what stands in the window.
  await row.evaluate((element) => new Promise((hear) => new IntersectionObserver(hear).observe(element)))
  await app.passTime(500)
}

/** The app has been closed while something was sent: it opens where that would stand, and he reads that it may be there. */
export async function readsWhatMayBeThere(app: App, tab: 'tab_orders' | 'tab_payments') {
  await front(app, 'got_it').tap()
  await front(app, tab).and(app.page.locator('[aria-current=page]')).waitFor()
}

/** Each supplier of a buyer has a bank account, to which he can pay. */
export async function giveSuppliersAccounts(app: App, token: string) {
  const ask = async (path: string, body?: object) => {
    const init = { method: body ? 'POST' : 'GET', headers: { authorization: `Token ${token}` } }
    const answer = await fetch(`${app.sandbox.origin}/services/app${path}`, { ...init, body: JSON.stringify(body) })
    return (await answer.json()) as { data: { results: { user_id: string }[] } }
  }
  const account = {
    bank_account_holder_name: 'Ravi',
    bank_account_number: '30114250123',
    bank_ifsc_code: 'SBIN0001274',
  }
  const { data } = await ask('/account/filter/la?page=1')
  for (const { user_id } of data.results) await ask(`/account/la/bank/list/add/${user_id}`, account)
}

/** From the newest of his orders to the last step, where 5,000 rupees wait to be paid. */
export async function preparePayment(app: App) {
  await front(app, /^pay_/).first().tap()
  await front(app, 'etPayableAmount').fill('5000')
  await front(app, 'btnPayOnline').tap()
  await front(app, /^itemBankDetails/)
    .first()
    .tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'btnMakePayment').waitFor()
}

/** While the app is open. */
export const tapNotification = (app: App, screenName: string) =>
  app.page.evaluate(
    `navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data: '/?screenName=${screenName}' }))`,
  )

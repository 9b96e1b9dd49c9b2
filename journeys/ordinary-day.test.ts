/*
 * Follows a buyer through everyday orders and payments and watches for things that show only for a
 * moment. Both watchers put a recorder into the loaded document and return a function that reads
 * it, so they must start after the app has opened and before the step they are to observe. The
 * journeys then check the whole record and not just the last state.
 */
import { type App, expect, front, journey } from './support/app'
import { atGateway, describeOrder, giveSuppliersAccounts, preparePayment, sees, tapAgain } from './support/steps'

/** Writes down each warning that is drawn, also one that goes again before he could read it. */
async function watchWarnings({ page }: App) {
  // The observer only posts a message, and the alerts are read when that arrives, in a later task.
  // An alert that is added and removed within one task is thus not written down, while one that
  // outlives it is. The set at the end drops repeats.
  await page.evaluate(`(() => {
    window.warnings = []
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => warnings.push(...[...document.querySelectorAll('[role=alert]')].map((it) => it.textContent))
    new MutationObserver(() => port2.postMessage(0)).observe(document.body, { childList: true, subtree: true })
  })()`)
  return () => page.evaluate<string[]>('[...new Set(warnings)]')
}

/** Writes down each number of rows of that kind that he can read in the list in front. */
async function watchRows({ page }: App, id: string) {
  // Looks once per animation frame and keeps each different number in the order it was first seen.
  // Rows count if their id starts with `_1` after the kind, they are in the front page and they
  // are not hidden.
  await page.evaluate(`(() => {
    window.counts = new Set()
    const look = () => {
      const rows = document.querySelectorAll('[data-front=true] [data-testid^=${id}_1]')
      counts.add([...rows].filter((row) => row.checkVisibility({ visibilityProperty: true })).length)
      requestAnimationFrame(look)
    }
    look()
  })()`)
  return () => page.evaluate<number[]>('[...counts]')
}

/** From his list of orders up to the tap that adds one. */
async function prepareOrder(app: App) {
  await front(app, 'add_new').filter({ visible: true }).tap()
  await front(app, 'select_agent_1').tap()
  await describeOrder(app)
  await tapAgain(app, 'btnContinue')
}

journey.for([300, 3000])(
  '%i ms from his phone, what he adds stands in its list from the first moment',
  async (delay, { app }) => {
    await app.signIn('ca', { parties: 2, orders: 3, payments: 2 })
    await app.open()
    // Both lists are visited before the delay begins, so they are already loaded when the order is
    // added.
    await app.tap('tab_payments')
    await front(app, 'payment_ZP1366').waitFor()
    await app.tap('tab_orders')
    await prepareOrder(app)
    const ordersSeen = await watchRows(app, 'order')
    // The delay is set after the preparation, so it slows just what follows the confirming tap.
    for (const service of ['APP', 'GRAPHQL'] as const) await app.sandbox.rule({ service, delay })
    await tapAgain(app, 'btnConfirm')
    await sees(app, '₹1,25,000')
    // 0 is seen while the confirmation is still in front, then 4, the three orders from the start
    // and the new one. A 3 in between would mean that the list appeared without it.
    expect(await ordersSeen()).toEqual([0, 4])
  },
)

journey('on an ordinary day a buyer reads no warning', async ({ app }) => {
  const { token } = await app.signIn('ca', { parties: 2, orders: 2, credit: 1_000_000 })
  await giveSuppliersAccounts(app, token)
  await app.open()
  const warnings = await watchWarnings(app)
  // The record of warnings is not emptied, so every call also covers the steps since the last one.
  // Time is moved on by 5000 ms after the check, before the next step begins.
  const reads = async (text: string) => {
    await sees(app, text)
    expect(await warnings()).toEqual([])
    await app.passTime(5000)
  }

  await app.tap('tab_orders')
  await prepareOrder(app)
  await tapAgain(app, 'btnConfirm')
  await reads('Order Added')

  await preparePayment(app)
  await tapAgain(app, 'btnMakePayment')
  await atGateway(app, 'pay')
  await reads('Payment added successfully')

  await preparePayment(app)
  await front(app, 'pay_credit').tap()
  await tapAgain(app, 'btnMakePayment')
  await reads('Payment added successfully')

  // The third payment is recorded as cash by hand, after one through the gateway and one on
  // credit.
  await front(app, /^pay_/).first().tap()
  await front(app, 'etPayableAmount').fill('5000')
  await tapAgain(app, 'btnRecordPayment')
  await front(app, 'byCash').tap()
  await front(app, 'payment_date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'add_photo').waitFor()
  await tapAgain(app, 'btnContinue')
  await tapAgain(app, 'btnRecordPayment')
  await reads('Payment added successfully')
})

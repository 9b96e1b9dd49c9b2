import { type App, expect, front, journey, pickFile } from './support/app'
import { atGateway, giveSuppliersAccounts, preparePayment, sees, tapAgain } from './support/steps'

/** Writes down each warning that is drawn, also one that goes again before he could read it. */
async function watchWarnings({ page }: App) {
  await page.evaluate(`(() => {
    window.warnings = []
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => warnings.push(...[...document.querySelectorAll('[role=alert]')].map((it) => it.textContent))
    new MutationObserver(() => port2.postMessage(0)).observe(document.body, { childList: true, subtree: true })
  })()`)
  return () => page.evaluate<string[]>('[...new Set(warnings)]')
}

journey('on an ordinary day a buyer reads no warning', async ({ app }) => {
  const { token } = await app.signIn('ca', { parties: 2, orders: 2, credit: 1_000_000 })
  await giveSuppliersAccounts(app, token)
  await app.open()
  const warnings = await watchWarnings(app)
  const reads = async (text: string) => {
    await sees(app, text)
    expect(await warnings()).toEqual([])
    await app.passTime(5000)
  }

  await app.tap('tab_orders')
  await front(app, 'add_new').tap()
  await front(app, 'select_agent_1').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await front(app, 'tv_image_count').waitFor()
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await tapAgain(app, 'btnContinue')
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

  await front(app, /^pay_/).first().tap()
  await front(app, 'etPayableAmount').fill('5000')
  await front(app, 'btnRecordPayment').tap()
  await front(app, 'byCash').tap()
  await front(app, 'payment_date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'add_photo').waitFor()
  await tapAgain(app, 'btnContinue')
  await tapAgain(app, 'btnRecordPayment')
  await reads('Payment added successfully')
})

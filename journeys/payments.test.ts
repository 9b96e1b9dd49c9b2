import { type App, expect, front, frontPage, journey } from './support/app'
import { recordPayment, tapIfThere } from './support/steps'

const row = /^payment_/

async function openPayments(app: App, role: 'ca' | 'la', payments: number) {
  const { mobile } = await app.signIn(role, { parties: 3, orders: 12, payments })
  await app.sandbox.call('PATCH', `traders/${mobile}`, { configuration: { allowed_call_recording: true } })
  await app.open()
  await app.tap('tab_payments')
  await app.page.getByText(`Payments (${payments})`).waitFor()
}

journey('a buyer opens a payment, its order and its receipt, which he keeps', async ({ app }) => {
  await openPayments(app, 'ca', 9)
  await app.page.getByTestId(row).filter({ hasText: 'Online' }).filter({ hasText: 'successful' }).tap()
  const amount = await front(app, 'tvTotalOrderAmount').textContent()
  await front(app, 'btnViewOrderDetails').tap()
  await frontPage(app)
    .getByText(/^Order #\d+$/)
    .waitFor()
  expect((await front(app, 'tv_total_amount').textContent())?.replace(' ', '')).toBe(amount)
  await app.back()

  await app.context.route('**/receipts/*', (route) => route.abort())
  await front(app, 'viewDocument').tap()
  await frontPage(app).getByRole('heading', { name: 'Payment Receipt', level: 1 }).waitFor()
  await frontPage(app).locator('canvas').waitFor()
  await app.context.unroute('**/receipts/*')
  const download = app.page.waitForEvent('download')
  await front(app, 'btnDownloadPaymentDetails').tap()
  const file = await download
  expect(file.suggestedFilename()).toMatch(/^Zorvi-[\w-]{36}\.pdf$/)
  const content = await (await file.createReadStream()).toArray()
  expect(String(content[0])).toMatch(/^%PDF-/)
})

journey('what answers in place of a receipt is neither saved nor shared', async ({ app }) => {
  await openPayments(app, 'ca', 9)
  const files: unknown[] = []
  app.page.on('download', (file) => files.push(file))
  await app.context.route('**/receipts/*', (route) => route.fulfill({ status: 503, body: 'Busy' }))
  await app.page.getByTestId(row).first().tap()
  await front(app, 'btnDownloadPaymentDetails').first().tap()
  await app.page.getByText('Download failed').waitFor()
  await front(app, 'btnSharePaymentDetails').first().tap()
  await app.page.getByText('Something went wrong.').waitFor()
  expect(files).toEqual([])
})

journey('a receipt that takes long is shared all the same, and back ends the waiting', async ({ app, sandbox }) => {
  await openPayments(app, 'ca', 9)
  // The sandbox holds it: on a busy machine, what a browser is told to hold may come all the same past the app's worker.
  const receipt = '/services/store/receipt.pdf'
  await fetch(`${sandbox.origin}${receipt}`, { method: 'PUT', body: '%PDF-' })
  const reply = { data: { retrievePayment: { receipt } } }
  await sandbox.rule({ service: 'GRAPHQL', operation: 'retrievePayment', reply })
  const bring = await sandbox.rule({ service: 'STORE', hold: true })
  await app.page.getByTestId(row).filter({ hasText: 'Online' }).filter({ hasText: 'successful' }).tap()
  const loader = frontPage(app).getByText('Loading')
  const share = async () => {
    await front(app, 'btnSharePaymentDetails').first().tap()
    await loader.waitFor()
  }
  await share()
  await app.back()
  await loader.waitFor({ state: 'detached' })
  await app.passTime(1500)
  await share()
  await app.passTime(50_000)
  const download = app.page.waitForEvent('download')
  await bring()
  expect((await download).suggestedFilename()).toMatch(/pdf$/)
})

journey('a supplier reads all his payments over a bad connection, each once', async ({ app }) => {
  let failing = 'page: 1,'
  await app.context.route('**/graphql', (route) => {
    const body = route.request().postData() ?? ''
    const fails = body.includes('getPayments(') && body.includes(failing)
    return fails ? route.fulfill({ status: 500 }) : route.continue()
  })
  await app.signIn('la', { parties: 3, orders: 12, payments: 25 })
  await app.open()
  await app.tap('tab_payments')
  const tryAgain = app.page.getByRole('button', { name: 'Try Again' })
  await tryAgain.waitFor()
  failing = 'page: 3,'
  await tryAgain.tap()
  await app.page.getByText('Payments (25)').waitFor()
  const rows = app.page.getByTestId(row)
  const countRows = async () => {
    await rows.last().scrollIntoViewIfNeeded()
    return rows.count()
  }
  await expect.poll(countRows).toBe(20)
  await tryAgain.waitFor()
  failing = 'none'
  // Scrolling asks again too, and takes the button away.
  await tapIfThere(tryAgain)
  await expect.poll(countRows).toBe(25)
  const names = await rows.evaluateAll((all) => all.map((one) => one.getAttribute('data-testid')))
  expect(new Set(names).size).toBe(25)
})

journey('a payment that does not come closes itself alone, and its buyer can be called', async ({ app, sandbox }) => {
  await openPayments(app, 'la', 3)
  const failing = { service: 'GRAPHQL', operation: 'retrievePayment', status: 500 } as const
  const letGo = await sandbox.rule({ ...failing, hold: true, times: 1 })
  const rows = app.page.getByTestId(row)
  await rows.first().tap()
  await front(app, 'back').waitFor()
  await expect.poll(() => sandbox.requests({ operation: 'getPaymentConfig' })).toHaveLength(1)
  await app.back()
  await rows.last().tap()
  await front(app, 'btnCallCounterParty').waitFor()
  await letGo()
  await front(app, 'btnCallCounterParty').tap()
  await front(app, 'btn_call').tap()
  const path = '/v2/account/callRecording/initiate'
  await expect
    .poll(() => sandbox.requests({ path }))
    .toMatchObject([{ body: { source: 'payment' }, reply: { response_code: 80 } }])
  await front(app, 'btnCallCounterParty').waitFor()
  await app.back()

  await sandbox.rule(failing)
  await app.passTime(1500)
  await rows.first().tap()
  await app.page.getByText('Something went wrong.').waitFor()
  await app.page.getByText('Payments (3)').waitFor()
})

journey('a payment made from an older one stands in the list, and nothing is due there any more', async ({ app }) => {
  await openPayments(app, 'la', 9)
  await app.page.getByTestId(row).filter({ hasText: 'refunded' }).tap()
  expect(await front(app, 'tvBalanceOrderAmount').textContent()).not.toBe('₹0')
  await front(app, 'btnViewOrderDetails').tap()
  await front(app, 'record_payment').tap()
  await recordPayment(app)
  await front(app, 'payment_history').waitFor()
  await app.back()
  await expect.poll(() => front(app, 'tvBalanceOrderAmount').textContent()).toBe('₹0')
  await app.back()
  await app.page.getByText('Payments (10)').waitFor()
})

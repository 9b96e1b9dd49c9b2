import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import {
  atGateway,
  describeAccount,
  giveSuppliersAccounts,
  leaveFor,
  preparePayment,
  recordPayment,
  sees,
  tapAgain,
  tellPage,
  waitsFor,
} from './support/steps'

/** A buyer with unpaid orders; his suppliers have a bank account each. */
async function signIn(app: App, credit = 0) {
  const { token } = await app.signIn('ca', { parties: 2, orders: 4, credit })
  await giveSuppliersAccounts(app, token)
}

async function startBuyer(app: App, credit?: number) {
  await signIn(app, credit)
  await app.open()
  await app.tap('tab_orders')
  await preparePayment(app)
}

/** What the newest order says in the list. */
const orderCard = (app: App) => front(app, /^order_/).first()

const initiations = (app: App) => app.sandbox.requests({ path: '/order/payment/live/initiate/' })
const reports = async (app: App) =>
  (await app.sandbox.requests({ service: 'APP' })).filter(({ path }) =>
    path.startsWith('/order/payment/live/validate/'),
  )

journey('a buyer pays online, at the third attempt', async ({ app, sandbox }) => {
  await startBuyer(app)
  const due = Number((await app.page.getByTestId('pending_amount').textContent())!.replace(/\D/g, ''))
  await tapAgain(app, 'btnMakePayment')
  await app.page.frameLocator('iframe').getByTestId('pay').waitFor()
  expect(await app.page.getByText('It is not known yet').count()).toBe(0)
  await app.back()
  await sees(app, 'Payment Cancelled!')
  await tapAgain(app, 'btnMakePayment')
  await atGateway(app, 'fail')
  await sees(app, 'The bank has declined the payment')
  await tapAgain(app, 'btnMakePayment')
  await atGateway(app, 'pay')
  await sees(app, 'Payment added successfully')
  await expect.poll(() => orderCard(app).textContent()).toContain(`₹${due.toLocaleString('en-IN')}`)

  const opened = await initiations(app)
  expect(opened.map(({ body }) => body)).toEqual(Array(3).fill(expect.objectContaining({ amount_paise: '500000' })))
  expect(new Set(opened.map(({ headers }) => headers['idempotency-key'])).size).toBe(3)
  const checkouts = await sandbox.requests({ service: 'GATEWAY', path: '/checkout' })
  expect(checkouts[0]!.body).toMatchObject({ amount: '500000', currency: 'INR', timeout: 180, prefill: { email: /@/ } })
})

journey(
  'money that the gateway has taken is never called a failure, nor taken again, also after a restart',
  async ({ app, sandbox }) => {
    await startBuyer(app)
    const confirm = await sandbox.rule({ service: 'APP', path: '/order/payment/live/validate/*', status: 500 })
    await sandbox.rule({ service: 'GATEWAY', path: '/checkout', reply: { outcome: 'pay' } })
    await tapAgain(app, 'btnMakePayment')
    await sees(app, 'Your money has been taken')
    await tapAgain(app, 'btnMakePayment')
    await expect.poll(async () => (await reports(app)).length).toBe(2)
    await sees(app, 'Your money has been taken')

    await app.open()
    await sees(app, 'Your money has been taken')
    await front(app, 'got_it').tap()
    await confirm()
    await app.open()
    await sees(app, 'Payment added successfully')
    expect(new Set((await reports(app)).map(({ headers }) => headers['idempotency-key'])).size).toBe(1)

    // He looks away: only a tap says that he has read it.
    await app.open()
    await sees(app, 'Payment added successfully')
    await app.back()
    await app.tap('tab_orders')
    await preparePayment(app)
    await sees(app, '₹5,000: Payment added successfully')
    await tapAgain(app, 'btnMakePayment')
    await sees(app, 'Do you want to make another payment of the same amount?')
    await app.page.getByRole('button', { name: /^no$/i }).tap()
    await front(app, 'btnMakePayment').waitFor({ state: 'detached' })
    expect(await initiations(app)).toHaveLength(1)
  },
)

journey('a payment that ends while he is in another app is told once he is back, and once', async ({ app }) => {
  await startBuyer(app)
  const payAndLeave = async () => {
    await tapAgain(app, 'btnMakePayment')
    await app.page.frameLocator('iframe').getByTestId('pay').waitFor()
    await app.leaveForAnotherApp()
    await atGateway(app, 'pay')
    await sees(app, 'Payment added successfully')
  }
  await payAndLeave()
  await app.comeBackToNothing()
  await sees(app, '₹5,000')
  await front(app, 'got_it').tap()

  await app.tap('tab_orders')
  await preparePayment(app)
  await payAndLeave()
  await leaveFor(app, 1000)
  const unread = () => app.page.evaluate(() => localStorage.getItem('openedCheckouts'))
  await expect.poll(unread).not.toContain('paymentId')
  expect(await app.find('got_it').count()).toBe(0)
})

/** He pays in his bank's own app. The back end hears of it, and the gateway's page doesn't. */
async function payAtBank(app: App) {
  await app.page.frameLocator('iframe').getByTestId('pay').waitFor()
  const [checkout] = await app.sandbox.requests({ service: 'GATEWAY', path: '/checkout' })
  const { origin } = app.sandbox
  await fetch(`${origin}/services/gateway/checkout/wallet`, { method: 'POST', body: JSON.stringify(checkout!.body) })
  const [{ headers, body } = {} as never] = await initiations(app)
  const order = `${origin}/services/app/order/details/${(body as { order_id: string }).order_id}`
  const readOrder = async () => (await fetch(order, { headers: { authorization: headers.authorization ?? '' } })).text()
  await expect.poll(readOrder, { timeout: 20_000 }).toContain('"amount":"5000"')
}

journey('a payment that was made is never called cancelled, whichever window hears of it first', async ({ app }) => {
  await startBuyer(app)
  await tapAgain(app, 'btnMakePayment')
  await payAtBank(app)
  const secondWindow = await app.context.newPage()
  await secondWindow.goto('/')
  await secondWindow.getByTestId('got_it').waitFor()
  await app.back()
  await front(app, 'btnMakePayment').waitFor({ state: 'detached' })
  await orderCard(app).waitFor()
  expect(await initiations(app)).toHaveLength(1)
})

journey(
  'whoever waits too long for what a payment needs is let go, and nothing opens over what he does then',
  async ({ app }) => {
    await signIn(app)
    let bring = () => {}
    const isBrought = new Promise<void>((resolve) => (bring = resolve))
    await app.context.route(/start-payment/, async (route) => {
      await isBrought
      await route.continue()
    })
    await app.open()
    await app.tap('tab_orders')
    const pay = front(app, /^pay_/).first()
    await pay.tap()
    await frontPage(app).getByText('Loading').waitFor()
    await app.passTime(20_000)
    await sees(app, 'This is taking too long')
    await orderCard(app).tap()
    await front(app, 'share_order').waitFor()
    const code = app.page.waitForResponse(/start-payment/)
    bring()
    await (await code).finished()
    await app.rest()
    await front(app, 'share_order').waitFor()
    await app.back()
    await pay.tap()
    await front(app, 'etPayableAmount').waitFor()
  },
)

journey(
  'an account that is added on the last page of a payment stands marked in the list behind it',
  async ({ app }) => {
    await startBuyer(app)
    await front(app, 'change_account').tap()
    await front(app, /^itemBankDetails/).waitFor()
    await tapAgain(app, 'btnAddNewAccount')
    await describeAccount(app, { number: '30114250177' })
    await tapAgain(app, 'btnContinue')
    await front(app, /^itemBankDetails/)
      .last()
      .tap()
    await tapAgain(app, 'btnContinue')
    await front(app, 'btnMakePayment').waitFor()
    await app.back()
    await front(app, /^itemBankDetails/)
      .last()
      .waitFor()
    const marked = front(app, /^itemBankDetails/).and(app.page.locator('[aria-pressed=true]'))
    await expect.poll(() => marked.allInnerTexts()).toEqual([expect.stringContaining('0177')])
  },
)

journey('what a wallet pays is found out before anything else is paid', async ({ app, sandbox }) => {
  await startBuyer(app)
  await tapAgain(app, 'btnMakePayment')
  const letKnow = await sandbox.rule({ service: 'APP', path: '/order/details/*', status: 500 })
  await atGateway(app, 'wallet')
  await sees(app, 'It is not known yet')
  // The gateway tells the back end, which runs in this process too, after five seconds.
  await new Promise((later) => setTimeout(later, 5000))
  await letKnow()
  await tapAgain(app, 'btnMakePayment')
  await sees(app, '₹5,000: Payment added successfully')
  expect(await initiations(app)).toHaveLength(1)
})

journey('a checkout that was closed unpaid holds the next payment up for a few minutes only', async ({ app }) => {
  await startBuyer(app)
  await tapAgain(app, 'btnMakePayment')
  await app.page.frameLocator('iframe').getByTestId('pay').waitFor()
  await app.open()
  await app.tap('tab_orders')
  await preparePayment(app)
  await sees(app, 'It is not known yet')
  await sees(app, 'CHECK STATUS')
  const looks = async () => (await app.sandbox.requests({ service: 'APP' })).length
  const before = await looks()
  await tapAgain(app, 'btnMakePayment')
  await expect.poll(looks).toBeGreaterThan(before)
  await app.page.getByRole('status').getByText('It is not known yet').waitFor()
  expect(await initiations(app)).toHaveLength(1)
  await app.passTime(240_000)
  await tapAgain(app, 'btnMakePayment')
  await sees(app, 'your money is safe')
  await tapAgain(app, 'btnMakePayment')
  await atGateway(app, 'pay')
  await sees(app, 'Payment added successfully')
})

journey('credit is only used for the amount that it was allowed for, and once', async ({ app, sandbox }) => {
  await startBuyer(app, 6000)
  const cashBack = app.page.getByText('Eligible For Cashback')
  await cashBack.waitFor()
  await front(app, 'pay_credit').tap()
  await cashBack.waitFor({ state: 'detached' })
  await front(app, 'change_amount').tap()
  await front(app, 'etPayableAmount').fill('7000')
  await front(app, 'btnContinue').tap()
  await sees(app, 'Your Zorvi Credit is not enough')
  expect(await front(app, 'pay_online').getAttribute('aria-pressed')).toBe('true')

  await tapAgain(app, 'change_amount')
  await front(app, 'etPayableAmount').fill('4000')
  await front(app, 'btnContinue').tap()
  await front(app, 'pay_credit').tap()
  await sandbox.rule({ service: 'APP', path: '/order/payment/pay/later/create', lost: true, times: 1 })
  await tapAgain(app, 'btnMakePayment')
  await sees(app, 'Payment added successfully')
  const sent = await sandbox.requests({ path: '/order/payment/pay/later/create' })
  expect(sent.map(({ headers }) => headers['idempotency-key'])).toEqual(
    Array(2).fill(sent[0]!.headers['idempotency-key']),
  )
  expect(sent[0]!.body).toMatchObject({ amount: '4000', mode: 'zorvi', payment_type: 'zorvi_credit' })
})

journey('credit is used once, also where a second window shows the payment first', async ({ app, sandbox }) => {
  await startBuyer(app, 20_000)
  await front(app, 'pay_credit').tap()
  const path = '/order/payment/pay/later/create'
  const stop = await sandbox.rule({ service: 'APP', path, lost: true })
  await tapAgain(app, 'btnMakePayment')
  await waitsFor(app, front(app, 'btnMakePayment').getByText('TRY AGAIN'))
  await stop()

  const secondWindow = await app.context.newPage()
  await secondWindow.goto('/')
  await secondWindow.getByTestId('tab_orders').tap()
  await secondWindow
    .getByTestId(/^order_/)
    .first()
    .tap()
  await secondWindow.getByTestId('payment_history').getByText('5,000').waitFor()
  await tapAgain(app, 'btnMakePayment')
  await sees(app, 'Payment added successfully')
  const sent = await sandbox.requests({ path })
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
})

journey(
  'a payment that he has found in his list himself is no reason to keep him from another one',
  async ({ app, sandbox }) => {
    await startBuyer(app, 20_000)
    await front(app, 'pay_credit').tap()
    const path = '/order/payment/pay/later/create'
    const stop = await sandbox.rule({ service: 'APP', path, lost: true })
    await tapAgain(app, 'btnMakePayment')
    const lookOn = async () => {
      await app.passTime(2000)
      return front(app, 'btnMakePayment').getByText('TRY AGAIN').count()
    }
    await expect.poll(lookOn).toBe(1)
    await stop()
    await app.open()
    await app.tap('tab_payments')
    await front(app, /^payment_/)
      .getByText('₹5,000')
      .waitFor()

    await app.tap('tab_orders')
    await preparePayment(app)
    await front(app, 'pay_credit').tap()
    const pay = async () => {
      await tapAgain(app, 'btnMakePayment')
      await sees(app, 'Do you want to make another payment of the same amount?')
    }
    const keys = async () =>
      new Set((await sandbox.requests({ path })).map(({ headers }) => headers['idempotency-key']))
    await pay()
    await app.back()
    expect((await keys()).size).toBe(1)
    await pay()
    await app.page.getByRole('button', { name: /^yes$/i }).tap()
    await expect.poll(async () => (await keys()).size).toBe(2)
    await sees(app, 'Payment added successfully')
  },
)

journey(
  'whoever means the earlier payment has recorded that one, also where his connection has gone meanwhile',
  async ({ app, sandbox }) => {
    await signIn(app)
    const path = '/order/payment/record/create'
    const stop = await sandbox.rule({ service: 'APP', path, lost: true })
    const record = async () => {
      await app.open()
      await app.tap('tab_orders')
      await front(app, /^pay_/).first().tap()
      await front(app, 'etPayableAmount').fill('5000')
      await recordPayment(app)
    }
    await record()
    await waitsFor(app, front(app, 'btnRecordPayment').getByText('TRY AGAIN'))
    await stop()
    await record()
    await sees(app, 'Do you want to make another payment of the same amount?')
    await app.context.setOffline(true)
    await tellPage(app, 'offline')
    await app.page.getByRole('button', { name: /^no$/i }).tap()
    await orderCard(app).waitFor()
    await app.page.getByRole('status').getByText('Payment added successfully').waitFor()
    const sent = await sandbox.requests({ path })
    expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
  },
)

journey('a supplier records what he has got; its receipt follows when it can', async ({ app, sandbox }) => {
  await app.signIn('la', { parties: 2, orders: 4 })
  await app.open()
  await app.tap('tab_orders')
  await orderCard(app).tap()
  await front(app, 'record_payment').tap()
  await front(app, 'etPayableAmount').fill('5000')
  await tapAgain(app, 'btnRecordPayment')
  await front(app, 'byCash').tap()
  await front(app, 'payment_date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await front(app, 'tv_image_count').waitFor()
  await front(app, 'btnContinue').tap()

  const letAttach = await sandbox.rule({ service: 'APP', path: '/order/payment/append/images/*', status: 500 })
  await tapAgain(app, 'btnRecordPayment')
  await waitsFor(app, app.page.getByText('The payment is added, but its receipt is not attached yet'))
  await letAttach()
  await tapAgain(app, 'btnRecordPayment')
  await sees(app, 'Payment added successfully')
  await sees(app, '₹5,000')
  const recorded = await sandbox.requests({ path: '/order/payment/record/create' })
  expect(recorded.map(({ body }) => body)).toMatchObject([
    { amount: '5000', date: '2024-03-05', mode: 'cash', image_count: '1', source: 'order_detail' },
  ])
  expect(recorded[0]!.body).toMatchObject({ temp_id: recorded[0]!.headers['idempotency-key'] })
})

journey(
  'what the other side has recorded since a buyer was shown his order is no longer due',
  async ({ app, sandbox }) => {
    await signIn(app)
    await app.open()
    await app.tap('tab_orders')
    const pay = front(app, /^pay_/).first()
    const orders = await pay.waitFor().then(() => front(app, /^pay_/).count())
    const settle = (due: string) =>
      sandbox.rule({ service: 'APP', path: '/order/details/*', reply: { data: { unsettled_amount: due } } })

    const forget = await settle('700')
    await pay.tap()
    await front(app, 'etPayableAmount').waitFor()
    expect(await front(app, 'etPayableAmount').inputValue()).toBe('700')
    await app.back()

    await forget()
    await settle('0')
    await app.passTime(1500)
    await pay.tap()
    await sees(app, 'No Pending Payment')
    await expect.poll(() => front(app, /^pay_/).count()).toBe(orders - 1)
  },
)

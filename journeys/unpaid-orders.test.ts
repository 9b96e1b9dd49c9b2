import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { recordPayment, tapAgain, waitsFor } from './support/steps'

const order = /^order_/

async function openPayments(app: App, role: 'ca' | 'la', orders: number) {
  await app.signIn(role, { parties: 3, payments: 1, orders })
  await app.open()
  await app.tap('tab_payments')
}

/** Everything that the form asks for, and a photo. */
async function describeOrder(app: App) {
  await front(app, 'iw_open_party_picker').tap()
  await front(app, 'select_agent_1').tap()
  await front(app, 'tv_enter_zorvi_amount').fill('125000')
  await front(app, 'tv_enter_amount').fill('30000')
  await front(app, 'commodity_0').tap()
  await front(app, 'tap_open_image_picker').tap()
  await pickFile(app)
  await front(app, 'step_5_filled').waitFor()
  await waitsFor(app, frontPage(app).filter({ hasNot: app.page.getByRole('progressbar') }))
}

const creations = (app: App) => app.sandbox.requests({ operation: 'createOrder' })

journey('a supplier records what one of his buyers has paid for an unpaid order', async ({ app }) => {
  await openPayments(app, 'la', 24)
  await front(app, 'add_new').tap()
  const rows = front(app, order)
  const name = (await rows.first().locator('.subTitle2_14ptMedium').last().textContent())!
  await front(app, 'select_counterparty').tap()
  await front(app, /^select_agent_/)
    .filter({ hasText: name })
    .tap()
  await front(app, 'chosen_counterparty').getByText(name).waitFor()
  const due = (await rows.first().locator('.text-red').textContent())!
  await rows.first().tap()
  const amount = await front(app, 'etPayableAmount').inputValue()
  expect(`₹${amount.replace(/\D/g, '')}`).toBe(due.replaceAll(',', ''))
  await app.back()
  await front(app, 'chosen_counterparty').waitFor()

  await app.passTime(1500)
  await rows.first().tap()
  await recordPayment(app)
  await app.page.getByText('Payments (2)').waitFor()
})

journey('the description of a new order outlives its page, with its photo', async ({ app }) => {
  await openPayments(app, 'ca', 0)
  await front(app, 'add_new').tap()
  await describeOrder(app)
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await front(app, 'step_5_filled').waitFor()
  await tapAgain(app, 'btn_confirm')
  await expect.poll(() => front(app, 'etPayableAmount').inputValue()).toBe('30,000')
  const { images, total_amount } = (
    (await creations(app))[0]!.body as { variables: { input: Record<string, unknown> } }
  ).variables.input
  expect([images, total_amount]).toEqual([[expect.any(String)], 125000])
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await front(app, 'tab_home').waitFor()
  await app.rest()
  expect(await front(app, 'btn_confirm').count()).toBe(0)
})

journey('a buyer without unpaid orders describes one: it is there once, also when he pays later', async ({ app }) => {
  await openPayments(app, 'ca', 0)
  await front(app, 'add_new').tap()
  await describeOrder(app)
  const letGo = await app.sandbox.rule({ service: 'GRAPHQL', operation: 'createOrder', hold: true, lost: true })
  await front(app, 'btn_confirm').dblclick()
  await expect.poll(() => creations(app)).toHaveLength(1)
  await app.back()
  await app.context.setOffline(true)
  await letGo()
  await app.page.getByText('The order may have been saved').waitFor()
  expect(await front(app, 'tv_enter_zorvi_amount').isDisabled()).toBe(true)

  await app.context.setOffline(false)
  await tapAgain(app, 'btn_confirm')
  expect(await front(app, 'etPayableAmount').inputValue()).toBe('30,000')
  await app.back()
  await app.page.getByText('Order Added').waitFor()

  // It waits for its payment at the supplier, who has nothing else to get.
  await front(app, 'chosen_counterparty').waitFor()
  expect(await front(app, order).textContent()).toContain('₹1,25,000')
  await app.back()
  await expect.poll(() => front(app, 'dues').textContent()).toBe('₹1,25,000')
  await app.back()
  await front(app, 'tab_payments').waitFor()
})

journey('an order waits for a photo that did not arrive, and sends it again', async ({ app }) => {
  await openPayments(app, 'ca', 0)
  await front(app, 'add_new').tap()
  const letStore = await app.sandbox.rule({ service: 'STORE', status: 500 })
  await describeOrder(app)
  await front(app, 'retry_upload').waitFor()
  await letStore()
  await tapAgain(app, 'btn_confirm')
  await app.page.getByText('Please wait until photo is added.').waitFor()
  expect(await creations(app)).toEqual([])
  await front(app, 'retry_upload').waitFor({ state: 'detached' })
  await frontPage(app).getByRole('progressbar').waitFor({ state: 'detached' })
  await tapAgain(app, 'btn_confirm')
  await front(app, 'etPayableAmount').waitFor()
  expect(await creations(app)).toMatchObject([
    { body: { variables: { input: { images: [expect.stringMatching(/\.jpg$/)] } } } },
  ])
})

journey('an order that can not be read back is there, and he who leaves it finds it in his list', async ({ app }) => {
  await openPayments(app, 'ca', 5)
  await front(app, 'add_new').tap()
  await front(app, order).first().waitFor()
  const before = await front(app, order).count()
  await front(app, 'add_new').tap()
  await describeOrder(app)
  await app.sandbox.rule({ service: 'GRAPHQL', operation: 'getOrderDetails', status: 500 })
  await tapAgain(app, 'btn_confirm')
  await app.page.getByText('The order is saved').waitFor()
  await app.back()
  await app.page.getByText('Order Added').waitFor()
  await expect.poll(() => front(app, order).count()).toBe(before + 1)
  expect(await creations(app)).toHaveLength(1)
})

journey('what a payment starts with does not come: the trader reads why, and can try again', async ({ app }) => {
  await openPayments(app, 'ca', 5)
  const letCome = await app.sandbox.rule({ service: 'GRAPHQL', operation: 'getOrderConfig', status: 500 })
  await front(app, 'add_new').tap()
  await app.page.getByText('Something went wrong').waitFor()
  await letCome()
  await tapAgain(app, 'add_new')
  await front(app, order).first().waitFor()
})

journey('with one of his buyers nothing is open: a supplier records a new order with him', async ({ app }) => {
  await app.signIn('la', { parties: 8, payments: 1, orders: 3 })
  await app.open()
  await app.tap('tab_payments')
  await front(app, 'add_new').tap()
  const rows = front(app, order)
  await rows.first().waitFor()
  const before = await rows.count()
  await front(app, 'select_counterparty').tap()
  const name = 'Farhan Iyer'
  await front(app, /^select_agent_/)
    .filter({ hasText: name })
    .tap()
  await front(app, 'pay_new_order').tap()
  expect(await front(app, 'tv_name').textContent()).toBe(name)
  await app.back()
  await front(app, 'select_counterparty').waitFor()
  expect(await rows.count()).toBe(before)
})

import { type App, expect, front, frontPage, journey } from './support/app'
import { sees, tellPage } from './support/steps'

const orders = (app: App) => app.sandbox.requests({ path: '/v2/order/create/new' })

/** The same button takes a second tap only after a while. */
async function tap(app: App, id: string) {
  await app.passTime(1600)
  await front(app, id).tap()
}

async function fill(app: App, fields: Record<string, string>) {
  for (const [id, text] of Object.entries(fields)) await front(app, id).fill(text)
}

/** From the choice of the party up to the lots. */
async function fillInDetails(app: App, commodity = 'Onion') {
  await front(app, 'select_agent_1').tap()
  await frontPage(app).getByText(commodity, { exact: true }).last().tap()
  await tap(app, 'btnContinue')
  await fill(app, { zorvi_date: '2024-03-05', truck_number: 'MH 12 AB 1234' })
  await tap(app, 'btnContinue')
  await front(app, 'lot_name').waitFor()
}

/** A buyer's commission bill over ₹10,123 less ₹712, up to the last step. */
async function writeBill(app: App) {
  const { mobile } = await app.signIn('ca', { parties: 2 })
  await app.sandbox.call('PATCH', `traders/${mobile}`, { configuration: { rating_actions: ['ORDER_CREATED'] } })
  await app.open()
  await app.tap('ezorvi_create')
  await front(app, 'ezorvi_type_commission').tap()
  // What is typed takes the place of the "0.0%" that stands there.
  await front(app, 'commission_percentage').press('End')
  await app.page.keyboard.type('1.1')
  await front(app, 'confirm').tap()
  await fillInDetails(app)
  await fill(app, { number_of_packets: '4', total_weight: '4', rate: '25' })
  await tap(app, 'confirm_lot_and_add_new')
  await app.page.getByText('Lot Added Successfully!').waitFor()
  await fill(app, { lot_name: 'Red', number_of_packets: '1', total_weight: '15', rate: '8.20' })
  await tap(app, 'weight_unit_3')
  await tap(app, 'confirm')
  await fill(app, { expense_labour: '600' })
  await tap(app, 'done')
  await expect.poll(() => front(app, 'payable').textContent()).toBe('₹9,411')
  await tap(app, 'confirm')
  await front(app, 'btnConfirm').waitFor()
}

journey('a buyer writes a bill, corrects it, and finds it again with the order that came of it', async ({ app }) => {
  await writeBill(app)
  await app.page.locator('canvas').waitFor()
  await app.back()
  await tap(app, 'edit_lots')
  await tap(app, 'edit_1')
  await fill(app, { total_weight: '20' })
  await tap(app, 'done')
  await front(app, 'edit_1').waitFor()
  await tap(app, 'done')
  await expect.poll(() => front(app, 'payable').textContent()).toBe('₹9,452')
  await tap(app, 'confirm')
  await app.page.locator('canvas').waitFor()
  await tap(app, 'btnConfirm')
  await app.page.getByText('We have created an order').waitFor()
  // How he likes the app is asked over the finished bill, which is there again afterwards.
  await front(app, 'btnCloseFeedback').waitFor()
  await app.back()
  const [order] = await orders(app)
  expect(order!.body).toMatchObject({ total_amount: '9452', ezorvi_type: 'Commission' })

  await tap(app, 'view_order')
  await front(app, 'view_ezorvi').waitFor()
  await app.back()
  await front(app, 'ezorvi_create').waitFor()
})

journey('a bill outlives its page, with the lot that he is typing, and is made once', async ({ app }) => {
  await writeBill(app)
  await app.back()
  await app.back()
  await app.back()
  await fill(app, { lot_name: 'Half', total_weight: '7' })
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await expect.poll(() => front(app, 'total_weight').inputValue()).toBe('7')
  expect(await front(app, 'total').textContent()).toContain('₹10,123')
  await fill(app, { lot_name: '', total_weight: '' })
  await tap(app, 'confirm')
  expect(await front(app, 'expense_labour').inputValue()).toBe('600')
  await tap(app, 'done')
  await expect.poll(() => front(app, 'payable').textContent()).toBe('₹9,411')
  await tap(app, 'confirm')
  await app.page.locator('canvas').waitFor()
  await tap(app, 'btnConfirm')
  await app.page.getByText('We have created an order').waitFor()
  await app.leaveForAnotherApp()
  await app.comeBackToNothing()
  await front(app, 'tab_home').waitFor()
  await app.rest()
  expect(await front(app, 'total_weight').count()).toBe(0)
  expect(await orders(app)).toHaveLength(1)
})

journey('a bill is drawn, and tried again or downloaded, before it is confirmed', async ({ app, sandbox }) => {
  const letDraw = await sandbox.rule({ service: 'APP', path: '/v2/order/create/ezorvi', status: 500 })
  const bills = /\.pdf$/
  await app.context.route(bills, (route) => route.fulfill({ contentType: 'application/pdf', body: '%PDF' }))
  await writeBill(app)
  await app.page.getByText('Something went wrong').waitFor()
  await letDraw()
  await tap(app, 'btnConfirm')
  await app.page.getByText("This file can't be opened").waitFor()
  expect(await orders(app)).toHaveLength(0)
  const confirm = front(app, 'btnConfirm')
  await expect.poll(() => confirm.isDisabled()).toBe(true)
  await front(app, 'download_ezorvi').tap()
  await expect.poll(() => confirm.isEnabled()).toBe(true)

  await app.back()
  await tap(app, 'confirm')
  await expect.poll(() => confirm.isDisabled()).toBe(true)
  const tryAgain = app.page.getByRole('button', { name: 'Try again' })
  await tryAgain.waitFor()
  await app.context.unroute(bills)
  await tryAgain.tap()
  await app.page.locator('canvas').waitFor()
  await expect.poll(() => confirm.isEnabled()).toBe(true)
})

journey('whoever confirms a bill while it is drawn reads that his connection has gone', async ({ app, sandbox }) => {
  await sandbox.rule({ service: 'APP', path: '/v2/order/create/ezorvi', hold: true })
  await writeBill(app)
  await app.context.setOffline(true)
  await tellPage(app, 'offline')
  await app.passTime(1600)
  // What is on its way may hang for a minute.
  await front(app, 'btnConfirm').tap({ timeout: 30_000 })
  await sees(app, 'Please check your internet connection')
})

journey('whatever is tapped while the order travels, and though its answer is lost, there is one', async ({ app }) => {
  await writeBill(app)
  await app.page.locator('canvas').waitFor()
  const letGo = await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, lost: true })
  await tap(app, 'btnConfirm')
  await expect.poll(() => orders(app)).toHaveLength(1)
  for (let press = 0; press < 3; press++) await app.back()
  await app.context.setOffline(true)
  await letGo()
  await app.page.getByText('The order may have been saved').waitFor()

  // Back would let him change the bill, and make a second order of it.
  await app.back()
  await app.context.setOffline(false)
  await front(app, 'try_again').tap()
  await app.page.getByText('We have created an order').waitFor()
  const sent = await orders(app)
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
  expect(new Set(sent.map(({ body }) => (body as { ezorvi_link: string }).ezorvi_link)).size).toBe(1)
})

journey('a supplier writes a bill though nothing is set up, and mends the unit of a lot', async ({ app, sandbox }) => {
  await sandbox.rule({ service: 'APP', path: '/v2/account/ezorvi/config', reply: { data: null } })
  await app.signIn('la', { parties: 2 })
  await app.open()
  await app.tap('ezorvi_create')
  await front(app, 'ezorvi_type_bilti').tap()
  await fillInDetails(app)
  await fill(app, { number_of_packets: '5', total_weight: '3', rate: '20' })
  await app.page.getByText('Maximum: 4').waitFor()
  expect(await front(app, 'confirm').isDisabled()).toBe(true)
  await fill(app, { number_of_packets: '4' })
  await tap(app, 'confirm_lot_and_add_new')

  // They were kilograms: so are those of the next lot.
  for (const id of ['see_details', 'edit_lots', 'edit_0', 'weight_unit_3', 'done']) await tap(app, id)
  await front(app, 'edit_0').waitFor()
  for (const id of ['done', 'confirm']) await tap(app, id)
  await expect.poll(() => front(app, 'weight_unit_3').getAttribute('aria-pressed')).toBe('true')
  await tap(app, 'confirm')
  await expect.poll(() => front(app, 'payable').textContent()).toBe('₹60')
})

journey('on a small phone with large letters every hint can be read, and which unit is chosen', async ({ app }) => {
  await app.page.setViewportSize({ width: 320, height: 568 })
  await app.signIn('ca', { parties: 2, language: 'ta' })
  await app.open()
  await app.page.addStyleTag({ content: 'html { font-size: 130% }' })
  await app.tap('ezorvi_create')
  await front(app, 'ezorvi_type_bilti').tap()
  await fillInDetails(app, 'வெங்காயம்')
  for (let hint = 0; hint < 4; hint++) {
    await app.passTime(5000)
    const { y, height } = (await front(app, 'got_it').boundingBox())!
    expect(y + height).toBeLessThan(568)
    await front(app, 'got_it').tap()
  }
  const { x, width } = (await front(app, 'price_unit_3').boundingBox())!
  expect([x >= 0, x + width <= 320]).toEqual([true, true])
})

journey('customer care writes the bills of a managed client', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('ca', { parties: 1 })
  await sandbox.call('PATCH', `traders/${mobile}`, { profile: { is_mq: true } })
  await app.open()
  await app.tap('ezorvi_create')
  await front(app, 'btn_call_now').waitFor()
})

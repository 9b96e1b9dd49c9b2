/*
 * Follows a single order on its own page while answers come late, fail or arrive in the wrong
 * order. Most journeys start with `openOrder`, and `sandbox.rule` bends the server's answers; the
 * function it returns lifts the rule or lets a held answer go. A rule therefore has to be set
 * before the tap whose request it should catch. The journeys then compare the page, the list
 * behind it and the requests that the sandbox has counted.
 */
import { type App, expect, front, frontPage, journey } from './support/app'
import { redBill } from './support/red-bill'
import { addPhoto, recordPayment, tapAgain, waitsFor } from './support/steps'

async function openOrder(app: App, role: 'ca' | 'la') {
  await app.signIn(role, { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await app.page.getByTestId(/^order_/).tap()
}

journey('a supplier adds a photo to his order and reminds the buyer once', async ({ app, sandbox }) => {
  await openOrder(app, 'la')
  const reminder = front(app, 'payment_reminder')
  // The answer is held back so that the second press falls while the first request is still open.
  const letGo = await sandbox.rule({ service: 'APP', path: '/communication/initiate', hold: true })
  await reminder.tap()
  await app.passTime(1500)
  // `tap` would wait until the button is enabled, so the click is dispatched straight to the
  // element. It must cause no second request, which the length of 1 below confirms.
  await reminder.dispatchEvent('click')
  await letGo()
  await app.page.getByText('Reminder Sent!').waitFor()
  expect(await reminder.isDisabled()).toBe(true)
  expect(await sandbox.requests({ path: '/communication/initiate' })).toHaveLength(1)

  const photos = front(app, 'viewImage')
  // Counted before the upload, so the checks below hold whatever number of photos the order starts
  // with.
  const before = await photos.count()
  await front(app, 'addNewImage').tap()
  await addPhoto(app)
  await expect.poll(() => photos.count()).toBe(before + 1)
  await front(app, 'view_activity').tap()
  await expect.poll(() => front(app, 'photo_batch').getByTestId('viewImage').count()).toBe(before + 1)
})

journey(
  'a wrong slip that he takes back after a failure is not attached with the right one',
  async ({ app, sandbox }) => {
    await openOrder(app, 'la')
    // Attaching fails with 500 until `letAttach` is called, so the first slip is chosen but not
    // stored on the order.
    const letAttach = await sandbox.rule({ service: 'APP', path: '/order/append/images/*', status: 500 })
    await front(app, 'addNewImage').tap()
    await addPhoto(app)
    // The pattern leaves out the first letter and so fits both 'Please' and 'please'.
    await waitsFor(app, app.page.getByText(/lease try again/))
    await letAttach()
    await front(app, 'addNewImage').tap()
    await front(app, 'tv_remove').tap()
    await addPhoto(app)
    await waitsFor(app, front(app, 'view_activity'))
    // One photo is the right slip alone; 2 would mean that the removed one went along with it.
    expect(await front(app, 'viewImage').count()).toBe(1)
  },
)

journey(
  'an answer that was asked for before his payment brings the old balance back neither here nor in the list',
  async ({ app, sandbox }) => {
    await openOrder(app, 'la')
    const balance = front(app, 'tv_balance_amount')
    // Everything but digits is dropped, so '₹1,25,000' becomes 125000.
    const before = Number((await balance.textContent())!.replace(/\D/g, ''))
    const details = { service: 'APP', path: '/order/details/*' } as const
    // `times: 1` holds the first request for the details alone. The one that follows the payment
    // is answered at once, so the held answer is the older of the two.
    const answerLate = await sandbox.rule({ ...details, hold: true, times: 1 })
    await front(app, 'record_payment').tap()
    await frontPage(app).getByText('Loading').waitFor()
    await app.passTime(5000)
    await front(app, 'etPayableAmount').fill('4000')
    await recordPayment(app)
    // Indian grouping, as the page writes it: 125000 less 4000 gives '₹1,21,000'.
    const after = `₹${(before - 4000).toLocaleString('en-IN')}`
    await expect.poll(() => balance.textContent()).toBe(after)

    // The wait is set up before the answer is let go, as a response that came earlier would be
    // missed. `finished()` then makes sure that the whole body has arrived.
    const answer = app.page.waitForResponse('**/order/details/*')
    await answerLate()
    await (await answer).finished()
    await app.back()
    await front(app, 'withdraw_order').waitFor({ state: 'detached' })
    // The digit in the pattern keeps out ids such as `order_status`. The list must show the new
    // balance too, although the old answer came in last.
    expect(await app.page.getByTestId(/^order_\d/).textContent()).toContain(after)
  },
)

journey('customer care records what a managed client has got', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('la', { parties: 1, orders: 1 })
  // The profile is changed between the sign-in and the opening, so the app finds the flag when it
  // loads.
  await sandbox.call('PATCH', `traders/${mobile}`, { profile: { is_mq: true } })
  await app.open()
  await app.tap('tab_orders')
  await app.page.getByTestId(/^order_/).tap()
  await front(app, 'record_payment').tap()
  await front(app, 'btn_call_now').waitFor()
})

journey('a buyer rejects an order once, and finds his list up to date', async ({ app, sandbox }) => {
  await openOrder(app, 'ca')
  const letGo = await sandbox.rule({ service: 'APP', path: '/v2/order/cancel/order/*', hold: true })
  await front(app, 'withdraw_order').tap()
  await tapAgain(app, 'yes')
  await expect.poll(() => front(app, 'withdraw_order').isDisabled()).toBe(true)
  // He leaves the page while his rejection is still held, so the message and the list must come
  // right without that page in front.
  await app.back()
  await letGo()
  await app.page.getByText('Order rejected successfully!').waitFor()
  await app.page.getByText('Rejected', { exact: true }).waitFor()
  const requests = await sandbox.requests({ service: 'APP' })
  // `toMatchObject` also compares the length of an array, so a second cancel request would fail
  // here.
  expect(requests.filter(({ path }) => path.includes('/cancel/order/'))).toMatchObject([
    { body: { status: 'rejected' } },
  ])
})

journey(
  'a buyer comes back to where he stood in his list, and finds there what he has done',
  async ({ app, sandbox }) => {
    await app.signIn('ca', { parties: 1, orders: 30 })
    await app.open()
    await app.tap('tab_orders')
    const orders = app.page.getByTestId(/^order_/)
    await orders.first().waitFor()
    // The list grows as its end comes into view. Scrolling goes on until 25 rows exist, so that
    // the 22nd, `nth(21)`, is surely among them.
    while ((await orders.count()) < 25) await orders.last().scrollIntoViewIfNeeded()
    const order = orders.nth(21)
    await order.scrollIntoViewIfNeeded()
    // The distance from the top of the viewport shows whether the list has kept its place; `y` is
    // undefined while the row has no box.
    const place = async () => (await order.boundingBox())?.y
    const before = await place()

    // One cancel request gets status 500, and the success message is expected all the same.
    await sandbox.rule({ service: 'APP', path: '/v2/order/cancel/order/*', status: 500, late: 1, times: 1 })
    await order.tap()
    await front(app, 'withdraw_order').tap()
    await tapAgain(app, 'yes')
    await app.page.getByText('Order rejected successfully!').waitFor()
    await order.getByText('Rejected').waitFor()
    expect(await place()).toBe(before)

    await app.page.getByRole('button', { name: 'ADD ORDER' }).tap()
    await frontPage(app).getByText('ADD SUPPLIER').waitFor()
    await app.back()
    // The place is measured again only once the list has been asked for four times in all, so a
    // renewed list is what must not jump.
    await expect.poll(async () => (await sandbox.requests({ operation: 'getAllOrders' })).length).toBe(4)
    await expect.poll(place).toBe(before)

    await order.tap()
    await front(app, 'order_status').getByText('ORDER REJECTED').waitFor()
    expect(await front(app, /^(withdraw_order|tv_paid_amount|tv_balance_amount)$/).count()).toBe(0)
  },
)

journey('a buyer reads the bill from which an order was made', async ({ app, sandbox }) => {
  const files = [{ file_id: '1', url: `${sandbox.origin}/bill.pdf` }]
  // The rule stands before `openOrder`, because opening the order is what asks for its details.
  await sandbox.rule({ service: 'APP', path: '/order/details/*', reply: { data: { files } } })
  await app.context.route('**/bill.pdf', (route) => route.fulfill({ contentType: 'application/pdf', body: redBill }))
  await openOrder(app, 'ca')
  await front(app, 'view_ezorvi').tap()
  const page = frontPage(app).locator('canvas')
  // Reads one pixel as red, green, blue and opacity. An undrawn canvas gives four zeros, so the
  // colour is polled until the bill's opaque red is there.
  const colour = () =>
    page.evaluate((canvas: HTMLCanvasElement) => [...canvas.getContext('2d')!.getImageData(9, 9, 1, 1).data])
  await expect.poll(colour).toEqual([255, 0, 0, 255])
})

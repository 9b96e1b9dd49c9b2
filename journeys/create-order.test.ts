/*
 * Journeys that record an order, from choosing the party to the confirmation, mostly with answers
 * that are late, lost or refused. `prepareOrder` signs in and fills in the steps; the journeys
 * then set rules in the sandbox and confirm. What counts in the end is the back end:
 * `recordedOrders` asks it how many such orders there are and how many files each has. One order
 * must stay one order, however often it is tapped, sent again or entered anew while in doubt.
 */
import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import {
  addPhoto,
  describeOrder,
  readRow,
  readsWhatMayBeThere,
  sees,
  tapAgain,
  tapTwice,
  waitsFor,
} from './support/steps'

/** One empty sheet; a reader finds its way through it without a table of contents. */
const bill = {
  name: 'bill.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from(`%PDF-1.4
1 0 obj << /Type /Catalog /Pages 2 0 R >> endobj
2 0 obj << /Type /Pages /Kids [3 0 R] /Count 1 >> endobj
3 0 obj << /Type /Page /Parent 2 0 R /MediaBox [0 0 300 600] >> endobj
trailer << /Root 1 0 R >>`),
}

const inDoubt = 'The order may have been saved'

/**
 * Holds each attempt that arrived, also those whose answer was lost, so its length is the number
 * of sendings and not of orders.
 */
const creations = (app: App) => app.sandbox.requests({ path: '/v2/order/create/new' })

/** From the start of the app up to the last step, where only the confirmation is missing. */
async function fillInOrder(app: App, pick = pickFile) {
  await app.open()
  await app.tap('tab_orders')
  await front(app, 'add_new').tap()
  await fillInSteps(app, pick)
}

/**
 * Starts from the choice of party, whichever button led there, so a journey can fill in the same
 * order a second time. That likeness is what the journeys about doubt depend on.
 */
async function fillInSteps(app: App, pick = pickFile) {
  await front(app, 'select_agent_1').tap()
  await describeOrder(app, pick)
  await tapTwice(app, 'btnContinue')
  await front(app, 'btnConfirm').waitFor()
}

async function prepareOrder(app: App, role: 'ca' | 'la', pick = pickFile) {
  const trader = await app.signIn(role, { parties: 2, orders: 2 })
  await fillInOrder(app, pick)
  // Nothing may be sent while he only fills in. It also means that the first entry in `creations`
  // later belongs to the confirmation.
  expect(await creations(app)).toEqual([])
  return trader
}

/** The files of each order that the back end has for what was sent. */
async function recordedOrders(app: App, role: 'ca' | 'la', token: string) {
  // Takes the other party from the first order sent: a `ca` names a `la_id`, and the other way
  // round. It therefore needs at least one creation.
  const sent = (await creations(app))[0]!.body as Record<string, string>
  const party = sent[role === 'ca' ? 'la_id' : 'ca_id']
  // Asks the back end directly and past the app, so a copy kept on the phone can't make the result
  // look right.
  const answer = await fetch(
    `${app.sandbox.origin}/services/app/v2/order/paginated/individual/order?cp_id=${party}&page=1`,
    { headers: { authorization: `Token ${token}` } },
  )
  const { data } = (await answer.json()) as { data: { results: { total_amount: string; images: { url: string }[] }[] } }
  // The amount picks out the orders made here. `[1]` means one order with one file, `[0]` one
  // order without any, and two entries mean that it was made twice.
  return data.results.filter((order) => order.total_amount === '125000').map(({ images }) => images.length)
}

journey.for(['ca', 'la'] as const)(
  'a trader records an order, from the slip to the list (%s)',
  async (role, { app }) => {
    const { token } = await prepareOrder(app, role)
    await tapAgain(app, 'btnConfirm')
    await app.page.getByText('Order Added').waitFor()
    await app.page.getByText('March 2024').waitFor()
    expect(await recordedOrders(app, role, token)).toEqual([1])
  },
)

journey('taps and back while the order travels change nothing, and a lost answer is looked up', async ({ app }) => {
  const { token } = await prepareOrder(app, 'la')
  // Held as well as lost: the order stays on its way during the taps below, and its answer goes
  // missing when it is let go.
  const letGo = await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, lost: true })
  // Two quick taps on the confirmation must lead to one request.
  await front(app, 'btnConfirm').dblclick()
  await expect.poll(() => creations(app)).toHaveLength(1)
  for (let press = 0; press < 3; press++) await app.back()

  await app.context.setOffline(true)
  await letGo()
  await app.page.getByText('The order may have been saved').waitFor()
  // While the order is in doubt its fields are locked, so that what is sent again is the same as
  // before.
  expect(await front(app, 'etAmount').isDisabled()).toBe(true)

  await app.context.setOffline(false)
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('Order Added').waitFor()
  expect(await recordedOrders(app, 'la', token)).toEqual([1])
  const keys = (await creations(app)).map(({ headers }) => headers['idempotency-key'])
  // Two requests with one key between them: the second asks after the first order instead of
  // making a new one.
  expect([keys.length, new Set(keys).size]).toEqual([2, 1])
})

journey(
  'an order that was on its way when the app was closed is there, and the next like it is another',
  async ({ app, sandbox }) => {
    const { token } = await prepareOrder(app, 'la')
    await sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, times: 1 })
    await tapAgain(app, 'btnConfirm')
    await expect.poll(() => creations(app)).toHaveLength(1)
    // Starts the app anew with the request still open, so no answer can reach the page that sent
    // it.
    await app.open()
    await readsWhatMayBeThere(app, 'tab_orders')
    // The amount in Indian grouping: 125000 is written 1,25,000.
    await readRow(app, front(app, /^order_/).filter({ hasText: '1,25,000' }))
    await tapAgain(app, 'add_new')
    await fillInSteps(app)
    await tapAgain(app, 'btnConfirm')
    await app.page.getByText('Order Added').waitFor()
    // Two orders this time, as he has seen the first in his list and wants another. Photos travel
    // in a request of their own after the order, so the one cut short by the restart has none.
    expect(await recordedOrders(app, 'la', token)).toEqual([1, 0])
  },
)

/** Sends the order. It arrives, and he is told that nobody knows. */
async function loseAnswers(app: App) {
  // Enough answers are lost for the app to give up asking by itself. The orders do arrive, and
  // once the four are used up a later request is answered again.
  await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', lost: true, times: 4 })
  await tapAgain(app, 'btnConfirm')
  await waitsFor(app, app.page.getByText(inDoubt))
}

journey(
  'an order in doubt that his list has, but only on a tab that he has left, is not made twice',
  async ({ app, sandbox }) => {
    const { token } = await prepareOrder(app, 'ca')
    await loseAnswers(app)
    const letListCome = await sandbox.rule({ service: 'GRAPHQL', operation: 'getAllOrders', hold: true })
    // Set up before going back, since an answer that comes before anybody listens for it would be
    // missed.
    const list = app.page.waitForResponse((answer) => !!answer.request().postData()?.includes('getAllOrders'))
    await app.back()
    // Leaves the tab before its list may come, so the order reaches the phone without his having
    // seen it in the list.
    await front(app, 'tab_home').tap()
    await letListCome()
    // Waits for the whole body and then for the app to settle; otherwise the next order might be
    // begun before the list has been taken in.
    await (await list).finished()
    await app.rest()

    await front(app, 'fab_add_order').tap()
    await fillInSteps(app)
    await tapAgain(app, 'btnConfirm')
    await app.page.getByText('Order Added').waitFor()
    // Entering the same order again leads back to the one in doubt, as he had no chance to see
    // that it was there.
    expect(await recordedOrders(app, 'ca', token)).toEqual([1])
  },
)

journey('an order in doubt that stands below the newer ones in his list is not made twice', async ({ app }) => {
  const { token } = await app.signIn('ca', { parties: 2, orders: 6 })
  await fillInOrder(app)
  await loseAnswers(app)
  await app.back()
  await app.page.getByText('March 2024').waitFor()
  await app.passTime(2000)
  await front(app, 'add_new').tap()
  await fillInSteps(app)
  // The doubt is told before he confirms, as soon as the same details are filled in again.
  await app.page.getByText(inDoubt).waitFor()
  await tapAgain(app, 'btnConfirm')
  await app.page.getByText('Order Added').waitFor()
  expect(await recordedOrders(app, 'ca', token)).toEqual([1])
})

journey.for(['ca', 'la'] as const)(
  'an order whose photos did not follow is there, and he adds them where he is told to (%s)',
  async (role, { app, sandbox }) => {
    const { token } = await prepareOrder(app, role)
    // The order itself gets through, but each attempt to add its photos fails until `letAttach` is
    // called.
    const letAttach = await sandbox.rule({ service: 'APP', path: '/order/append/images/*', status: 500 })
    await tapAgain(app, 'btnConfirm')
    await waitsFor(app, app.page.getByText('The order is saved'))
    await app.back()
    await sees(app, 'Open the order to add them')
    await app.page.getByText('March 2024').waitFor()
    // Photos that fail must not cause the order to be sent again: one creation, and an order with
    // no file.
    expect(await creations(app)).toHaveLength(1)
    expect(await recordedOrders(app, role, token)).toEqual([0])

    await letAttach()
    await front(app, /^order_/)
      .filter({ hasText: '1,25,000' })
      .tap()
    await front(app, 'addNewImage').tap()
    await addPhoto(app)
    await front(app, 'view_activity').waitFor()
    // The photo is added to the order that exists already, so there is still one entry, now with
    // one file.
    expect(await recordedOrders(app, role, token)).toEqual([1])
  },
)

journey('half of all requests fail, before or after they were heard: there is one order', async ({ app }) => {
  const { token } = await prepareOrder(app, 'ca')
  let count = 0
  await app.context.route('**/services/app/**', async (route) => {
    // Requests are treated in turns of four. The first is heard but its answer is thrown away, the
    // third is dropped unheard, and the second and fourth pass. The fifth is treated like the
    // first.
    count += 1
    if (count % 2 === 0) return route.continue()
    if (count % 4 === 1) await route.fetch()
    return route.abort()
  })
  await tapAgain(app, 'btnConfirm')
  // Several attempts may be needed before both the order and its photo are through.
  await waitsFor(app, app.page.getByText('Order Added'))
  expect(await recordedOrders(app, 'ca', token)).toEqual([1])
})

journey('a bill that is attached can be read before the order is sent', async ({ app }) => {
  await prepareOrder(app, 'la', () => pickFile(app, bill, 'ivPdfView'))
  await front(app, 'viewImage').tap()
  const page = app.page.locator('canvas')
  // The page of the bill measures 300 by 600, so a canvas twice as high as it is wide shows that
  // this very page was drawn.
  await expect.poll(() => page.evaluate(({ width, height }: HTMLCanvasElement) => height / width)).toBe(2)
  await front(app, 'closePdf').tap()
  await front(app, 'btnConfirm').waitFor()
})

journey(
  'without his own profile a trader is told so, and gets no further than the details',
  async ({ app, sandbox }) => {
    // Set before signing in, so that the profile is missing from the first start. This rule stays
    // to the end: the profile alone is enough to go on.
    await sandbox.rule({ service: 'HOME_CONFIG', status: 500 })
    const letProfileCome = await sandbox.rule({ service: 'APP', path: '/account/self/profile/details', status: 500 })
    await app.signIn('la', { parties: 1, orders: 1 })
    await app.open()
    await app.tap('tab_orders')
    await front(app, 'add_new').tap()
    await front(app, 'select_agent_1').tap()
    await front(app, 'btnContinue').tap()
    await front(app, 'etAmount').fill('500')
    await front(app, 'date').fill('2024-03-05')
    await front(app, 'select_commodity').tap()
    await frontPage(app).getByText('Onion', { exact: true }).tap()
    await front(app, 'btnContinue').tap()
    // Still on the details, with the amount in front, so the step after them hasn't been opened.
    await front(app, 'etAmount').waitFor()
    await front(app, 'btnContinue').tap()
    await app.page.getByText('Something went wrong').last().waitFor()
    expect(await front(app, 'btnConfirm').count()).toBe(0)

    // Ends the failure. The next tap asks for the profile again, and what he filled in has been
    // kept.
    await letProfileCome()
    await tapAgain(app, 'btnContinue')
    await front(app, 'btnConfirm').waitFor()
  },
)

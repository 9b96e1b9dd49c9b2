/*
 * Runs the whole app against the sandbox and checks that an answer which comes late neither covers
 * nor closes the page that the trader has opened meanwhile. A test starts something, holds its
 * answer back, has another page opened on the shared pageStack, lets the answer come and looks at
 * the stack. Backend answers are held by a rule of the sandbox, those of the phone by promises
 * that the test resolves itself. Closing the other page then brings what has waited, or shows that
 * it was dropped.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../sandbox/sandbox'
import { App } from '../app'
import { readUserKycModel } from '../backend/kyc/user-kyc-model'
import { getOrderList } from '../backend/orders/order-graph-repo'
import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { checkKycDocumentStatus } from '../navigation/kyc-intents'
import { orderDetailsIntent } from '../navigation/order-intents'
import { pageStack } from '../navigation/page-stack'
import { addContactIntent, partyDetailsIntent } from '../navigation/party-intents'
import { locationPickerIntent } from '../navigation/place-intents'
import { readContacts } from '../platform/contacts'
import { getCurrentPosition, type PositionAnswer } from '../platform/position'
import { finishSharing } from '../ui/cards/finish-sharing'

vi.mock('../platform/contacts', async (original) => ({ ...(await original<object>()), readContacts: vi.fn() }))
vi.mock('../platform/position')
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
/**
 * Lies outside the document, so look for elements with find and not through document. Clicks work
 * all the same, since Preact puts its listeners on the elements themselves.
 */
const host = document.createElement('div')
const find = (id: string) => host.querySelector<HTMLElement>(`[data-testid="${id}"]`)
const mobile = '9876543210'
/** The code of a page comes late on a busy machine. */
const patience = { timeout: 20_000 }
const wholeKyc = {
  aadhar_id: '234567890123',
  aadhar_front_image: '/front.jpg',
  aadhar_back_image: '/back.jpg',
  pan_id: 'ABCDE1234F',
  pan_image: '/pan.jpg',
  company_name: 'Gupta Fruit',
  phone: '9876543210',
  address: 'Shop 14, Market Yard',
  city: 'Azadpur',
  pin_code: '110033',
  address_proof_image: '/proof.jpg',
  data_upload_completed: true,
}

// AppPreferences and pageStack outlive a test, so both are set anew: a fresh trader with one
// order, and one plain page at the bottom of the stack. Rules go first, since one that a
// broken-off test left behind could still hold requests back.
beforeEach(async () => {
  await sandbox.call('DELETE', 'rules')
  const trader = await sandbox.call('POST', 'traders', { mobile, role: 'ca', parties: 1, orders: 1 })
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
  pageStack.openAlone(<p />)
  render(<App />, host)
})

afterEach(() => render(null, host))

/**
 * Throws when the list doesn't come, so that a test fails here with the status and not later on a
 * missing row.
 */
async function getOrder() {
  const outcome = await getOrderList(1, 0, 'desc')
  if (outcome.status !== 'done') throw new Error(outcome.status)
  return outcome.value.rows[0]!
}

/** Opens a page whose answer waits, begins an order meanwhile, and has the answer come. */
async function goOnBeforeAnswer(path: string, open: () => unknown) {
  // The rule holds only the first request that fits the path, and deleting it lets the answer
  // through. The call of open isn't awaited, since it may not end before that. The 500 ms give its
  // request time to go out, the 1000 ms give the answer time to show an effect.
  const { id } = await sandbox.call('POST', 'rules', { service: 'APP', path, hold: true, times: 1 })
  void open()
  await after(500)
  const order = pageStack.open(<p>The order that he has begun</p>)
  await sandbox.call('DELETE', `rules/${id}`)
  await after(1000)
  expect(pageStack.top).toBe(order)
  return order
}

test.each([
  ['an order', '/order/details/*', async () => orderDetailsIntent((await getOrder()).orderId, { startsPayment: true })],
  [
    'a counterparty',
    '/account/profile/details/*',
    async () => partyDetailsIntent({ partyId: (await getOrder()).la!.userId, startsPayment: true }),
  ],
])('a payment to which a link to %s leads waits until he has done what he has begun', async (_, path, open) => {
  const order = await goOnBeforeAnswer(path, open)
  // Counted while the order is still open. Closing it takes one page away, so the same count again
  // means that another has opened: from 3 to 2 and back to 3, for example.
  const count = pageStack.pages.peek().length
  order.close()
  await vi.waitFor(() => expect(pageStack.pages.peek()).toHaveLength(count), patience)
})

test('that the KYC is complete takes the place of its documents, and of nothing else', async () => {
  const order = await goOnBeforeAnswer('/account/kyc/details', async () => {
    // The backend has the whole KYC before the held request is made, while the app starts from an
    // empty model and so shows the documents.
    await sandbox.call('PATCH', `traders/${mobile}`, { kyc: wholeKyc })
    checkKycDocumentStatus(readUserKycModel({}))
    await vi.waitUntil(() => find('optionFillPanDetails'), patience)
    find('optionFillPanDetails')!.click()
    await vi.waitUntil(() => pageStack.pages.peek().length === 3, patience)
    pageStack.top!.close(true)
  })
  const [home, documents] = pageStack.pages.peek()
  order.close()
  // The documents may close only after the order has. Two pages are left then: the same home, and
  // another one where the documents were.
  await vi.waitUntil(() => !documents!.isOpen, patience)
  expect(pageStack.pages.peek()).toEqual([home, expect.anything()])
})

test('whoever types a number already is not asked for it once more', async () => {
  let answer = () => {}
  vi.mocked(readContacts).mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(undefined)
    }),
  )
  void addContactIntent('home')
  await vi.waitUntil(() => find('add_new'), patience)
  find('add_new')!.querySelector('button')!.click()
  await vi.waitUntil(() => find('add_agent'), patience)
  const pages = pageStack.pages.peek()
  answer()
  await after(50)
  expect(pageStack.pages.peek()).toEqual(pages)
  pageStack.top!.close()
  await after(50)
  // Closing the form must not bring up the late question either: just the pages below it stay.
  expect(pageStack.pages.peek()).toEqual(pages.slice(0, -1))
})

test('whom he picks in the phone book is looked up where he has opened it, and not once he has left', async () => {
  let pick = () => {}
  // Each call makes a new promise and points pick at it, so pick() answers the latest call alone.
  const select = () =>
    new Promise((resolve) => {
      pick = () => resolve([{ name: ['Farida Khan'], tel: ['90000 00012'] }])
    })
  Object.assign(navigator, { contacts: { select } })
  void addContactIntent('home')
  await vi.waitUntil(() => find('phone_book'), patience)
  const phoneBook = pageStack.top!
  const other = pageStack.open(<p>To what a notification has led</p>)
  pick()
  await after(500)
  expect(pageStack.top).toBe(other)
  other.close()
  await vi.waitUntil(() => find('add_this_contact'), patience)

  pageStack.top!.close()
  // The phone book is asked once more, but its page closes before he picks. The contact then leads
  // nowhere, and only the first page is left.
  find('phone_book')!.click()
  phoneBook.close()
  pick()
  await after(500)
  expect(pageStack.pages.peek()).toHaveLength(1)
  Reflect.deleteProperty(navigator, 'contacts')
})

test('why his position is wanted is told where he chooses his place', async () => {
  let refuse = () => {}
  vi.mocked(getCurrentPosition).mockReturnValue(
    new Promise<PositionAnswer>((resolve) => {
      refuse = () => resolve({ status: 'denied' })
    }),
  )
  void locationPickerIntent({ sourceScreen: 'edit_profile' })
  await vi.waitUntil(() => find('etLocationSearch'), patience)
  const other = pageStack.open(<p>To what a notification has led</p>)
  refuse()
  await after(500)
  expect(pageStack.top).toBe(other)
  other.close()
  await vi.waitUntil(() => find('btnShareLoc'), patience)
})

test('a file that took its time is offered where he has asked for it', async () => {
  const share = vi.fn(async () => ({ status: 'shared' }) as const)
  let arrive = () => {}
  const file = new Promise<{ status: 'ready'; share: typeof share }>((resolve) => {
    arrive = () => resolve({ status: 'ready', share })
  })
  const ended = finishSharing(file)
  const other = pageStack.open(<p>Another order</p>)
  arrive()
  await after(50)
  expect(pageStack.top).toBe(other)
  other.close()
  await vi.waitUntil(() => find('btnShareNow'), patience)
  find('btnShareNow')!.click()
  await ended
  expect(share).toHaveBeenCalledOnce()
})

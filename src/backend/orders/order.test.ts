/*
 * Checks how raw answers of the back end become orders, payments and pages, and how a new order
 * becomes a request body. Most cases read a map and compare derived fields or display texts; the
 * later ones answer fetch from one shared mock and look at the outcome and at what was sent.
 * Before each case that mock is emptied and the buyer's role and English are set, on which the
 * expected sides, texts and request variables rely.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { encipheredGatewayKey } from '../../../sandbox/settings'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { getTimeSlotString } from './logistic-bookings'
import { getBillUrl, getOrderId, type Order, readOrder, readOrderDetail, readOrderRow } from './order'
import { OrderImageAppender } from './order-detail-repository'
import { getOrderList, getOrdersWithCounterparty } from './order-graph-repo'
import { orderPostBody } from './order-post-model'
import {
  getArrivalDispatchDateFormatted,
  getCounterPartyUser,
  getDisplayDestinationLocation,
  getDisplaySourceLocation,
  getOrderDate,
  getOrderMonth,
} from './order-sides'
import { getPaymentMode, getPaymentStatus, readPaymentModel } from './payment-model'

const place = (city: string) => ({ city_name: { en: city }, state_name: { en: 'Maharashtra' } })
const buyer = { user_id: '1', first_name: 'Asha', district: place('Pune') }
/**
 * His district is a JSON text with plain names, the buyer's is an object with localized ones, so
 * the cases below read both shapes that a party may have.
 */
const supplier = {
  user_id: '2',
  first_name: 'Ravi',
  district: '{"id": 7, "name": "Nashik", "state_name": "Maharashtra", "district_id": "27"}',
}
const order = { order_id: 'ZO7', id: 7, creator_role: 'la', ca: buyer, la: supplier }

const server = vi.fn<(url: string, request: { method: string; body: string }) => Promise<Response>>()
vi.stubGlobal('fetch', server)
const answer = (reply: object) => new Response(JSON.stringify(reply))

beforeEach(async () => {
  server.mockReset()
  AppPreferences.userRole = 'ca'
  AppPreferences.appGatewayApiKey = encipheredGatewayKey
  await switchLanguage('en')
})

// A null amount means unknown, so paid and balance are empty and not "0". Entries that aren't
// objects drop out of a list, 500 and "500" read alike, and null or {} makes a party undefined.
// Codes are read in small letters, which is why "REJECTED" still brings the balance to 0.
test.each<[sent: object, read: Partial<Order>]>([
  [
    { total_amount: 1200.5, unsettled_amount: null },
    { totalAmount: '1200.5', paidAmount: '', balanceAmount: '' },
  ],
  [{ paid_amount: 12, related_payment_ids: [7], quantity: 12.5 }, { quantity: '12.5' }],
  [{ related_payments: [{ amount: 500 }, 'lost', null] }, { relatedPayments: [readPaymentModel({ amount: '500' })] }],
  [
    { creator_role: 'CA', is_mq: 'yes', status: 'REJECTED', unsettled_amount: '900' },
    { creatorRole: 'ca', isMQOrder: false, balanceAmount: '0' },
  ],
  [
    { files: { url: 'bill.pdf' }, logistic_bookings: [] },
    { files: [], logisticBookings: undefined },
  ],
  [
    { files: 'no list', la: null, ca: {} },
    { files: [], la: undefined, ca: undefined },
  ],
])('one odd value costs no more than its own field: %j', (sent, read) => {
  expect(readOrder({ ...order, ...sent })).toMatchObject({ orderId: 'ZO7', orderNumber: 7, ...read })
})

test('finds the bill, also in a text, and the first truck with a whole weight', () => {
  const files = [{ file_id: 'f', url: 'bill.pdf' }]
  // A text is wrapped in an object under its own key and parsed, so both forms give the same list.
  // Without a file id the address alone doesn't count as a bill.
  for (const sent of [files, JSON.stringify(files)]) expect(getBillUrl(readOrder({ files: sent }))).toBe('bill.pdf')
  expect(getBillUrl(readOrder({ files: [{ file_id: '', url: 'bill.pdf' }] }))).toBeUndefined()
  // Only the first booking is kept, hence 10 and not 5. The slot shows hours without minutes:
  // 00:30 becomes 12am.
  const trucks = [{ weight: 10, start_time: '00:30:00', end_time: '13:00:00' }, { weight: 5 }]
  const truck = readOrder({ logistic_bookings: trucks }).logisticBookings!
  expect([truck.weight, getTimeSlotString(truck)]).toEqual([10, '12am-1pm'])
})

// An order is new up to and including 5 minutes. A negative age, as when the phone's clock runs
// behind, counts as new too; an empty date gives no age, so the number is shown. A draft is
// recognised before its age is looked at.
test.each([
  ['#7', 6, {}],
  ['New Order', 5, {}],
  ['New Order', -3, {}],
  ['Loading...', 60, { isDraft: true }],
  ['#7', 0, { created_on: '' }],
])('is called "%s" %i minutes after it was recorded', (name, minutes, changes) => {
  const created_on = new Date(Date.now() - minutes * 60_000).toISOString()
  expect(getOrderId(readOrder({ ...order, created_on, ...changes }))).toBe(name)
})

test('takes nothing for an order that has no id', () => {
  expect(readOrderRow({ total_amount: '5' })).toBeUndefined()
  expect(() => readOrderDetail({})).toThrow()
})

test.each([
  ['ca', 'Ravi'],
  ['la', 'Asha'],
])('goods travel from the supplier to the buyer, whoever looks (%s)', (role, counterparty) => {
  AppPreferences.userRole = role
  const read = readOrder(order)
  expect(getCounterPartyUser(read)?.firstName).toBe(counterparty)
  expect(getDisplaySourceLocation(read)).toBe('Nashik, Maharashtra')
  expect(getDisplayDestinationLocation(read)).toBe('Pune, Maharashtra')
  // A source district named by the order itself goes before the supplier's own.
  expect(getDisplaySourceLocation(readOrder({ ...order, source_district: place('Solapur') }))).toMatch('Solapur')
})

// An order recorded by "ca" goes by its received date, one recorded by "la" by its dispatch date.
// Where that one is missing, the list takes another date that was sent, while the details fall
// back to the moment of recording: "la" with only a received date gives 05-Mar in the list and
// 01-Apr in the details.
test.each([
  [{ creator_role: 'ca', received_date: '2024-03-05' }, '05-Mar-2024', '05-Mar-2024', 'March 2024'],
  [{ creator_role: 'la', received_date: '2024-03-05' }, '05-Mar-2024', '01-Apr-2024', 'March 2024'],
  [
    { creator_role: 'la', dispatch_date: '2024-02-28', received_date: '2024-03-05' },
    '28-Feb-2024',
    '28-Feb-2024',
    'February 2024',
  ],
  [
    { creator_role: 'ca', dispatch_date: '2024-02-28', received_date: '2024-03-05' },
    '05-Mar-2024',
    '05-Mar-2024',
    'March 2024',
  ],
  [{ order_date: '2024-03-05' }, '05-Mar-2024', '01-Apr-2024', 'March 2024'],
  [{ dispatch_date: 'soon', created_on: null }, '--', '', ''],
])('dates %j', (dates, inList, inDetails, month) => {
  const read = readOrder({ created_on: '2024-04-01T10:00:00Z', ...dates })
  expect([getOrderDate(read), getArrivalDispatchDateFormatted(read), getOrderMonth(read)]).toEqual([
    inList,
    inDetails,
    month,
  ])
})

test.each([
  ['ca', 'received_date'],
  ['la', 'dispatch_date'],
] as const)('a new order of a trader (%s) carries its date as %s', (creatorRole, dateKey) => {
  const body = { caId: '1', laId: '2', commodityId: '3', date: '2024-03-05', totalAmount: '125000' }
  // Comparing the text pins the order of the keys, the nulls that are sent, and the absence of
  // post_id where no post is given.
  expect(JSON.stringify(orderPostBody({ ...body, creatorRole }))).toBe(
    `{"ca_id":"1","la_id":"2","commodity":"3","creator_role":"${creatorRole}","${dateKey}":"2024-03-05",` +
      '"total_amount":"125000","ezorvi_link":null,"logistics":null,"ezorvi_type":null}',
  )
  expect(orderPostBody({ ...body, creatorRole, postId: '9' })).toMatchObject({ post_id: '9' })
})

// Mode and payment type together pick the table of statuses, so a failed payout says nothing about
// cash. A bank payment without a type counts as live once it has a payout status, which makes it
// "online" instead of "bank". A status outside the table, such as a successful one, gives no pill.
test.each([
  [{ mode: 'zorvi', payment_type: 'zorvi_credit', zorvi_credit_status: 'pending_approved' }, 'pending', 'zorviCredit'],
  [{ mode: 'zorvi', payment_type: 'zorvi_credit' }, undefined, 'zorviCredit'],
  [{ mode: 'bank', payment_type: 'live', payout_status: 'transaction_failed' }, 'failed', 'online'],
  [{ mode: 'bank', payment_type: 'live', payout_status: 'transaction_successful' }, undefined, 'online'],
  [{ mode: 'bank', payout_status: 'transaction_failed' }, 'failed', 'online'],
  [{ mode: 'bank', payout_status: '' }, undefined, 'bank'],
  [{ mode: 'cash', payment_type: 'record', payout_status: 'transaction_failed' }, undefined, 'cash'],
  [{ mode: 'cash', payout_status: 'transaction_failed' }, undefined, 'cash'],
  [{ mode: 'cheque', payment_type: 'record' }, undefined, undefined],
])('says of the payment %j: %s', (payment, status, mode) => {
  const read = readPaymentModel(payment)
  expect([getPaymentStatus(read)?.text, getPaymentMode(read)]).toEqual([status, mode])
})

// The end is told by the entries sent, unreadable ones included: 42 + 3 reaches 45, while 41 + 3 =
// 44 doesn't. Counting only the one readable row would stop at 43.
test.each([
  [1, 0, false],
  [3, 30, false],
  [3, 41, false],
  [3, 42, true],
])('page %i of 45 orders, after %i', async (page, rowsBefore, isLast) => {
  server.mockResolvedValue(answer({ data: { getAllOrders: { count: 45, results: [order, null, {}] } } }))
  expect(await getOrderList(page, rowsBefore, 'asc')).toMatchObject({
    value: { rows: [{ orderId: 'ZO7' }], total: 45, isLast },
  })
  const { variables } = JSON.parse(server.mock.calls[0]![1].body)
  expect(variables).toMatchObject({ role: 'ca', page, limit: 20, sort: { order_date: 'asc', created_on: 'asc' } })
})

// The list of all orders needs both results and a count; for one counterparty the results are
// enough, even when empty.
test.each([
  [{}, 'failed', 'failed'],
  [{ count: 45 }, 'failed', 'failed'],
  [{ results: [] }, 'failed', 'done'],
  [{ results: [order] }, 'failed', 'done'],
])(
  'a page that came as %j counts as %s among all orders, and as %s among those with one counterparty',
  async (page, ...ends) => {
    // The page sits both directly in data and under getAllOrders, so one reply suits either
    // request. Each call gets a new Response because a body can be read only once.
    server.mockImplementation(async () => answer({ response_code: 80, data: { ...page, getAllOrders: page } }))
    const which = { counterpartyId: '2', role: 'ca', page: 1, sortType: 'descending' } as const
    const outcomes = [await getOrderList(1, 0, 'desc'), await getOrdersWithCounterparty(which)]
    expect(outcomes.map(({ status }) => status)).toEqual(ends)
  },
)

test('a file whose answer was lost is not attached twice', async () => {
  const held: { image_id: string; url: string }[] = []
  let isLost = true
  server.mockImplementation(async (_, { method, body }) => {
    if (method === 'GET') return answer({ response_code: 80, data: { ...order, images: held } })
    const { images } = JSON.parse(body)
    // The first request stores one of the two files and then breaks off, as when the connection is
    // lost after the server has begun.
    held.push(...(isLost ? images.slice(0, 1) : images))
    if (isLost) {
      isLost = false
      throw new TypeError('Failed to fetch')
    }
    return answer({ response_code: 80 })
  })
  vi.useFakeTimers()
  const appender = new OrderImageAppender('ZO7')
  for (const status of ['failed', 'done']) {
    // It isn't awaited at once: fake timers don't advance by themselves, so they are run to their
    // end before the outcome is asked for.
    const attempt = appender.updateImages(['a.jpg', 'b.pdf'])
    await vi.runAllTimersAsync()
    expect(await attempt).toMatchObject({ status })
  }
  vi.useRealTimers()
  // The length of the array is compared as well, so a second a.jpg would fail here. b.pdf has
  // index 1 although the second attempt had only that file left to add.
  expect(held).toMatchObject([
    { orderId: 'ZO7', url: 'a.jpg', index: 0 },
    { orderId: 'ZO7', url: 'b.pdf', index: 1 },
  ])
})

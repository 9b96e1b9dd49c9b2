import { beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import type { Outcome } from '../../core/outcome'
import { switchLanguage } from '../../texts/localization'
import {
  createPaidOrder,
  getOrderConfig,
  getOrderDetails,
  getPaymentDetails,
  getPaymentList,
  getUnpaidOrders,
} from './payment-graph-repo'
import { isPaybackPayment, isRefund, readPaymentItem } from './payment-item'

const sandbox = createSandbox()
async function answerTo<Value>(asked: Promise<Outcome<Value>>) {
  const outcome = await asked
  if (outcome.status !== 'done') throw new Error(JSON.stringify(outcome))
  return outcome.value
}

let buyerId: string

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  await switchLanguage('en')
  const buyer = await sandbox.call('POST', 'traders', {
    mobile: '9876543210',
    role: 'ca',
    parties: 2,
    orders: 30,
    payments: 25,
  })
  buyerId = buyer.user_id
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyerId, userRole: 'ca' })
})

test('payments come page by page, and each can be opened', async () => {
  const pages = await Promise.all([1, 2, 3].map((page) => answerTo(getPaymentList(page, page * 10 - 10))))
  expect(pages.map(({ rows, total, isLast }) => [rows.length, total, isLast])).toEqual([
    [10, 25, false],
    [10, 25, false],
    [5, 25, true],
  ])
  const listed = pages.flatMap(({ rows }) => rows)
  const opened = await Promise.all(listed.map(({ paymentId }) => answerTo(getPaymentDetails(paymentId))))
  expect(opened.map(({ payment }) => payment.id)).toEqual(listed.map(({ id }) => id))
  const payments = opened.map(({ payment }) => payment)
  expect(new Set(payments.map(({ paymentType }) => paymentType))).toEqual(new Set(['live', 'record', 'zorvi_credit']))
  expect(payments.find(isPaybackPayment)).toMatchObject({ relatedOrder: undefined, la: { fullName: '' } })
  expect(payments.find(isRefund)).toMatchObject({
    relatedOrder: { commodity: { name: expect.stringMatching(/\w/) } },
    receipt: expect.stringMatching(/\.pdf$/),
  })
})

test('a payment is there also where the back end fails to say what he may do with it', async () => {
  const { paymentId } = (await answerTo(getPaymentList(1, 0))).rows[0]!
  const errors = [{ message: 'Out of order', path: ['getPaymentConfig'] }]
  const reply = { errors, data: { getPaymentConfig: null } }
  await sandbox.call('POST', 'rules', { service: 'GRAPHQL', operation: 'getPaymentConfig', times: 1, reply })
  expect(await answerTo(getPaymentDetails(paymentId))).toMatchObject({
    payment: { paymentId },
    config: { isShowOrderButton: true },
  })
})

test('an id with a quotation mark stays within its quotation marks', async () => {
  expect(await getPaymentDetails('1", role: la) { id } #')).toMatchObject({ status: 'refused' })
})

test('unpaid orders are as many as the configuration says, of all counterparties or of one', async () => {
  const { unsettledOrderCount, favouriteCommodities } = await answerTo(getOrderConfig())
  const { rows, total } = await answerTo(getUnpaidOrders(1, 0))
  expect(total).toBe(unsettledOrderCount)
  expect(favouriteCommodities[0]?.name).toMatch(/\w/)
  const { userId } = rows[0]!.la!
  const ofOne = await answerTo(getUnpaidOrders(1, 0, { userId, role: 'la' }))
  expect(ofOne.total).toBeLessThan(total!)
  expect(new Set(ofOne.rows.map(({ la }) => la?.userId))).toEqual(new Set([userId]))
})

test('an order that was described to pay for it is there', async () => {
  const { la } = (await answerTo(getUnpaidOrders(1, 0))).rows[0]!
  const order = {
    total_amount: 125_000,
    commodity_id: 2,
    ca_uid: buyerId,
    la_uid: la!.userId,
    order_date: '2024-03-05',
    source_district_id: null,
    target_district_id: null,
    creator_role: 'ca' as const,
    images: ['http://store/slip.jpg'],
  }
  const orderId = await answerTo(createPaidOrder(order, 'one'))
  expect(await answerTo(getOrderDetails(orderId))).toMatchObject({
    orderId,
    balanceAmount: '125000',
    receivedDate: '2024-03-05',
    images: [{ url: 'http://store/slip.jpg' }],
  })
})

test('what the back end sends amiss costs that value alone', () => {
  const sent = { payment_id: 7, ca: 'lost', images: ['/a.jpg', null, 5], payment_status: [], zorvi_credit_detail: null }
  expect(readPaymentItem(sent)).toMatchObject({
    paymentId: '7',
    ca: { fullName: '' },
    images: ['/a.jpg'],
    paymentStatus: { uiName: '' },
    creditInfo: { availableBalance: '' },
  })
})

import { getUserRoleEnum } from '../../core/app-preferences'
import {
  getMapCheckedMap,
  getMapCheckedString,
  isJsonMap,
  type JsonMap,
  nonNullNotEmpty,
} from '../../core/json-readers'
import type { PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { currentLanguage } from '../../texts/localization'
import { besideConfigResult, listResult, mutationResult, queryResult } from '../graphql-client'
import { type Order, readOrderDetail, readOrderPage } from '../orders/order'
import type { paidOrderBody } from '../orders/order-post-model'
import { inside, rowReader } from '../records/fields'
import { mergeDocuments } from '../records/merging'
import { pageAfter, pageReader } from '../records/pages'
import type { UserAgentModel } from '../records/user-agent-model'
import { readOrderConfig } from './order-config'
import { readPaymentConfigModel } from './payment-config-model'
import { type PaymentItem, readPaymentItem } from './payment-item'
import {
  createOrderMutation,
  getOrderConfigQuery,
  getOrderDetailsQuery,
  getPaymentDetailsQuery,
  getPaymentsQuery,
  getUnpaidOrdersQuery,
  textValue,
} from './payment-queries'

const asked = () => ({ role: getUserRoleEnum(), lang: textValue(currentLanguage.peek()) })

const readPaymentPage = pageReader(rowReader(readPaymentItem, 'paymentId'))
const paymentsPerPage = 10

/** One page, counted from 1, of all that the trader has paid or received. */
export async function getPaymentList(page: number, rowsBefore: number): Promise<Outcome<PageOf<PaymentItem>>> {
  const query = getPaymentsQuery(asked(), page, paymentsPerPage)
  const reply = await listResult(query, undefined, inside('getPayments', readPaymentPage))
  return mapOutcome(reply, pageAfter(rowsBefore))
}

export type PaymentDetails = ReturnType<typeof readPaymentDetails>

function readPaymentDetails({ retrievePayment, getPaymentConfig }: JsonMap) {
  if (!isJsonMap(retrievePayment)) throw new TypeError('The reply holds no payment')
  const config = isJsonMap(getPaymentConfig) ? getPaymentConfig : {}
  return { payment: readPaymentItem(retrievePayment), config: readPaymentConfigModel(config) }
}

/** One payment, and what the trader may do with it. */
export const getPaymentDetails = (paymentId: string) =>
  besideConfigResult(getPaymentDetailsQuery(asked(), paymentId), { payment_id: paymentId }, readPaymentDetails)

const ordersPerPage = 20

/** One page, counted from 1, of the orders for which something is still to be paid, of all counterparties or of one. */
export async function getUnpaidOrders(
  page: number,
  rowsBefore: number,
  counterparty?: Pick<UserAgentModel, 'userId' | 'role'>,
): Promise<Outcome<PageOf<Order>>> {
  const side = counterparty?.role === 'ca' ? 'ca_uid' : 'la_uid'
  const filters = [
    'unsettled_amount: {gt: 0}',
    ...(counterparty ? [`${side}: {eq: ${textValue(counterparty.userId)}}`] : []),
    'status: {nin: ["cancelled", "rejected", "pending"]}',
  ].join(', ')
  const query = getUnpaidOrdersQuery(asked(), page, ordersPerPage, filters)
  const reply = await listResult(query, undefined, inside('getAllOrders', readOrderPage))
  return mapOutcome(reply, pageAfter(rowsBefore))
}

/** An order that was created only to be paid at once. */
export const getOrderDetails = (orderId: string) =>
  queryResult(
    getOrderDetailsQuery(asked(), orderId),
    { order_id: orderId },
    // An answer that holds something needn't repeat what was asked for.
    inside('getOrderDetails', (order) =>
      readOrderDetail(nonNullNotEmpty(order) ? mergeDocuments({ order_id: orderId }, order) : order),
    ),
  )

/** What describes an order that is to be paid at once. */
export interface NewPaidOrder extends ReturnType<typeof paidOrderBody> {
  source_district_id: string | null
  target_district_id: string | null
  /** The addresses of stored photos. */
  images: readonly string[]
}

function readCreatedId(data: JsonMap) {
  const orderId = getMapCheckedString(getMapCheckedMap(data, 'createOrder'), 'order_id')
  if (!orderId) throw new TypeError('The reply names no order')
  return orderId
}

/** Creates an order that is paid at once, and gives its id. Every attempt at one order brings the same key. */
export const createPaidOrder = (order: NewPaidOrder, key: string) =>
  mutationResult(createOrderMutation(asked()), { input: { ...order, order_source: 'payment' } }, readCreatedId, key)

/** Whether a new payment begins with an order that is there, or with a new one. He can pay also where that fails. */
export const getOrderConfig = () =>
  besideConfigResult(getOrderConfigQuery(asked()), undefined, inside('getOrderConfig', readOrderConfig))

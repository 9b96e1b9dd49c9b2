import type { RoleEnum } from '../../core/app-preferences'
import type { JsonMap } from '../../core/json-readers'
import { consent, createdId, data, explainedConsent, explainedId } from '../envelopes'
import { get, type Id, path, post, put } from '../rest'

// Online: the gateway's checkout is opened, and how it ended is reported
export const initiatePayment = post('APP', '/order/payment/live/initiate/', data())
export const validatePaymentOnSuccess = put(
  'APP',
  (paymentId: Id, checkout: object, changeKey?: string) => ({
    path: path`/order/payment/live/validate/${paymentId}`,
    body: checkout,
    changeKey,
  }),
  consent,
)
export const validatePaymentOnFailure = put(
  'APP',
  (paymentId: Id, checkout: object) => ({ path: path`/order/payment/live/failure/${paymentId}`, body: checkout }),
  consent,
)

// By credit
export const checkPayViaCredit = get(
  'APP',
  (orderId: Id, amount: string) => ({
    path: '/order/payment/pay/later/credit/verify',
    query: { order_id: orderId, amount },
  }),
  data(undefined, 90),
)
export const createCreditPayment = post('APP', '/order/payment/pay/later/create', createdId('payment_id'))
/** Opens the gateway's checkout to pay credit back. */
export const initiatePayback = post('APP', '/order/payment/live/paybackinitiate/', data())
/** What was paid from a credit line and paid back, the latest first. The caller brings the reader of a page. */
export const getCreditPayments = <Page>(read: (sent: JsonMap) => Page) =>
  get(
    'APP',
    (role: RoleEnum, page: number) => ({
      path: '/v2/order/paginated/payment/paybacklist',
      query: { role, page, sort_type: 'descending', sort_field: 'date' },
    }),
    data(read),
  )

// Made outside the app
export const createRecordPayment = post('APP', '/order/payment/record/create', explainedId('payment_id'))
export const appendReceipts = put(
  'APP',
  (paymentId: Id, images: object, changeKey?: string) => ({
    path: path`/order/payment/append/images/${paymentId}`,
    body: images,
    changeKey,
  }),
  explainedConsent,
)

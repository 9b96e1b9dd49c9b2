import { getUserRoleEnum } from '../../core/app-preferences'
import { getMonthOfShownDay } from '../../core/dates'
import { getString } from '../../texts/localization'
import { readOrderRow } from '../orders/order'
import { getPaymentStatus } from '../orders/payment-model'
import { readBankDetails } from '../records/bank-details'
import { code, type Field, flag, inside, recordReader, text, unlessEmpty } from '../records/fields'
import { showRating } from '../records/ratings'

export type UserInfo = ReturnType<typeof readUserInfo>

/** One of the two between whom money changes hands. */
const readUserInfo = recordReader({
  userId: text('user_id'),
  fullName: (map) => text('full_name')(map) || text('first_name')(map),
  businessName: text('business_name'),
  profileImage: text('profile_image'),
  role: code('role'),
  mobile: text('mobile'),
  isManagedClient: flag('is_mq'),
  caRating: text('ca_rating'),
  laRating: text('la_rating'),
})

export type PaymentStatus = ReturnType<typeof readPaymentStatus>

/** How a payment stands, in the words and colours of the back end. */
const readPaymentStatus = recordReader({
  icon: text('icon'),
  uiName: text('ui_name'),
  defaultUiName: text('default_ui_name'),
  backgroundColor: text('background_color'),
  informationText: text('information_text'),
})

/** What a buyer can still use of his credit, and what he has to pay back. */
const readCreditInfo = recordReader({
  availableBalance: text('available_balance'),
  pendingBalance: text('pending_balance'),
})

const addresses =
  (key: string): Field<string[]> =>
  ({ [key]: sent }) =>
    Array.isArray(sent)
      ? sent.filter((address): address is string => typeof address === 'string' && address !== '')
      : []

export type PaymentItem = ReturnType<typeof readPaymentItem>

/** A payment as the payments tab and its own screen have it. Many fields come only when it is asked for alone. */
export const readPaymentItem = recordReader({
  /** Names the payment in every request. */
  paymentId: text('payment_id'),
  /** What a trader calls it by. */
  id: text('id'),
  /** Amounts are HTML. */
  amount: text('amount'),
  displayAmount: text('display_amount'),
  /** 05-Jan-2024 */
  date: text('date'),
  paymentStatus: inside('payment_status', readPaymentStatus),
  /** The other side, as the list names it. */
  userInfo: inside('userInfo', readUserInfo),
  /** The buyer, who pays. */
  ca: inside('ca', (map) => ({ ...readUserInfo(map), role: 'ca' })),
  /** The supplier. */
  la: inside('la', (map) => ({ ...readUserInfo(map), role: 'la' })),
  relatedOrder: inside('related_order', readOrderRow),

  /** "live" online, "zorvi_credit" by credit, "record" only recorded. */
  paymentType: code('payment_type'),
  transactionType: code('transaction_type'),
  rawPaymentMode: code('raw_payment_mode'),
  /** The way of paying, in words. */
  paymentMode: text('payment_mode'),
  mode: text('mode'),
  recordedPaymentMode: text('recorded_payment_mode'),

  status: code('status'),
  payoutStatus: code('payout_status'),
  zorviCreditStatus: code('zorvi_credit_status'),
  utr: text('utr'),
  bankDetails: inside('bank_details', unlessEmpty(readBankDetails)),
  creditInfo: inside('zorvi_credit_detail', readCreditInfo),

  /** The address of the receipt that the operator has written. */
  receipt: text('receipt'),
  /** Photos and documents that the trader has added to what he recorded. */
  images: addresses('images'),
})

export const isRecordedPayment = ({ paymentType }: PaymentItem) => paymentType === 'record'

/** The operator has sent the money on, so it has a receipt and a way through the bank. */
export const isTransfer = ({ paymentType }: PaymentItem) => paymentType === 'live' || paymentType === 'zorvi_credit'

/** A buyer has paid back what he had used of his credit. */
export const isPaybackPayment = ({ transactionType, rawPaymentMode }: PaymentItem) =>
  transactionType === 'b_in' && rawPaymentMode === 'zorvi'

export const isRefund = ({ status }: PaymentItem) =>
  /^transaction_refund_(pending|initiated|processing|processed)$/.test(status)

/** The id as events carry it. */
export const getPlainId = ({ id }: PaymentItem) => id.replace(/[^\w\s]/g, '')

/** The trader on the other side. */
export const getCounterparty = ({ ca, la }: PaymentItem) => (getUserRoleEnum() === 'ca' ? la : ca)

/** How somebody is rated for his part in a payment. */
export const getRatingAs = (side: 'ca' | 'la', { caRating, laRating }: UserInfo) =>
  showRating(side === 'ca' ? caRating : laRating)

/** "January 2024"; "" for a date that can't be read. */
export const getPaymentMonth = ({ date }: PaymentItem) => getMonthOfShownDay(date)

/** None for a payment about which there is nothing to say. */
export const getStanding = ({ paymentMode: mode, ...payment }: PaymentItem) => getPaymentStatus({ ...payment, mode })

/** The money has arrived. */
export const isPaidOut = ({ payoutStatus }: PaymentItem) => payoutStatus === 'transaction_successful'

export const getReceiptText = (payment: PaymentItem) =>
  getString(isPaidOut(payment) ? 'payment_detail_receipt' : 'paymentReceiptNotAvailable')

import { getUserRoleEnum } from '../../core/app-preferences'
import { getToday } from '../../core/dates'
import type { WhenRead } from '../../core/loading/when-seen'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { FileAppender } from '../file-appender'
import type { Order } from '../orders/order'
import { lookUpOrder } from '../orders/order-news'
import type { PaymentModel } from '../orders/payment-model'
import { mayBe, mayBeAmount } from '../records/may-be'
import { appendReceipts, createCreditPayment, createRecordPayment } from '../rest-client/payments'
import { concludeListed } from './checkout-settlement'
import { openedCheckouts } from './opened-checkouts'
import { getPaymentDetails } from './payment-graph-repo'

/** Whom a trader pays, for which order, and how much. */
interface PaymentWish {
  orderId: string
  partyId: string
  /** Whole rupees. */
  amount: number
}

/** Money that changed hands outside the app. */
export interface RecordWish extends PaymentWish {
  mode: 'bank' | 'cash'
  /** yyyy-MM-dd */
  date: string
}

export interface CreditWish extends PaymentWish {
  /** The supplier's, to which the operator sends the money. */
  bankAccountId: string
}

export interface CreatedPayment {
  /** "" where the back end hasn't said. */
  paymentId: string
  /** What tells it apart where it is listed: without an id, it is what it says and its place among equal ones. */
  rowId?: string
}

const isRecorded = (wish: RecordWish) => (payment: PaymentModel) =>
  !['live', 'zorvi_credit'].includes(payment.paymentType) &&
  mayBe(payment.mode, wish.mode) &&
  mayBe(payment.date, wish.date) &&
  mayBeAmount(payment.amount, wish.amount)

const isByCredit = (wish: CreditWish) => (payment: PaymentModel) =>
  mayBe(payment.paymentType, 'zorvi_credit') && mayBe(payment.mode, 'zorvi') && mayBeAmount(payment.amount, wish.amount)

/** All payments that he has recorded or made by credit, until he knows what became of them. */
export const paymentWishes = {
  record: new WishBook<RecordWish>('recorded_payment'),
  credit: new WishBook<CreditWish>('credit_payment'),
}

const listEqual =
  <Wish extends PaymentWish>(isMeant: (wish: Wish) => (payment: PaymentModel) => boolean) =>
  async (wish: Wish): Promise<Outcome<readonly CreatedPayment[]>> =>
    mapOutcome(await lookUpOrder(wish.orderId), ({ relatedPayments }) => relatedPayments.filter(isMeant(wish)))

const idOf = ({ paymentId, rowId = paymentId }: CreatedPayment) => rowId

/** Hand it to `whenSeen` with each order that shows its payments: one that he has made and reads there is settled. */
export function tellSeenPayments(order: Order, whenRead?: WhenRead) {
  const findEqual =
    <Wish extends PaymentWish>(isMeant: (wish: Wish) => (payment: PaymentModel) => boolean) =>
    (wish: Wish) =>
      wish.orderId === order.orderId ? order.relatedPayments.filter(isMeant(wish)).map(idOf) : []
  paymentWishes.record.see(findEqual(isRecorded), whenRead)
  paymentWishes.credit.see(findEqual(isByCredit), whenRead)
  concludeListed(order)
}

/** What a recorded payment and one by credit have in common when they are sent; `temp_id` is the key of the wish. */
const bodyOf = ({ partyId, amount, orderId }: PaymentWish, key: string, source: string) => ({
  user_id: partyId,
  amount: String(amount),
  creator_role: getUserRoleEnum(),
  order_id: orderId,
  temp_id: key,
  source,
})

interface Receipts {
  paymentId: string
  urls: readonly string[]
}

const receipts = new WishBook<Receipts>('payment_receipts')

const createReceiptAppender = (paymentId: string) =>
  new FileAppender<Receipts>(
    {
      toBatch: (urls) => ({ paymentId, urls }),
      send: ({ urls }, isMissing, key) => {
        const images = urls.map((url, index) => ({ url, index })).filter(({ url }) => isMissing(url))
        return appendReceipts(paymentId, { images }, key)
      },
      list: async () => mapOutcome(await getPaymentDetails(paymentId), ({ payment }) => payment.images),
    },
    receipts,
  )

type WithPayments = Pick<Order, 'relatedPayments' | 'namesPayments'>

interface RecordOptions {
  /** Where the trader began. */
  source: string
  /** From which he began. */
  order: WithPayments
  /** The addresses of stored files. */
  getReceiptUrls: () => readonly string[]
}

/** Records one payment and attaches its receipts, each once. */
export function createRecordCreation({ source, order, getReceiptUrls }: RecordOptions) {
  let appender: FileAppender<Receipts> | undefined
  return new Creation<RecordWish, CreatedPayment>(
    {
      service: 'APP',
      create: async (wish, key) => {
        const body = {
          ...bodyOf(wish, key, source),
          date: wish.date,
          payment_type: 'record',
          mode: wish.mode,
          image_count: String(getReceiptUrls().length),
        }
        return mapOutcome(await createRecordPayment(body, key), (paymentId) => ({ paymentId }))
      },
      list: listEqual(isRecorded),
      listBefore: (wish) => (order.namesPayments ? order.relatedPayments.filter(isRecorded(wish)) : undefined),
      idOf,
      adds: 'payment',
      complete: async ({ paymentId }) => {
        const urls = getReceiptUrls()
        appender ??= createReceiptAppender(paymentId)
        return urls.length > 0 ? appender.updateImages(urls) : done(undefined)
      },
    },
    paymentWishes.record,
  )
}

/** Pays from the trader's credit line, once. */
export const createCreditCreation = (source: string, order?: WithPayments) =>
  new Creation<CreditWish, CreatedPayment>(
    {
      service: 'APP',
      create: async (wish, key) => {
        const body = {
          ...bodyOf(wish, key, source),
          date: getToday(),
          mode: 'zorvi',
          payment_type: 'zorvi_credit',
          image_count: '0',
          bank_account: wish.bankAccountId,
        }
        return mapOutcome(await createCreditPayment(body, key), (paymentId) => ({ paymentId }))
      },
      list: listEqual(isByCredit),
      listBefore: (wish) => (order?.namesPayments ? order.relatedPayments.filter(isByCredit(wish)) : undefined),
      idOf,
      adds: 'payment',
    },
    paymentWishes.credit,
  )

/** Payments by credit that have been sent, and of which nobody could say so far whether they were made. */
export const getCreditInDoubt = paymentWishes.credit.getInDoubt

/** By then the back end has heard of a payment, and its order tells of it. */
const longestWork = 15 * 60_000

const isFresh = (time: number) => Math.abs(Date.now() - time) < longestWork

const isUnderWay = <Wish extends PaymentWish>({ getInDoubt, get }: WishBook<Wish>, orderId: string) =>
  getInDoubt().some((wish) => wish.orderId === orderId && isFresh(get(wish)!.sentAt))

/** Whether he may have paid for an order, though the order itself doesn't say so yet. */
export const mayBePaid = (orderId: string) =>
  openedCheckouts.inDoubt(orderId).some(({ end, openedAt }) => end?.kind === 'paid' || isFresh(openedAt)) ||
  openedCheckouts.havePaid(orderId) ||
  isUnderWay(paymentWishes.record, orderId) ||
  isUnderWay(paymentWishes.credit, orderId)

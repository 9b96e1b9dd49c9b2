import { getUserRoleEnum } from '../../core/app-preferences'
import { formattedDateFromDateTime, yyyyMMdd } from '../../core/dates'
import { dayLength } from '../../core/day-length'
import { endAddition } from '../../core/loading/changes'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { currentSession } from '../../core/session'
import { checkoutSeconds } from '../../platform/payment-gateway'
import type { Order } from '../orders/order'
import { isGone, lookUpOrder } from '../orders/order-news'
import { type PaymentModel, readPaymentPage } from '../orders/payment-model'
import { mayBe, mayBeAmount } from '../records/may-be'
import { pageAfter } from '../records/pages'
import { getCreditPayments, validatePaymentOnFailure, validatePaymentOnSuccess } from '../rest-client/payments'
import { type LastWord, type OpenedCheckout, openedCheckouts } from './opened-checkouts'

/**
 * How a checkout stands. `paid` and `failed` are the last word. `taken`: the gateway has the money, but the back end
 * hasn't confirmed it yet. `untold`: nobody knows yet whether any money was taken. `unclear`: as much was paid, and nobody
 * will ever tell whether by this checkout.
 */
export type CheckoutStanding = LastWord | 'taken' | 'untold' | 'unclear'

/** So long after a checkout was opened, the back end knows of every payment, even of one made at the last moment. */
const timeToHear = (checkoutSeconds + 60) * 1000

/** By then the gateway has given back money that the back end hasn't confirmed. */
const timeToGiveBack = 7 * dayLength

const hasPassed = ({ openedAt }: OpenedCheckout, time: number) => Math.abs(Date.now() - openedAt) > time

/** The back end has been asked in vain for so long that it will never say more. */
const isGivenUp = (checkout: OpenedCheckout, { status }: Outcome<unknown>) =>
  (status === 'failed' || status === 'unanswered') && hasPassed(checkout, timeToGiveBack)

const getReport = ({ gatewayOrderId, end }: OpenedCheckout) =>
  end?.kind === 'paid' && {
    razorpay_order_id: gatewayOrderId,
    razorpay_payment_id: end.paymentId,
    razorpay_signature: end.signature,
  }

const getPaybackPage = getCreditPayments(readPaymentPage)

const dayOf = ({ openedAt }: Pick<OpenedCheckout, 'openedAt'>) =>
  formattedDateFromDateTime(new Date(openedAt), yyyyMMdd)

/** Whether a payment that is listed without an id may be the one of this checkout. What it doesn't name says nothing. */
const looksLike =
  (checkout: Pick<OpenedCheckout, 'amount' | 'openedAt'>) =>
  ({ paymentId, paymentType, amount, date }: PaymentModel) =>
    !paymentId &&
    mayBe(paymentType, 'live') &&
    mayBeAmount(amount, checkout.amount) &&
    (!date || date >= dayOf(checkout))

/** How many there are of these before a checkout is opened; nothing where the order names no payments. */
export const countAlike = ({ namesPayments, relatedPayments }: Order, amount: number) =>
  namesPayments ? relatedPayments.filter(looksLike({ amount, openedAt: Date.now() })).length : undefined

/** The payment of a checkout; where none has its id, all of which one may be it. */
function findListed(checkout: OpenedCheckout, payments: readonly PaymentModel[]) {
  const own = payments.find(({ paymentId }) => paymentId === checkout.paymentId)
  if (own) return [own]
  const alike = payments.filter(looksLike(checkout))
  return alike.length > (checkout.alikeBefore ?? 0) ? alike : []
}

/** Looks among the credit payments, the latest first, until they are older than the checkout. */
async function findPaybacks(checkout: OpenedCheckout): Promise<Outcome<readonly PaymentModel[]>> {
  const alike: PaymentModel[] = []
  for (let page = 1, rowsBefore = 0; ; page++) {
    const outcome = mapOutcome(await getPaybackPage(getUserRoleEnum(), page), pageAfter(rowsBefore))
    if (outcome.status !== 'done') return outcome
    const { rows, isLast, sent = rows.length } = outcome.value
    const found = findListed(checkout, rows)
    if (found[0]?.paymentId) return done(found)
    alike.push(...found)
    if (isLast || !rows.some(({ date }) => date >= dayOf(checkout))) return done(alike)
    rowsBefore += sent
  }
}

/** Nothing where the order names no payments. */
async function findPayments(checkout: OpenedCheckout): Promise<Outcome<readonly PaymentModel[] | undefined>> {
  const { orderId, paymentId } = checkout
  if (!paymentId) return done([])
  if (orderId === undefined) return findPaybacks(checkout)
  const order = await lookUpOrder(orderId)
  if (isGone(order)) return done([])
  return mapOutcome(order, ({ namesPayments, relatedPayments }) =>
    namesPayments ? findListed(checkout, relatedPayments) : undefined,
  )
}

/** An order may list a checkout that was opened and never paid: only these states tell that money is on its way. */
const paidStates = ['transaction_in_progress', 'transaction_successful']

/** What a listed payment says; nothing where it doesn't tell whether there was any money. */
function getLastWord({ orderId }: Pick<OpenedCheckout, 'orderId'>, { payoutStatus }: PaymentModel) {
  if (payoutStatus === 'transaction_failed') return 'failed'
  return orderId === undefined || paidStates.includes(payoutStatus) ? 'paid' : undefined
}

/** An order that comes with its payments also tells how its checkouts have ended. */
export function concludeListed({ orderId, relatedPayments }: Order) {
  for (const checkout of openedCheckouts.inDoubt(orderId)) {
    const payment = relatedPayments.find(({ paymentId }) => paymentId === checkout.paymentId)
    const lastWord = payment && getLastWord(checkout, payment)
    if (lastWord) openedCheckouts.conclude(checkout, lastWord)
  }
}

/**
 * What the back end's own records say; nothing while they can't be read or don't know the checkout. With `isLastWord`,
 * one that they don't know has failed.
 */
async function lookUp(checkout: OpenedCheckout, isLastWord: boolean): Promise<LastWord | 'unclear' | undefined> {
  const look = await findPayments(checkout)
  if (look.status !== 'done') return isGivenUp(checkout, look) ? 'unclear' : undefined
  const own = look.value?.find(({ paymentId }) => paymentId)
  const lastWord = own && getLastWord(checkout, own)
  if (lastWord || !isLastWord) return lastWord
  return look.value?.every((payment) => getLastWord(checkout, payment) === 'failed') ? 'failed' : 'unclear'
}

/** A payment stands in his lists before he is told of it. */
async function conclude(checkout: OpenedCheckout, lastWord: LastWord) {
  if (lastWord === 'paid') await endAddition('payment')
  openedCheckouts.conclude(checkout, lastWord)
}

/**
 * The gateway's page says that nothing was paid. Where the trader has paid in his bank's own app, the back end may know
 * better.
 */
async function settleFailure(checkout: OpenedCheckout, reason: string): Promise<CheckoutStanding | undefined> {
  const { paymentId, lastWord } = checkout
  const report = paymentId ? await validatePaymentOnFailure(paymentId, { failure_description: reason }) : done({})
  const look = await findPayments(checkout)
  if (report.status === 'ended' || look.status === 'ended') return undefined
  const listed = look.status === 'done' ? look.value : undefined
  const paid = listed?.find((payment) => getLastWord(checkout, payment) === 'paid')
  if (paid && !paid.paymentId && lastWord !== 'paid') {
    // From now on it stands like one of which the gateway has said nothing.
    openedCheckouts.keep({ ...checkout, end: { kind: 'untold' } })
    return 'untold'
  }
  const isPaid = listed ? paid !== undefined : lastWord === 'paid'
  const standing = isPaid ? 'paid' : 'failed'
  // A report of a failure that had no answer is sent again at the next start. Until then it keeps nobody from paying.
  const isHeard = report.status === 'done' || report.status === 'refused' || isGivenUp(checkout, report)
  if (isPaid || isHeard) await conclude(checkout, standing)
  return standing
}

async function findStanding(checkout: OpenedCheckout): Promise<CheckoutStanding | undefined> {
  const { paymentId, key } = checkout
  const proof = getReport(checkout)
  if (!proof) return (await lookUp(checkout, hasPassed(checkout, timeToHear))) ?? 'untold'
  const report = await validatePaymentOnSuccess(paymentId, proof, key)
  if (report.status === 'done') return 'paid'
  if (report.status === 'ended') return undefined
  const isRefused = report.status === 'refused' && !report.isHearsay
  return (await lookUp(checkout, isRefused || hasPassed(checkout, timeToGiveBack))) ?? 'taken'
}

async function settle(checkout: OpenedCheckout): Promise<CheckoutStanding | undefined> {
  if (checkout.end?.kind === 'failed') return settleFailure(checkout, checkout.end.reason)
  const standing = await findStanding(checkout)
  if (standing === 'paid' || standing === 'failed') await conclude(checkout, standing)
  if (standing !== 'unclear' || !hasPassed(checkout, timeToGiveBack)) return standing
  openedCheckouts.drop(checkout)
  return 'untold'
}

const underWay = new Map<string, ReturnType<typeof settle>>()

/**
 * Reports to the back end how a checkout ended, or asks it where the gateway hasn't said. The last word is kept until
 * the trader is told, with `openedCheckouts.forget`. Nothing when the session is over.
 */
export function settleCheckout(checkout: OpenedCheckout) {
  const session = currentSession()
  const question = `${checkout.paymentId} ${checkout.end?.kind}`
  const settling =
    underWay.get(question) ??
    settle(checkout)
      .then((standing) => (session.isOver ? undefined : standing))
      .finally(() => underWay.delete(question))
  underWay.set(question, settling)
  return settling
}

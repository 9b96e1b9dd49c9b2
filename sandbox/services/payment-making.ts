/*
 * Makes payments for a buyer's orders or back to the operator, and answers for the credit line.
 * Recorded and credit payments enter world.payments at once through addPayment. Live ones take two
 * steps: openPayment opens a gateway order and keeps an Opened entry, and the payment enters the
 * world only when settle runs, called by the gateway's callback or by validate. Live requests
 * bring paise, which are turned into rupees before the amount is checked.
 */
import { getMapCheckedList, getMapCheckedString } from '../../src/core/json-readers'
import { toAmount } from '../../src/core/money'
import { isSigned, merchantKey, openGatewayOrder } from '../checkout'
import { type Ask, done, languageOf, refused, type SandboxService } from '../service'
import { creditOf, hasCreditLine } from '../world/credit-lines'
import { dayOf } from '../world/days'
import { isPayback, kept, latestFirst, type Order, type Payment, type Trader, type World } from '../world/world'
import { findOwnAccount } from './bank-accounts'
import { orderDocument } from './order-documents'
import { traderItem } from './trader-documents'
import { isUnpaid } from './unpaid-orders'

type NewPayment = Pick<Payment, 'type' | 'mode' | 'amount'> & Partial<Payment>

/** For an order, or back to the operator. */
function addPayment(world: World, trader: Trader, order: Order | undefined, payment: NewPayment) {
  const id = payment.id ?? String(world.nextId())
  // A payback has no order and no supplier: the trader himself stands as caId, by which
  // creditHistory finds it.
  const sides = order ? { orderId: order.id, caId: order.caId, laId: order.laId } : { caId: trader.id, laId: '' }
  // The spread of payment comes last so that its fields win: a recorded payment keeps the date
  // from the form instead of today's.
  world.payments.push({
    id,
    displayId: `ZP${id}`,
    ...sides,
    date: dayOf(Date.now()),
    createdAt: Date.now(),
    state: 'successful',
    receipts: [],
    ...payment,
  })
  return id
}

const text = ({ body }: Ask, key: string) => getMapCheckedString(body, key)

/** The refusals of recorded payments are explained for developers alone. */
const explained = (message: string) => ({ ...refused(''), developer_message: message })

/** An order for which so much can still be paid. */
function findUnpaidOrder({ world, trader }: Ask, orderId: string, amount: number) {
  const order = world.ordersOf(trader).find(({ displayId }) => displayId === orderId)
  // A string is the reason for a refusal, so callers must test typeof before they use the result
  // as an order.
  if (!order || !isUnpaid(world, order)) return 'Nothing is due for this order any more'
  // With 500 unsettled, 1 to 500 pass; 0, 501, 99.5 and the NaN from unreadable text are refused.
  const isPossible = Number.isInteger(amount) && amount >= 1 && amount <= world.unsettledAmount(order)
  return isPossible ? order : 'Please check the amount'
}

function recordPayment(ask: Ask) {
  const [amount, date, mode] = [Number(text(ask, 'amount')), text(ask, 'date'), text(ask, 'mode')]
  const order = findUnpaidOrder(ask, text(ask, 'order_id'), amount)
  if (typeof order === 'string') return explained(order)
  if ((mode !== 'bank' && mode !== 'cash') || Number.isNaN(Date.parse(date)))
    return explained('Please check the payment')
  return done({ payment_id: addPayment(ask.world, ask.trader, order, { type: 'record', mode, amount, date }) })
}

/** Appends whatever comes: a receipt that is sent twice is there twice. */
function appendReceipts({ world, trader, params, body }: Ask) {
  const payment = world.paymentsOf(trader).find(({ id }) => id === params.id)
  if (!payment) return explained('This payment is not there any more')
  payment.receipts.push(...getMapCheckedList(body, 'images', (image) => getMapCheckedString(image, 'url')))
  return done({ payment_id: payment.id })
}

/** Into which of the supplier's accounts the buyer pays. */
function paidInto({ world }: Ask, order: Order | undefined, accountId: string) {
  const supplier = world.traderWithId(order?.laId ?? '')
  // Searched among the supplier's accounts, not the payer's. Without a match the result is
  // undefined, which adds nothing when spread, so the payment goes ahead without an account.
  const account = supplier && findOwnAccount(world, supplier, accountId)
  return account && { account }
}

/** What is opened at the gateway, and not paid so far. */
interface Opened {
  id: string
  traderId: string
  gatewayOrderId: string
  settle: () => void
}
/**
 * Held per world and by payment id. Entries stay after settling, so validate can be repeated.
 */
const opened = kept(() => new Map<string, Opened>())

function openPayment(ask: Ask, order: Order | undefined, amount: number) {
  const { world, trader } = ask
  // Drawn before anything is paid, because the app gets the id now and validates with it later;
  // settle records the payment under the same id.
  const id = String(world.nextId())
  const account = paidInto(ask, order, text(ask, 'bank_account_id'))
  // Both the gateway's callback and validate may call this, in either order. The test for the id
  // lets only the first call add a payment.
  const settle = () => {
    if (!world.payments.some((payment) => payment.id === id))
      addPayment(world, trader, order, { id, type: 'live', mode: order ? 'bank' : 'zorvi', amount, ...account })
  }
  const gatewayOrderId = openGatewayOrder(world, {
    paise: String(amount * 100),
    language: languageOf(ask),
    tellBackEnd: settle,
  })
  opened(world).set(id, { id, traderId: trader.id, gatewayOrderId, settle })
  return done({ payment_id: id, razorpay_order_id: gatewayOrderId, razorpay_key: merchantKey })
}

/**
 * '25000' gives 250, and '12550' gives 125.5, which the callers refuse as it is not whole. Text
 * that yields no amount counts as 0, below their minimum of 1.
 */
const rupeesOf = (ask: Ask) => toAmount(text(ask, 'amount_paise'))?.div(100).toNumber() ?? 0

function initiate(ask: Ask) {
  const amount = rupeesOf(ask)
  const order = findUnpaidOrder(ask, text(ask, 'order_id'), amount)
  return typeof order === 'string' ? refused(order) : openPayment(ask, order, amount)
}

function initiatePayback(ask: Ask) {
  const amount = rupeesOf(ask)
  const isPossible = Number.isInteger(amount) && amount >= 1 && amount <= creditOf(ask.world, ask.trader.id).used
  return isPossible ? openPayment(ask, undefined, amount) : refused('Please check the amount')
}

/** Answers about a payment that this trader has opened. */
const withOpened = (work: (ask: Ask, payment: Opened) => ReturnType<typeof done>) => (ask: Ask) => {
  const payment = opened(ask.world).get(ask.params.id ?? '')
  // An unknown id and one opened by another trader get the same answer, so the reply does not
  // reveal that the id exists.
  return payment?.traderId === ask.trader.id ? work(ask, payment) : refused('There is no such payment', 90)
}

/** Only the gateway's signature proves that money was taken. */
const validate = withOpened((ask, { gatewayOrderId, settle }) => {
  const [orderId, paymentId] = [text(ask, 'razorpay_order_id'), text(ask, 'razorpay_payment_id')]
  // The order id must be the one opened for this payment; otherwise a valid signature for another,
  // perhaps smaller, order would settle this one.
  if (orderId !== gatewayOrderId || !isSigned(orderId, paymentId, text(ask, 'razorpay_signature')))
    return refused('The payment could not be confirmed')
  settle()
  return done()
})

function verifyCredit({ world, trader, query }: Ask) {
  const { total, left } = creditOf(world, trader.id)
  // A missing amount becomes NaN, for which the comparison is false, so credit is not allowed.
  const isAllowed = hasCreditLine(world, trader) && left >= Number(query.amount)
  const details = { total_zorvi_credit: total, zorvi_credit_left: left }
  return done(
    { credit_allowed: isAllowed, credit_details: details },
    isAllowed ? '' : 'Your Zorvi Credit is not enough',
  )
}

function payByCredit(ask: Ask) {
  const amount = Number(text(ask, 'amount'))
  const order = findUnpaidOrder(ask, text(ask, 'order_id'), amount)
  if (typeof order === 'string') return refused(order)
  // The amount must fit the order's unsettled sum, tested above, and also the credit left: with
  // 800 due and 500 left, 600 is refused.
  if (amount > creditOf(ask.world, ask.trader.id).left) return refused('Your Zorvi Credit is not enough')
  const account = paidInto(ask, order, text(ask, 'bank_account'))
  const payment: NewPayment = { type: 'zorvi_credit', mode: 'zorvi', amount, ...account }
  return done({ payment_id: addPayment(ask.world, ask.trader, order, payment) })
}

const pageSize = 20

/** What a buyer has paid from his credit line, and what he has paid back. */
function creditHistory({ world, trader, query }: Ask) {
  // filter makes a new array, so sorting leaves world.payments in its order. Mode 'zorvi' covers
  // payments on credit and paybacks alike.
  const all = world.payments.filter(({ caId, mode }) => caId === trader.id && mode === 'zorvi').sort(latestFirst)
  const page = Math.max(Number(query.page), 1)
  // Page 2 takes the entries with index 20 to 39; a page number below 1 is read as 1.
  const results = all.slice((page - 1) * pageSize, page * pageSize).map((payment) => {
    const supplier = world.traderWithId(payment.laId)
    const order = world.orders.find(({ id }) => id === payment.orderId)
    return {
      payment_id: payment.id,
      serial_number: Number(payment.id),
      amount: String(payment.amount),
      date: payment.date,
      payment_type: payment.type,
      mode: payment.mode,
      creator_role: 'ca',
      user: supplier ? traderItem(supplier) : { first_name: isPayback(payment) ? 'Zorvi' : '' },
      related_order: order && orderDocument(world, trader, order),
    }
  })
  return done({ count: all.length, results })
}

/** Payments while they are made: in the app, or recorded when they were made elsewhere. */
export const paymentMaking: SandboxService = {
  signedIn: {
    'POST APP /order/payment/record/create': recordPayment,
    'PUT APP /order/payment/append/images/:id': appendReceipts,
    'POST APP /order/payment/live/initiate': initiate,
    'POST APP /order/payment/live/paybackinitiate': initiatePayback,
    'PUT APP /order/payment/live/validate/:id': validate,
    'PUT APP /order/payment/live/failure/:id': withOpened(() => done()),
    'GET APP /order/payment/pay/later/credit/verify': verifyCredit,
    'POST APP /order/payment/pay/later/create': payByCredit,
    'GET APP /v2/order/paginated/payment/paybacklist': creditHistory,
  },
}

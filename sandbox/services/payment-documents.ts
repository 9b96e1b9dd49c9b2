import { displayDateOrder } from '../../src/core/dates'
import { getFormattedAmountWithRupeeSymbol } from '../../src/core/money'
import { receiptAddress } from '../receipts'
import { branchWithCode } from '../world/branches'
import { creditOf } from '../world/credit-lines'
import { type Names, nameIn } from '../world/name-map'
import { isPayback, type PaidAccount, type Payment, type Trader, type World } from '../world/world'
import { paidOrder } from './paid-orders'

const modes: Readonly<Record<Payment['mode'], Names>> = {
  cash: { en: 'Cash', hi: 'कैश' },
  bank: { en: 'Bank transfer', hi: 'बैंक ट्रांसफ़र' },
  upi: { en: 'UPI', hi: 'यूपीआई' },
  cheque: { en: 'Cheque', hi: 'चेक' },
  zorvi: { en: 'Zorvi Credit', hi: 'ज़ोर्वी क्रेडिट' },
}
const online: Names = { en: 'Online', hi: 'ऑनलाइन' }

interface State {
  /** What the service calls it in `status`. */
  status: string
  name: Names
  color: string
  picture: string
  information?: Names
}

const states: Readonly<Record<Payment['state'], State>> = {
  successful: {
    status: 'transaction_successful',
    name: { en: 'Payment successful', hi: 'पेमेंट सफल' },
    color: '#198548',
    picture: 'done',
  },
  in_progress: {
    status: 'transaction_in_progress',
    name: { en: 'Payment in process', hi: 'पेमेंट प्रोसेस में' },
    color: '#C98C10',
    picture: 'waiting',
    information: {
      en: 'The bank is still working on this payment. It can take up to two working days.',
      hi: 'बैंक अभी इस पेमेंट पर काम कर रहा है। इसमें दो कामकाजी दिन लग सकते हैं।',
    },
  },
  failed: {
    status: 'transaction_failed',
    name: { en: 'Payment failed', hi: 'पेमेंट फेल' },
    color: '#BD252B',
    picture: 'failed',
  },
  refunded: {
    status: 'transaction_refund_processed',
    name: { en: 'Payment refunded', hi: 'पेमेंट वापस किया गया' },
    color: '#114D96',
    picture: 'refunded',
    information: {
      en: 'The supplier’s bank did not accept the payment. The money is back in the buyer’s account.',
      hi: 'सप्लायर के बैंक ने पेमेंट नहीं लिया। पैसा खरीदार के खाते में वापस आ गया है।',
    },
  },
}

const recorded: Names = { en: 'Payment recorded', hi: 'पेमेंट दर्ज किया गया' }

const statusItem = ({ type, state }: Payment, language: string) => {
  const { color, picture, status, information, ...other } = states[state]
  const name = type === 'record' ? recorded : other.name
  return {
    name: status,
    ui_name: nameIn(name, language),
    default_ui_name: name.en,
    background_color: color,
    icon: `/pages/pictures/payments/${picture}.svg`,
    information_text: information && nameIn(information, language),
  }
}

const operator = { business_name: '', full_name: 'Zorvi', first_name: 'Zorvi' }

const partyItem = (trader: Trader | undefined) =>
  trader && {
    user_id: trader.id,
    first_name: trader.name,
    full_name: trader.name,
    business_name: trader.businessName,
    mobile: trader.mobile,
    role: trader.role,
    ca_rating: trader.rating,
    la_rating: trader.rating,
    profile_image: trader.picture,
    is_mq: trader.isManagedClient,
  }

/** A row of the list, as one of the two sees it. */
export function paymentRow(world: World, viewer: Trader, payment: Payment, language: string) {
  const party = world.traderWithId(payment.caId === viewer.id ? payment.laId : payment.caId)
  const isOnline = payment.type === 'live' && !isPayback(payment)
  return {
    payment_id: payment.id,
    id: payment.displayId,
    amount: `<b>${getFormattedAmountWithRupeeSymbol(payment.amount)}</b>`,
    date: displayDateOrder(payment.date),
    payment_mode: nameIn(isOnline ? online : modes[payment.mode], language),
    receipt: receiptAddress(payment),
    payment_status: statusItem(payment, language),
    userInfo: partyItem(party) ?? operator,
  }
}

const creditItem = (world: World, buyerId: string) => {
  const { left, used } = creditOf(world, buyerId)
  return { available_balance: left, pending_balance: used }
}

/** Where the money went. The number is told to nobody in full. */
function bankItem({ holderName, number, ifscCode }: PaidAccount) {
  return {
    bank_account_holder_name: holderName,
    bank_account_number: `XXXXXXXX${number.slice(-4)}`,
    bank_name: branchWithCode(ifscCode)?.bank,
  }
}

/** The whole payment, as one of the two sees it. */
export function paymentDocument(world: World, viewer: Trader, payment: Payment, language: string) {
  const row = paymentRow(world, viewer, payment, language)
  const supplier = world.traderWithId(payment.laId)
  const order = world.orders.find(({ id }) => id === payment.orderId)
  const isRecorded = payment.type === 'record'
  return {
    ...row,
    display_amount: row.amount,
    payment_type: payment.type,
    mode: row.payment_mode,
    raw_payment_mode: payment.mode,
    transaction_type: isPayback(payment) ? 'b_in' : 'b_out',
    status: states[payment.state].status,
    recorded_payment_mode: isRecorded ? nameIn(modes[payment.mode], language) : null,
    bank_details: payment.account ? bankItem(payment.account) : null,
    utr: !isRecorded && payment.state !== 'in_progress' ? `ZRVN${payment.id.padStart(12, '0')}` : null,
    zorvi_credit_detail: isPayback(payment) ? creditItem(world, payment.caId) : null,
    buyer_mobile: world.traderWithId(payment.caId)?.mobile,
    ca: partyItem(world.traderWithId(payment.caId)),
    la: partyItem(supplier),
    images: payment.receipts,
    related_order: order && paidOrder(world, viewer, order, language),
  }
}

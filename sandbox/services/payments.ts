/*
 * Answers what a trader can look up about payments already in the world. The lookups start from
 * world.paymentsOf(trader) rather than from all payments. The REST route lists those with one
 * counterparty, while the graph queries give a page of all his payments, a single one, or the
 * switches for the payment screen. The document helpers build the shapes that are sent back.
 */
import { graphPage, pageOf } from '../list-pages'
import { type Ask, done, type SandboxService } from '../service'
import { latestFirst } from '../world/world'
import { isKept, paymentItem } from './order-documents'
import { paymentDocument, paymentRow } from './payment-documents'

/**
 * The exclamation marks decide how far a gap spreads: a row without payment_id or id can't become
 * null within results, so the error takes the whole page with it. Fields without the mark may be
 * left out and are answered as null.
 */
const types = `
  type PaymentStatus {
    name: String
    ui_name: String
    default_ui_name: String
    "RRGGBB or AARRGGBB, with or without #."
    background_color: String
    icon: String
    information_text: String
  }
  type PaymentParty {
    user_id: String
    first_name: String
    full_name: String
    business_name: String
    mobile: String
    role: Role
    ca_rating: String
    la_rating: String
    profile_image: String
    is_mq: Boolean
  }
  type PaymentBank {
    bank_account_holder_name: String
    bank_account_number: String
    bank_name: String
  }
  type PaymentCredit {
    available_balance: Float
    pending_balance: Float
  }
  type Payment {
    payment_id: String!
    "What a trader calls it by."
    id: String!
    "HTML, as is display_amount."
    amount: String
    display_amount: String
    "dd-MMM-yyyy"
    date: String
    receipt: String
    payment_mode: String
    payment_status: PaymentStatus
    userInfo: PaymentParty
    payment_type: String
    mode: String
    raw_payment_mode: String
    recorded_payment_mode: String
    transaction_type: String
    status: String
    utr: String
    buyer_mobile: String
    bank_details: PaymentBank
    zorvi_credit_detail: PaymentCredit
    ca: PaymentParty
    la: PaymentParty
    images: [String!]
    related_order: Order
  }
  type PaymentPage {
    page: Int!
    count: Int!
    limit: Int!
    results: [Payment!]!
  }
  type PaymentConfig {
    is_show_call_button: Boolean
    is_show_order_button: Boolean
    is_show_receipt_download_button: Boolean
    is_show_receipt_share_button: Boolean
    is_show_credit_history_button: Boolean
    is_show_bottom_order_button: Boolean
    call_icon: String
    order_icon: String
    order_bottom_icon: String
    zorvi_payback_icon: String
    zorvi_payback_button_icon: String
    amount_paid_icon: String
    share_receipt_icon: String
    download_receipt_icon: String
    placeholder_receipt_pdf: String
    credit_history_button_text_color: String
    call_icon_text_color: String
    order_icon_text_color: String
    order_bottom_icon_text_color: String
    zorvi_payback_icon_text_color: String
    share_receipt_icon_text_color: String
  }
`

/** One page of what was paid between the trader and one of his counterparties. */
function withCounterparty({ world, trader, query }: Ask) {
  // The counterparty may stand on either side of a payment; without cp_id nothing matches. filter
  // returns a new array, so sort and reverse touch no shared list.
  const found = world
    .paymentsOf(trader)
    .filter((payment) => isKept(payment) && (query.cp_id === payment.caId || query.cp_id === payment.laId))
    .sort(latestFirst)
  // Latest first is the default; only the exact word 'ascending' turns it round.
  if (query.sort_type === 'ascending') found.reverse()
  // count covers the whole list, not the page: 23 payments give count 23 with at most 10 results.
  return done({ count: found.length, results: pageOf(found, Number(query.page), 10).map(paymentItem) })
}

export const payments: SandboxService = {
  signedIn: { 'GET APP /v2/order/paginated/individual/payment': withCounterparty },
  graph: {
    types,
    queries: `
      getPayments(limit: Int, page: Int, role: Role, lang: String): PaymentPage!
      getPaymentConfig(lang: String, role: Role): PaymentConfig!
      retrievePayment(payment_id: String!, role: Role, lang: String): Payment!
    `,
    resolvers: {
      getPayments: (args, { world, trader }) => {
        const found = world.paymentsOf(trader).sort(latestFirst)
        return graphPage(found, args, (payment, language) => paymentRow(world, trader, payment, language))
      },
      // The same for every trader, role and language. Icons and colours are left out, so the graph
      // answers null for them.
      getPaymentConfig: () => ({
        is_show_call_button: true,
        is_show_order_button: true,
        is_show_receipt_download_button: true,
        is_show_receipt_share_button: true,
        is_show_credit_history_button: true,
        is_show_bottom_order_button: true,
      }),
      retrievePayment: ({ payment_id, lang }, { world, trader }) => {
        const payment = world.paymentsOf(trader).find(({ id }) => id === payment_id)
        // The query's result is declared non-null, so returning nothing would give a schema error
        // in place of this message.
        if (!payment) throw new Error('This payment is not there any more')
        return paymentDocument(world, trader, payment, String(lang))
      },
    },
  },
}

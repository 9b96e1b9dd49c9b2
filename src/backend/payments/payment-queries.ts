import { listedParts } from '../orders/order-graph-repo'

/** Writes a value into the text of a query: these have no variables for it. */
export const textValue = (text: string) => JSON.stringify(text)

/** Both as they stand in the text of a query: `lang` has its quotation marks already. */
interface Asked {
  role: string
  lang: string
}

export const getPaymentsQuery = ({ role, lang }: Asked, page: number, limit: number) => `query {
  getPayments(limit: ${limit}, page: ${page}, role: ${role}, lang: ${lang}) {
    count
    limit
    page
    results {
      amount id
      userInfo { business_name full_name }
      payment_mode payment_id date receipt
      payment_status { icon name ui_name }
    }
  }
}`

const paymentParty = '{ user_id mobile ca_rating profile_image la_rating role business_name first_name is_mq }'

/** The configuration is the same for everybody, whatever language and role it is asked for. */
export const getPaymentDetailsQuery = ({ role, lang }: Asked, paymentId: string) => `query {
  getPaymentConfig(lang: "hi", role: ca) {
    is_show_call_button is_show_order_button is_show_receipt_download_button is_show_receipt_share_button
    is_show_credit_history_button is_show_bottom_order_button
    call_icon order_icon order_bottom_icon zorvi_payback_icon amount_paid_icon share_receipt_icon download_receipt_icon
    credit_history_button_text_color call_icon_text_color order_icon_text_color order_bottom_icon_text_color
    zorvi_payback_icon_text_color share_receipt_icon_text_color
    placeholder_receipt_pdf zorvi_payback_button_icon
  }
  retrievePayment(payment_id: ${textValue(paymentId)}, role: ${role}, lang: ${lang}) {
    amount buyer_mobile display_amount recorded_payment_mode transaction_type raw_payment_mode
    bank_details { bank_account_holder_name bank_account_number bank_name }
    zorvi_credit_detail { available_balance pending_balance }
    ca ${paymentParty}
    la ${paymentParty}
    payment_status { background_color ui_name icon information_text default_ui_name }
    id mode payment_id payment_mode payment_type date receipt status images utr
    related_order {
      id dispatch_date received_date creator_role created_on order_id payment_status unsettled_amount total_amount
      commodity { name url id }
    }
  }
}`

export const getUnpaidOrdersQuery = ({ role, lang }: Asked, page: number, limit: number, filters: string) => `query {
  getAllOrders(
    role: ${role}, lang: ${lang}, page: ${page}, limit: ${limit}, filters: {${filters}},
    sort: {order_date:desc, created_on:desc}
  ) {
    results {
      ${listedParts.ca}
      ${listedParts.commodity}
      ${listedParts.la}
      ${listedParts.terms}
      ${listedParts.record}
    }
    page
    count
    limit
  }
}`

export const getOrderDetailsQuery = ({ lang }: Asked, orderId: string) => `query {
  getOrderDetails(order_id: ${textValue(orderId)}, lang: ${lang}) {
    ca { first_name full_name }
    commodity { name url id }
    la { first_name mobile }
    source_district { _id district_id name }
    target_district { _id district_id name }
    is_paid
    images { url order_id index image_id creator_profile_image creator_name creator_id created_on }
    id dispatch_date received_date creator_role created_on order_source order_id payment_status total_amount
    unsettled_amount updated_on
  }
}`

export const createOrderMutation = ({ role }: Asked) => `mutation MyMutation($input: OrderInput!) {
  createOrder(input: $input, role: ${role}) { order_id }
}`

export const getOrderConfigQuery = ({ role, lang }: Asked) => `query {
  getOrderConfig(role: ${role}, lang: ${lang}) { unsettled_order_count favourite_commodities }
}`

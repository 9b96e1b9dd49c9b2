import { AppPreferences } from '../../core/app-preferences'
import { type EventMap, type EventType, sendGlobalEvent } from '../../platform/analytics'
import { getCounterparty, getPlainId, isRecordedPayment, type PaymentItem } from './payment-item'

/** From which page an event comes, and to which it leads. */
type Pages = [source: string | null, landing: string]

const send = (name: string, type: EventType, [source_page, landing_page]: Pages, properties: EventMap = {}) =>
  sendGlobalEvent(name, type, { source_page, landing_page, ...properties })

const trader = () => ({ user_id: AppPreferences.userId })
const profile = () => ({ user_profile: AppPreferences.isFarmer ? 'farmer' : AppPreferences.userRole })
const about = (payment: PaymentItem) => ({ ...trader(), id: getPlainId(payment), id_info: 'payment' })
const yesOrNo = (flag: boolean) => (flag ? 'yes' : 'no')

const details = 'payment_details'
const callPopup = 'counter_party_call_popup'
const orderList = 'unsettled_order_list'
const partyPicker = 'agent_list_picker'
const noOrderPopup = 'agent_no_unsettled_order_popup'

// A payment and its receipts

const modeOf = (payment: PaymentItem) =>
  isRecordedPayment(payment) ? `recorded_${payment.rawPaymentMode.toLowerCase()}` : payment.mode.toLowerCase() || 'null'

export const paymentScreenLoadEvent = (sourcePage: string | null, payment: PaymentItem) =>
  send('app_payments_details_screen', 'PAGE_LOAD', [sourcePage, details], {
    ...trader(),
    amount_paid: payment.amount,
    payment_id: getPlainId(payment),
    counterparty_userid: getCounterparty(payment).userId,
    payment_status: payment.paymentStatus.defaultUiName.toLowerCase() || null,
    mode_of_payment: modeOf(payment),
  })

export const counterPartyCallEvent = (payment: PaymentItem) =>
  send('mob_counterparty_call', 'CLICK', [details, callPopup], {
    ...about(payment),
    counterparty_userid: getCounterparty(payment).userId,
  })

export const counterPartyCallPopupEvent = (payment: PaymentItem) =>
  send('mob_counterparty_call_popup', 'PAGE_LOAD', [details, callPopup], {
    ...about(payment),
    managed_client: yesOrNo(payment.userInfo.isManagedClient),
  })

export const counterPartyCallSubmitEvent = (payment: PaymentItem, option: 'recording' | 'direct') =>
  send('mob_counterparty_call_popup_submit', 'CLICK', [callPopup, details], {
    ...about(payment),
    managed_client: yesOrNo(payment.userInfo.isManagedClient),
    option,
  })

export const orderClickEvent = (payment: PaymentItem, action_source: 'payment_profile' | 'payment_order') =>
  send('mob_order_click', 'CLICK', [details, 'order_details'], { ...about(payment), action_source })

export const cashLedgerClickEvent = (payment: PaymentItem, action_source: 'payment_profile' | 'payment_credit') =>
  send('mob_zorvi_cash_ledger_click', 'CLICK', [details, 'zorvi_credit_history'], { ...about(payment), action_source })

/** Where a receipt was shared or downloaded: on the payment's own screen or in the receipt's, in the tool bar or below. */
export interface ReceiptPlace {
  page: 'payment_details' | 'payment_receipt_view'
  action: 'header_icon' | 'page'
}

type ReceiptType = 'generated_receipt' | 'uploaded_receipt' | 'shareable_card'

export const shareClickEvent = (payment: PaymentItem, { page, action }: ReceiptPlace, share_type: ReceiptType) =>
  send('mob_share_click', 'CLICK', [page, 'share_bottom_sheet'], {
    ...about(payment),
    action_source: action,
    share_type,
  })

export const downloadClickEvent = (payment: PaymentItem, { page, action }: ReceiptPlace, download_type: ReceiptType) =>
  send('mob_download_click', 'CLICK', [page, 'download_manager'], {
    ...about(payment),
    action_source: action,
    download_type,
  })

export const receiptClickEvent = (payment: PaymentItem) =>
  send('mob_payment_receipt_click', 'CLICK', [details, 'payment_receipt_view'], about(payment))

export const receiptLoadEvent = () =>
  send('mob_receipt_page_load', 'PAGE_LOAD', [details, 'payment_receipt_view'], trader())

// A new payment and the orders for which one can be made

export const addNewPaymentEvent = (sourcePage: string | undefined, landingPage: string, screen: string) =>
  send('app_add_new_payment', 'CLICK', [sourcePage ?? null, landingPage], { screen })

export const addNewOrderEvent = (sourcePage: string, clickType: 'floater_button' | 'on_page') =>
  send('mob_add_new_order', 'CLICK', [sourcePage, 'pay_for_new_order'], { clickType })

export const unpaidOrderSelectEvent = (order_id: string, isFiltered: boolean) =>
  send('app_payments_agent_order_select', 'CLICK', [orderList, 'confirm_payment_amount'], {
    order_id,
    filter_applied: yesOrNo(isFiltered),
  })

export const unpaidOrderFilterEvent = () => send('mob_filter_click', 'CLICK', [orderList, partyPicker], profile())

/** `agentId` names the counterparty to whom the list is narrowed. */
export const unpaidOrdersLoadEvent = (sourcePage: string | null, orderCount: number, agentId: string | null = null) =>
  send('mob_pending_payments_page_load', 'PAGE_LOAD', [sourcePage, orderList], {
    ...trader(),
    ...profile(),
    filter_applied: yesOrNo(agentId !== null),
    agent_id: agentId,
    order_count: String(orderCount),
  })

export const noUnpaidOrdersEvent = (agent_id: string) =>
  send('mob_no_pending_payment_bottom_popup', 'PAGE_LOAD', [partyPicker, noOrderPopup], { ...trader(), agent_id })

export const selectOtherAgentEvent = () =>
  send('mob_select_other_agent_button_click', 'CLICK', [noOrderPopup, partyPicker])

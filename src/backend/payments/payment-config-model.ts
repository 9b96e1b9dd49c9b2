import { flag, recordReader, text } from '../records/fields'

/** What a trader may do with a payment, and the pictures and colours of it: the app has its own for any missing. */
export const readPaymentConfigModel = recordReader({
  isShowCallButton: flag('is_show_call_button', true),
  isShowOrderButton: flag('is_show_order_button', true),
  isShowReceiptDownloadButton: flag('is_show_receipt_download_button', true),
  isShowReceiptShareButton: flag('is_show_receipt_share_button', true),

  callIcon: text('call_icon'),
  orderIcon: text('order_icon'),
  orderBottomIcon: text('order_bottom_icon'),
  downloadReceiptIcon: text('download_receipt_icon'),
  shareReceiptIcon: text('share_receipt_icon'),
  amountPaidIcon: text('amount_paid_icon'),
  zorviPaybackIcon: text('zorvi_payback_icon'),
  zorviPaybackButtonIcon: text('zorvi_payback_button_icon'),

  callIconTextColor: text('call_icon_text_color'),
  orderIconTextColor: text('order_icon_text_color'),
  orderBottomIconTextColor: text('order_bottom_icon_text_color'),
  shareReceiptIconTextColor: text('share_receipt_icon_text_color'),
  creditHistoryButtonTextColor: text('credit_history_button_text_color'),
})

/*
 * Downloads or shares the receipt of a payment, recording the matching event first, and draws the
 * tool bar buttons for it. downloadReceipt and sharePayment are exported so that the page's own
 * buttons can use them too; the action argument keeps the two places apart in the events. A
 * payment without a receipt can still be shared, as a picture drawn on the spot.
 */
import { Download, Share2 } from 'lucide-preact'
import { downloadClickEvent, type ReceiptPlace, shareClickEvent } from '../../backend/payments/payment-events'
import { isRecordedPayment, type PaymentItem } from '../../backend/payments/payment-item'
import { downloadFile } from '../../platform/download'
import { getString } from '../../texts/localization'
import { drawToShare } from '../../ui/cards/draw-to-share'
import { shareReceipt, shareWhenReady } from '../../ui/cards/finish-sharing'
import { readWithLoader } from '../../ui/overlays/loader'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { SharePaymentDetail } from './share-payment-detail'

type Action = ReceiptPlace['action']

/**
 * Call it only for a payment with a receipt: neither the event nor the download checks for one.
 */
export function downloadReceipt(payment: PaymentItem, action: Action) {
  downloadClickEvent(payment, { page: 'payment_details', action }, 'generated_receipt')
  return downloadFile(payment.receipt)
}

/** Shares the receipt, or a picture of a payment that has none. */
export function sharePayment(payment: PaymentItem, action: Action) {
  const { receipt } = payment
  // Decided by the same test as the branch below, so that the event names what is really shared.
  // An empty receipt counts as none.
  const type = receipt ? 'generated_receipt' : 'shareable_card'
  shareClickEvent(payment, { page: 'payment_details', action }, type)
  // The drawing is not awaited here. Its promise goes through the loader to shareWhenReady, which
  // is thus called within the tap itself and not after the picture is finished.
  return receipt
    ? shareReceipt(receipt)
    : shareWhenReady(readWithLoader(drawToShare(<SharePaymentDetail payment={payment} />)))
}

interface ToolBarProps {
  /**
   * Leaving it out, or passing undefined, removes the download button; sharing is always offered.
   */
  onDownload?: (() => unknown) | undefined
  onShare: () => unknown
}

export const DownloadAndShare = ({ onDownload, onShare }: ToolBarProps) => (
  <>
    {onDownload && (
      <ToolBarAction
        id="btnDownloadPaymentDetails"
        icon={<Download size={24} strokeWidth={1.5} />}
        label={getString('paymentDetailsTxtDownload')}
        onTap={onDownload}
      />
    )}
    <ToolBarAction
      id="btnSharePaymentDetails"
      icon={<Share2 size={24} strokeWidth={1.5} />}
      label={getString('shareLabel')}
      onTap={onShare}
    />
  </>
)

/** What was only recorded has no receipt of the operator, and is no proof to be sent round. */
export const ReceiptToolBarActions = ({ payment }: { payment: PaymentItem }) =>
  !isRecordedPayment(payment) && (
    <DownloadAndShare
      onDownload={payment.receipt ? () => downloadReceipt(payment, 'header_icon') : undefined}
      onShare={() => sharePayment(payment, 'header_icon')}
    />
  )

/*
 * Shows one payment receipt on a full screen, as a zoomable photo or as a PDF document, with ways
 * to download and share it. Two facts are settled from the props when the screen is built: the
 * receipt's type, which goes into the click events, and whether it is a picture, which decides the
 * body and is handed on to sharing. The tool bar and the bottom bar lead to the same two handlers
 * and differ in the action they pass, so the events tell the two places apart.
 */
import { Download, Share2 } from 'lucide-preact'
import {
  downloadClickEvent,
  type ReceiptPlace,
  receiptLoadEvent,
  shareClickEvent,
} from '../../backend/payments/payment-events'
import type { PaymentItem } from '../../backend/payments/payment-item'
import { LazyScreen } from '../../navigation/lazy-screen'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { downloadFile } from '../../platform/download'
import { isPdfFile, isPictureFile } from '../../platform/object-store'
import { getString } from '../../texts/localization'
import { TextButton } from '../../ui/buttons/button'
import { shareReceipt } from '../../ui/cards/finish-sharing'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { FullPhoto } from '../../ui/photos/full-photo'
import { ZoomView } from '../../ui/photos/zoom-view'
import { DownloadAndShare } from './receipt-actions'

interface Props {
  payment: PaymentItem
  address: string
  /** A trader has added it himself. */
  isUploaded?: boolean
}

/** One receipt in full, to be looked at closely, kept or passed on. */
export class ReceiptView extends BaseScreen<Props> {
  /**
   * Left out, isUploaded counts as false, so the receipt is reported as generated.
   */
  private readonly type = this.props.isUploaded ? 'uploaded_receipt' : 'generated_receipt'
  /** Unless its name says otherwise, a trader's own is a photo and the operator's a document. */
  private readonly isPicture = this.props.isUploaded
    ? !isPdfFile(this.props.address)
    : isPictureFile(this.props.address)

  override onScreenReady() {
    receiptLoadEvent()
  }

  /**
   * The click is reported before the file is fetched, so it counts even when the download fails.
   */
  private readonly download = (action: ReceiptPlace['action']) => {
    downloadClickEvent(this.props.payment, { page: 'payment_receipt_view', action }, this.type)
    return downloadFile(this.props.address)
  }

  /**
   * The picture flag goes along because the address alone doesn't settle it: one that both
   * isPdfFile and isPictureFile reject is a picture if uploaded and a document if not.
   */
  private readonly share = (action: ReceiptPlace['action']) => {
    const { payment, address } = this.props
    shareClickEvent(payment, { page: 'payment_receipt_view', action }, this.type)
    return shareReceipt(address, this.isPicture)
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString('payment_detail_receipt')}
        onBack={this.performBack}
        actions={
          <DownloadAndShare onDownload={() => this.download('header_icon')} onShare={() => this.share('header_icon')} />
        }
      />
    )
  }

  override getBody() {
    const { address } = this.props
    // With 'reuse' a copy kept on the phone is taken before the network is asked.
    if (!this.isPicture) return <LazyScreen load={loadPdfDocument} props={{ address, keeping: 'reuse' }} />
    return (
      <ZoomView class="size-full bg-ground">
        <FullPhoto address={address} label={getString('payment_detail_receipt')} />
      </ZoomView>
    )
  }

  /**
   * The bottom padding is 8px at least and grows with the safe area: an inset of 0 gives 8px, one
   * of 34px gives 34px.
   */
  override getBottomBar() {
    return (
      <div class="flex justify-center gap-8 bg-white pt-2 pb-[max(8px,env(safe-area-inset-bottom))] shadow-[0_0_12px] shadow-shadow">
        <TextButton
          size="medium"
          title={getString('paymentDetailsTxtDownload')}
          icon={<Download size={20} strokeWidth={1.5} />}
          iconSide="right"
          class="text-berry"
          onTap={() => this.download('page')}
        />
        <TextButton
          size="medium"
          title={getString('shareLabel')}
          icon={<Share2 size={20} strokeWidth={1.5} />}
          iconSide="right"
          class="text-berry"
          onTap={() => this.share('page')}
        />
      </div>
    )
  }
}

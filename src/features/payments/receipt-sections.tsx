/*
 * Draws the receipt part of a payment: a small preview that opens large, with buttons to download
 * and share, or a lone share button where there is no receipt. Photos that a trader added himself
 * get a row of tiles instead. Taps on the preview and on the tiles both open ReceiptView on the
 * page stack, while the buttons go through the functions shared with the tool bar.
 */
import { Download, Share2 } from 'lucide-preact'
import { receiptClickEvent } from '../../backend/payments/payment-events'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import type { PaymentItem } from '../../backend/payments/payment-item'
import { storedUpload } from '../../core/upload-list'
import { LazyScreen } from '../../navigation/lazy-screen'
import { pageStack } from '../../navigation/page-stack'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { isPictureFile } from '../../platform/object-store'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PhotoTile } from '../../ui/photos/photo-tile'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { DetailAction, DetailActions, SectionTitle } from './detail-actions'
import { downloadReceipt, sharePayment } from './receipt-actions'
import { ReceiptView } from './receipt-view'

function openReceipt(payment: PaymentItem) {
  // Stops before the event, so a tap made offline is neither counted nor followed by a page that
  // could not load.
  if (tellIfOffline()) return
  receiptClickEvent(payment)
  pageStack.open(<ReceiptView payment={payment} address={payment.receipt} />)
}

/** Small, and large at a tap. */
const ReceiptPreview = ({ payment }: { payment: PaymentItem }) => {
  const address = payment.receipt
  // Built once so that both kinds of preview have the same label and tap. The picture view takes
  // the two as separate props, the PDF view as one nested prop.
  const preview = { label: getString('payment_detail_receipt'), onTap: () => openReceipt(payment) }
  // Decided by the address alone: "/a.jpg?key=1" is drawn as an image, and "/a.pdf" goes to the
  // PDF view, whose code is fetched through LazyScreen only when such a receipt is shown.
  return isPictureFile(address) ? (
    <NetworkImageView id="viewReceipt" imageUrl={address} {...preview} fit="contain" class="size-full" />
  ) : (
    <LazyScreen load={loadPdfDocument} props={{ address, keeping: 'renew', preview }} />
  )
}

/**
 * The two config flags are tested together first, so that with both off no divider is left hanging
 * over an empty row. Each is then tested again for its own button; with just one on, DetailActions
 * centres it as the only child. These flags do not touch the share button of a payment without a
 * receipt, which PaymentReceiptCard draws by itself.
 */
const Receipt = ({ payment, config }: PaymentDetails) => (
  <>
    <SectionTitle title="payment_detail_receipt" />
    <div class="m-4 h-49 overflow-hidden rounded-lg border border-ink-faint">
      <ReceiptPreview payment={payment} />
    </div>
    {(config.isShowReceiptDownloadButton || config.isShowReceiptShareButton) && (
      <div class="px-4">
        <DetailActions>
          {config.isShowReceiptDownloadButton && (
            <DetailAction
              id="btnDownloadPaymentDetails"
              title="paymentDetailsTxtDownload"
              icon={Download}
              iconUrl={config.downloadReceiptIcon}
              color={config.shareReceiptIconTextColor}
              onTap={() => downloadReceipt(payment, 'page')}
            />
          )}
          {config.isShowReceiptShareButton && (
            <DetailAction
              id="btnSharePaymentDetails"
              title="shareLabel"
              icon={Share2}
              iconUrl={config.shareReceiptIcon}
              color={config.shareReceiptIconTextColor}
              onTap={() => sharePayment(payment, 'page')}
            />
          )}
        </DetailActions>
      </div>
    )}
  </>
)

/** The operator's receipt, or the way to share a payment that has none. */
export const PaymentReceiptCard = ({ payment, config }: PaymentDetails) => (
  <section class="bg-white">
    {payment.receipt ? (
      <Receipt payment={payment} config={config} />
    ) : (
      <div class="px-4">
        <DetailActions>
          <DetailAction
            title="paymentDetailsTxtSharePayment"
            icon={Share2}
            iconUrl={config.shareReceiptIcon}
            color={config.shareReceiptIconTextColor}
            onTap={() => sharePayment(payment, 'page')}
          />
        </DetailActions>
      </div>
    )}
  </section>
)

/**
 * The address comes as an argument because one payment can have several images, whereas
 * openReceipt takes the single one from the payment. The same click event serves both, and
 * isUploaded tells ReceiptView that this is the trader's own file.
 */
function openImage(payment: PaymentItem, address: string) {
  receiptClickEvent(payment)
  pageStack.open(<ReceiptView payment={payment} address={address} isUploaded />)
}

/** The photos and documents that a trader has added to a payment which he recorded. */
export const PaymentImagesCard = ({ payment }: { payment: PaymentItem }) => (
  <section class="bg-white">
    <SectionTitle title="payment_detail_receipt" />
    <ul class="flex gap-3 overflow-x-auto p-4 [scrollbar-width:none]">
      {payment.images.map((address, index) => (
        <li key={index} class="shrink-0">
          <PhotoTile upload={storedUpload(address)} onTap={() => openImage(payment, address)} class="size-24" />
        </li>
      ))}
    </ul>
  </section>
)

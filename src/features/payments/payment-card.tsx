/*
 * Draws one payment as a tappable row, with a second row of receipt buttons when the caller passes
 * receiptActions. The card holds no state and decides nothing about navigation or receipts: taps
 * go straight back to the callbacks in its props. The status picture comes from the back end's
 * icon string, either as a network image or as one of the app's own signs.
 */
import { Download, Landmark, type LucideIcon, Share2 } from 'lucide-preact'
import type { PaymentItem } from '../../backend/payments/payment-item'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerDottedLine } from '../../ui/cards/divider'
import { ServerHtml } from '../../ui/cards/server-html'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { getOwnPicture } from './own-picture'

interface Props {
  payment: PaymentItem
  onTap: () => unknown
  /** With them the receipt can be had from the list. */
  receiptActions?: { onDownload: () => unknown; onShare: () => unknown } | undefined
}

/**
 * The one string serves two ways: it goes to NetworkImageView as the address, and it picks the
 * sign used as placeholder. 'assets/illustration/later.svg' matches the pattern with "later" and
 * gives Clock. An empty string or a real address makes getOwnPicture return undefined, and then
 * Landmark stands in.
 */
const StatusImage = ({ icon }: { icon: string }) => {
  const Sign = getOwnPicture(icon) ?? Landmark
  return (
    <NetworkImageView
      imageUrl={icon}
      width={48}
      height={48}
      isCircular
      placeholder={
        <span class="flex items-center justify-center bg-green-soft text-green-dark">
          <Sign size={24} strokeWidth={1.5} />
        </span>
      }
    />
  )
}

interface ReceiptActionProps {
  /**
   * Both the text key and the start of the element's id: 'share' gives "share_payment". That id
   * repeats in each card of a list, so it does not tell the payments apart; the label does, by
   * adding the payment's id.
   */
  title: TextKey
  payment: PaymentItem
  icon: LucideIcon
  onTap: () => unknown
}

const ReceiptAction = ({ title, payment, icon: Icon, onTap }: ReceiptActionProps) => (
  <Pressable id={`${title}_payment`} label={`${getString(title)} ${payment.id}`} onTap={onTap} class="p-4">
    <TextWithIcon
      title={getString(title)}
      icon={<Icon size={16} class="shrink-0" />}
      iconSide="right"
      class="subTitle2_14ptMedium gap-2 text-berry-dark"
    />
  </Pressable>
)

/** One payment in a list: when, with whom, how it stands, and how much. */
export const PaymentCard = ({ payment, onTap, receiptActions }: Props) => {
  // The name is chosen with ||, so an empty fullName falls through to businessName just as a
  // missing one does. The amount alone is passed on as HTML, the other fields as plain text. The
  // receipt buttons stand beside the large Pressable and not inside it, so that a tap on them does
  // not open the payment too.
  const { date, id, paymentStatus, userInfo, amount, paymentMode } = payment
  return (
    <div class="mb-1 bg-white">
      <Pressable id={`payment_${id}`} onTap={onTap} class="block w-full p-4 text-left">
        <span class="caption12ptRegular flex justify-between gap-2 text-ink-soft">
          <span>{date}</span>
          <span class="caption12ptMedium text-ink">{id}</span>
        </span>
        <span class="mt-3 flex items-center gap-4 tight:flex-wrap">
          <StatusImage icon={paymentStatus.icon} />
          <span class="flex min-w-0 flex-1 tight:basis-1/2 flex-col gap-1">
            <span class="subTitle1_16ptMedium truncate text-ink">{userInfo.fullName || userInfo.businessName}</span>
            <span class="caption12ptRegular text-ink-soft">{paymentStatus.uiName}</span>
          </span>
          <span class="tight:ml-auto flex max-w-2/5 tight:max-w-full shrink-0 flex-col items-end gap-1 text-right">
            <ServerHtml html={amount} class="subTitle1_16ptBold text-ink" />
            <span class="caption12ptRegular text-ink-soft">{paymentMode}</span>
          </span>
        </span>
      </Pressable>
      {receiptActions && (
        <>
          <DividerDottedLine class="mx-4 w-auto! text-ink-faint" />
          <div class="flex justify-evenly">
            <ReceiptAction title="receipt" payment={payment} icon={Download} onTap={receiptActions.onDownload} />
            <ReceiptAction title="share" payment={payment} icon={Share2} onTap={receiptActions.onShare} />
          </div>
        </>
      )}
    </div>
  )
}

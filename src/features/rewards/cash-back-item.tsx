/*
 * Draws one cash back with its date, kind and amount, where a missing or zero amount becomes "--".
 * If the item has a linkedPaymentHashId, a row for the payment follows. That row leads to the
 * payment unless the item is marked as offline, in which case it is plain text.
 */
import { ChevronRight } from 'lucide-preact'
import type { CashBackItemModel } from '../../backend/records/earnings'
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmount } from '../../core/money'
import { goToPayment } from '../../navigation/payment-intents'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'

const PaymentRow = ({ cashBack }: { cashBack: CashBackItemModel }) => {
  const { linkedPaymentId, linkedPaymentHashId, isOffline } = cashBack
  // The negative margin cancels the padding, so the text lines up with the rest of the card while
  // the area to tap reaches 8px further on each side. That is where the 16px in the width of the
  // Pressable come from.
  const look =
    'body2_14ptRegular -mx-2 mt-2 flex min-h-11 items-center justify-between gap-2 rounded px-2 text-ink-soft'
  // This id is only for reading; the tap goes by linkedPaymentHashId, so a row that shows "--" can
  // still be opened.
  const text = `#${getString('paymentID')}: ${linkedPaymentId || '--'}`
  // The app knows no payment that was made outside of it.
  if (isOffline) return <p class={look}>{text}</p>
  return (
    <Pressable id="linkedPayment" onTap={() => goToPayment(linkedPaymentHashId)} class={`w-[calc(100%+16px)] ${look}`}>
      <span class="min-w-0 text-left wrap-anywhere">{text}</span>
      <ChevronRight size={20} strokeWidth={1.5} class="shrink-0" />
    </Pressable>
  )
}

/** Money that a payment has brought back, and the way to that payment. */
export const CashBackItem = ({ cashBack }: { cashBack: CashBackItemModel }) => (
  <article class="mx-4 mt-4 rounded border-2 border-line p-4" data-testid="itemCashBack">
    <p class="caption12ptRegular text-ink-soft">{cashBack.cashbackDate}</p>
    <div class="mt-2 flex items-end justify-between gap-4">
      <p class="subTitle1_16ptBold min-w-0 wrap-anywhere text-ink">{cashBack.cashbackType}</p>
      <div class="shrink-0 text-right">
        <p class="caption12ptRegular text-ink-soft">{getString('earned')}</p>
        <p class="h4_20ptBold text-green-dark">
          {cashBack.cbAmount ? `${AppPreferences.referralCurrency}${getFormattedAmount(cashBack.cbAmount)}` : '--'}
        </p>
      </div>
    </div>
    {cashBack.linkedPaymentHashId && <PaymentRow cashBack={cashBack} />}
  </article>
)

import { lookUpOrder } from '../../backend/orders/order-news'
import { settleCheckout } from '../../backend/payments/checkout-settlement'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { getPaymentNews, notPaidTexts, paymentMade } from '../../backend/payments/payment-news'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { homeDataChanged } from '../../navigation/home-intents'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { DialogCard } from '../../ui/overlays/dialog-card'
import { openDialog } from '../../ui/overlays/open-overlay'

/** Too long for a message that goes by itself. */
function tellInDialog({ amount }: OpenedCheckout, ...texts: TextKey[]) {
  const dialog = openDialog(
    <DialogCard>
      <h2 class="h4_20ptMedium text-ink">{getFormattedAmountWithRupeeSymbol(amount)}</h2>
      <p class="body2_14ptRegular mt-2 mb-6 text-ink-soft">{texts.map((key) => getString(key)).join(' ')}</p>
      <PrimaryButton id="got_it" title={getString('got_it')} onTap={() => dialog.close()} />
    </DialogCard>,
  )
}

/** Once in a run he is told that his money is on its way. */
const told = new Set<string>()

async function settle(checkout: OpenedCheckout) {
  const standing = await settleCheckout(checkout)
  if (standing === 'paid') {
    showToast(getPaymentNews(checkout.amount, 'paymentSuccess'))
    // Where the order stands in a list, its balance is true again.
    if (checkout.orderId !== undefined) void lookUpOrder(checkout.orderId)
    paymentMade.emit()
    homeDataChanged.emit()
  } else if (standing === 'failed' && checkout.end?.kind !== 'failed') tellInDialog(checkout, ...notPaidTexts)
  else if (standing === 'taken' && !told.has(checkout.paymentId)) {
    told.add(checkout.paymentId)
    tellInDialog(checkout, 'paymentBeingConfirmed')
  }
}

/** Says how the checkouts have ended that are still open, as far as that is known. */
export async function settleLeft() {
  for (const checkout of openedCheckouts.all()) await settle(checkout)
}

/*
 * Opens a sheet about a payback that failed or was cancelled, and hands its answer back as a
 * promise. The kind picks a pair of texts, and the amount goes into the headline.
 */
import { getPaymentNews } from '../../backend/payments/payment-news'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { openSheet } from '../../ui/overlays/open-overlay'
import { NotPaidPicture } from './pictures'

/**
 * The order within a pair matters: the title goes through `getPaymentNews` together with the
 * amount, the text is shown as it is.
 */
const texts: Readonly<Record<'failed' | 'cancelled', [title: TextKey, text: TextKey]>> = {
  failed: ['paymentCreditFailed', 'paymentCreditFailedDes'],
  cancelled: ['paymentCancelled', 'paymentCancelledDes'],
}

/** Says why a payback of so much has brought nothing; true when the trader wants to try again. */
export function askToRetry(kind: keyof typeof texts, amount: number) {
  const [title, text] = texts[kind]
  const sheet = openSheet<boolean>(
    <div class="flex flex-col items-center gap-3 p-4 text-center">
      <NotPaidPicture />
      <h2 class="h4_20ptBold text-ink">{getPaymentNews(amount, title)}</h2>
      <p class="body2_14ptRegular mb-3 text-ink-soft">{getString(text)}</p>
      <PrimaryButton id="btnRetryPayment" title={getString('retryPayment')} isBinding onTap={() => sheet.close(true)} />
      <SecondaryButton id="btnNotNow" title={getString('not_now')} onTap={() => sheet.close()} />
    </div>,
  )
  // Only the retry button closes the sheet with true. "Not now" closes it without a value, so test
  // for a truthy answer, not for false.
  return sheet.closed
}

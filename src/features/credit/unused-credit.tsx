import { AppPreferences } from '../../core/app-preferences'
import { startPayment } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { CreditPicture } from '../../ui/pictures/credit-picture'

function pay() {
  if (!AppPreferences.isManagedClient)
    return startPayment({ source: 'Payment', sourcePage: 'zorvi_credit_history', screen: 'home' })
  sendGlobalEvent('app_add_new_payment', 'CLICK', { screen: 'home' })
  return openManagedClientCallSheet()
}

/** Invites a buyer to the first payment from his new credit line. */
export const UnusedCredit = () => (
  <div class="flex flex-col items-center gap-3 px-4 py-8 text-center">
    <CreditPicture />
    <h2 class="h4_20ptBold mt-3 text-ink">{getString('yourZorviCreditApproved')}</h2>
    <p class="subTitle1_16ptRegular mb-3 whitespace-pre-line text-ink-soft">{getString('payWithZorviCredit').trim()}</p>
    <PrimaryButton id="btnPayByCredit" title={getString('makePaymentViaZorviCredit')} onTap={pay} />
  </div>
)

import type { OpenedCheckout } from '../../backend/payments/opened-checkouts'
import { getPaymentNews } from '../../backend/payments/payment-news'
import { NoticeStrip } from './creation-strip'

/** Says of a checkout that may have cost money what is being found out. */
export const CheckoutStrip = ({ checkout: { amount, end } }: { checkout: OpenedCheckout }) => (
  <NoticeStrip
    kind="unsure"
    text={getPaymentNews(amount, end?.kind === 'paid' ? 'paymentBeingConfirmed' : 'paymentBeingChecked')}
    id="payment_state"
  />
)

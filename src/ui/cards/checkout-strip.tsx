import type { OpenedCheckout } from '../../backend/payments/opened-checkouts'
import { getString } from '../../texts/localization'
import { NoticeStrip } from './creation-strip'

/** Says of a checkout that may have cost money what is being found out. */
export const CheckoutStrip = ({ checkout: { end } }: { checkout: OpenedCheckout }) => (
  <NoticeStrip
    kind="unsure"
    text={getString(end?.kind === 'paid' ? 'paymentBeingConfirmed' : 'paymentBeingChecked')}
    id="payment_state"
  />
)

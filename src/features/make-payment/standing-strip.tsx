import { getString } from '../../texts/localization'
import { CheckoutStrip } from '../../ui/cards/checkout-strip'
import { NoticeStrip } from '../../ui/cards/creation-strip'
import type { LiveController } from './live-controller'

/** What has become of the money so far, where that isn't settled, or of an attempt that has failed. */
export const StandingStrip = ({ controller }: { controller: LiveController }) => {
  const checkout = controller.openCheckout.value
  const failure = controller.failure.value
  if (checkout) return <CheckoutStrip checkout={checkout} />
  if (controller.isCreditInDoubt.value)
    return <NoticeStrip kind="unsure" text={getString('paymentMayBeAdded')} id="payment_state" />
  return failure ? <NoticeStrip kind="failed" text={failure} id="payment_state" /> : null
}

import { getString } from '../../texts/localization'
import { CheckoutStrip, UnreadCheckouts } from '../../ui/cards/checkout-strip'
import { NoticeStrip } from '../../ui/cards/creation-strip'
import type { LiveController } from './live-controller'

interface Props {
  controller: LiveController
}

const PresentStanding = ({ controller }: Props) => {
  const checkout = controller.checkoutInSight.value
  const failure = controller.failure.value
  if (checkout) return <CheckoutStrip checkout={checkout} />
  if (controller.isCreditInDoubt.value)
    return <NoticeStrip kind="unsure" text={getString('paymentMayBeAdded')} id="payment_state" />
  return failure ? <NoticeStrip kind="failed" text={failure} id="payment_state" /> : null
}

/** What has become of the money so far: what he hasn't read yet, what isn't settled, what has just failed. */
export const StandingStrip = ({ controller }: Props) => (
  <>
    <UnreadCheckouts orderId={controller.payment.order.orderId} />
    <PresentStanding controller={controller} />
  </>
)

import type { CreationNotice } from '../../core/creation'
import { getString } from '../../texts/localization'
import { NoticeStrip } from '../../ui/cards/creation-strip'
import type { LiveController } from './live-controller'

function getStanding({ openCheckout, isCreditInDoubt, failure }: LiveController): [CreationNotice, string] {
  const checkout = openCheckout.value
  if (checkout)
    return ['unsure', getString(checkout.end?.kind === 'paid' ? 'paymentBeingConfirmed' : 'paymentBeingChecked')]
  return isCreditInDoubt.value ? ['unsure', getString('paymentMayBeAdded')] : ['failed', failure.value]
}

/** What has become of the money so far, where that isn't settled, or of an attempt that has failed. */
export const StandingStrip = ({ controller }: { controller: LiveController }) => {
  const [kind, text] = getStanding(controller)
  return text ? <NoticeStrip kind={kind} text={text} id="payment_state" /> : null
}

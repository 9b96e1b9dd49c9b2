import { paymentScreenLoadEvent } from '../../backend/payments/payment-events'
import { getPaymentDetails, type PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { Happening } from '../../core/happening'
import { Loadable } from '../../core/loading/loadable'
import type { Outcome } from '../../core/outcome'
import type { PaymentDetailsProps } from '../../navigation/payment-intents'
import { getFailureReason } from '../../texts/failure-reason'

/** One payment, and what the trader may do with it. */
export class PaymentDetailsController {
  readonly details = new Loadable(() => this.load())
  /** It could not be fetched, for this reason, and there is nothing to show. */
  readonly failed = new Happening<string>()

  constructor(private readonly opener: PaymentDetailsProps) {}

  private async load(): Promise<Outcome<PaymentDetails>> {
    const { paymentId, sourcePage = null } = this.opener
    const outcome = await getPaymentDetails(paymentId)
    // What is shown already stays, whatever becomes of a later request.
    if (this.details.value.peek() || outcome.status === 'ended') return outcome
    if (outcome.status === 'done') {
      paymentScreenLoadEvent(sourcePage, outcome.value.payment)
      return outcome
    }
    this.failed.emit(getFailureReason(outcome))
    return { status: 'ended' }
  }
}

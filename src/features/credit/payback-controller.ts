import { computed, signal } from '@preact/signals'
import { getUsedCredit } from '../../backend/credit/credit-line'
import { fetchOwnProfile } from '../../backend/own-profile'
import { settleCheckout } from '../../backend/payments/checkout-settlement'
import { type AskForAnother, findEqual } from '../../backend/payments/equal-checkout'
import { type GatewayPayment, readGatewayPayment } from '../../backend/payments/live-payment'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { PaymentLimits } from '../../backend/payments/payment-limits'
import { getPaymentNews } from '../../backend/payments/payment-news'
import { PaymentTurn } from '../../backend/payments/payment-turn'
import { initiatePayback } from '../../backend/rest-client/payments'
import { isOnline } from '../../core/connection'
import { Loadable } from '../../core/loading'
import { toWholeRupees } from '../../core/money'
import { mapOutcome } from '../../core/outcome'
import { cancelReason } from '../../platform/payment-gateway'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { amountFormatter } from '../../ui/fields/number-formatters'

/** What a payback needs of the page on which it is made. */
export interface PaybackPage {
  /** Shows that something is under way. */
  wait: <Result>(work: Promise<Result>) => Promise<Result>
  askForAnother: AskForAnother
  payAtGateway: (payment: GatewayPayment, what: { amount: number }) => Promise<OpenedCheckout | undefined>
}

/** How an attempt has ended. Of what is `open` the head of the page says how it stands. */
export interface PaybackEnd {
  kind: 'paid' | 'failed' | 'cancelled' | 'open'
  /** What he is told in passing. */
  message: string
}

const open: PaybackEnd = { kind: 'open', message: '' }

const paid = (amount: number): PaybackEnd => ({ kind: 'paid', message: getPaymentNews(amount, 'paymentSuccess') })

/** A buyer pays back what he has used of his credit, or some of it. */
export class PaybackController {
  readonly amountText = signal('')
  readonly amount = computed(() => toWholeRupees(this.amountText.value))

  /** What is due is asked anew: he may have paid it back in another way. */
  readonly limits = new Loadable(async () => {
    const outcome = mapOutcome(await fetchOwnProfile(), (profile) => new PaymentLimits(getUsedCredit(profile)))
    if (outcome.status === 'done' && !this.limits.value.peek())
      this.amountText.value = amountFormatter(String(outcome.value.maximum))
    return outcome
  })

  private readonly turn = new PaymentTurn<PaybackEnd>({ nothing: open, settle: (checkout) => this.settle(checkout) })
  readonly openCheckout = this.turn.openCheckout
  readonly settleEarlier = this.turn.settleEarlier

  readonly canPay = computed(
    () => this.openCheckout.value !== undefined || this.limits.value.value?.allows(this.amount.value) === true,
  )

  /** One tap, one payment at most. What an earlier attempt may have paid is settled first, and nothing else then. */
  readonly pay = (page: PaybackPage) =>
    this.turn.take(async () => {
      if (!isOnline.peek()) return { kind: 'open', message: getFailureReason({ status: 'offline' }) }
      const checkout = this.openCheckout.peek()
      if (checkout) return page.wait(this.settle(checkout))
      const amount = this.amount.peek()
      const equal = await findEqual(amount, page.askForAnother)
      if (equal === 'paid') return paid(amount)
      return equal ? open : this.payNow(page)
    })

  private async payNow({ wait, payAtGateway }: PaybackPage): Promise<PaybackEnd> {
    const amount = this.amount.peek()
    const opened = await wait(
      initiatePayback({
        bank_account_id: null,
        amount_paise: String(amount * 100),
        la_id: null,
        order_id: null,
        source: 'payback_credit',
      }),
    )
    if (opened.status === 'ended') return open
    if (opened.status !== 'done')
      return { kind: 'open', message: (opened.status === 'refused' && opened.message) || getString('paymentFail') }
    const checkout = await payAtGateway(readGatewayPayment(opened.value), { amount })
    return checkout ? wait(this.settle(checkout)) : open
  }

  private async settle(checkout: OpenedCheckout): Promise<PaybackEnd> {
    const standing = await settleCheckout(checkout)
    const { end, amount } = checkout
    if (standing !== 'paid' && standing !== 'failed') return open
    // He reads it at once. What he has cancelled himself may still have to be reported.
    if (end?.kind !== 'failed') openedCheckouts.forget(checkout)
    if (standing === 'paid') return paid(amount)
    return { kind: end?.kind === 'failed' && end.reason === cancelReason ? 'cancelled' : 'failed', message: '' }
  }
}

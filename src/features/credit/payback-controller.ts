import { computed, signal } from '@preact/signals'
import { getUsedCredit } from '../../backend/credit/credit-line'
import { fetchOwnProfile } from '../../backend/own-profile'
import { type AttemptEnd, paidEarlier, stillOpen } from '../../backend/payments/attempt-end'
import { settleCheckout } from '../../backend/payments/checkout-settlement'
import { askAboutEqual } from '../../backend/payments/equal-checkout'
import { readGatewayPayment } from '../../backend/payments/live-payment'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { PaymentLimits } from '../../backend/payments/payment-limits'
import { type PayingPage, PaymentTurn } from '../../backend/payments/payment-turn'
import { initiatePayback } from '../../backend/rest-client/payments'
import { isOnline } from '../../core/connection'
import { Loadable } from '../../core/loadable'
import { getFormattedAmount, toWholeRupees } from '../../core/money'
import { done } from '../../core/outcome'
import { cancelReason } from '../../platform/payment-gateway'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'

/** A buyer pays back what he has used of his credit, or some of it. */
export class PaybackController {
  readonly amountText = signal('')
  readonly amount = computed(() => toWholeRupees(this.amountText.value))

  /** What is due is asked anew: he may have paid it back in another way. */
  readonly limits = new Loadable(
    async () => {
      const profile = await fetchOwnProfile()
      if (profile.status !== 'done') return profile
      const used = getUsedCredit(profile.value)
      // Nobody pays back what nobody knows.
      if (used === undefined) return { status: 'failed' }
      const limits = new PaymentLimits(used)
      if (!this.limits.value.peek()) this.amountText.value = getFormattedAmount(limits.maximum)
      return done(limits)
    },
    { isFixed: true },
  )

  private readonly turn = new PaymentTurn({ settle: (checkout) => this.settle(checkout) })
  readonly openCheckout = this.turn.openCheckout
  readonly settleEarlier = this.turn.settleEarlier

  readonly canPay = computed(
    () => this.openCheckout.value !== undefined || this.limits.value.value?.allows(this.amount.value) === true,
  )

  /** One tap, one payment at most. What an earlier attempt may have paid is settled first, and nothing else then. */
  readonly pay = (page: PayingPage) =>
    this.turn.take(async () => {
      if (!isOnline.peek()) return { kind: 'open', message: getFailureReason({ status: 'offline' }) }
      const checkout = this.openCheckout.peek()
      if (checkout) return this.turn.withDoubt(await page.wait(this.settle(checkout)))
      return (await askAboutEqual(this.amount.peek(), page.askForAnother)) ?? this.payNow(page)
    })

  private async payNow({ wait, payAtGateway }: PayingPage): Promise<AttemptEnd> {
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
    if (opened.status === 'ended') return stillOpen
    if (opened.status !== 'done')
      return { kind: 'open', message: (opened.status === 'refused' && opened.message) || getString('paymentFail') }
    const checkout = await payAtGateway(readGatewayPayment(opened.value), { amount })
    return checkout ? wait(this.settle(checkout)) : stillOpen
  }

  private async settle(checkout: OpenedCheckout): Promise<AttemptEnd> {
    const standing = await settleCheckout(checkout)
    const { end, amount } = checkout
    if (standing !== 'paid' && standing !== 'failed') return stillOpen
    openedCheckouts.forget(checkout)
    if (standing === 'paid') return paidEarlier(amount)
    return { kind: end?.kind === 'failed' && end.reason === cancelReason ? 'cancelled' : 'failed', message: '' }
  }
}

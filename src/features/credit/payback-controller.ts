import { computed, signal } from '@preact/signals'
import { getUsedCredit } from '../../backend/credit/credit-line'
import { fetchOwnProfile } from '../../backend/own-profile'
import { type AttemptEnd, stillUnknown } from '../../backend/payments/attempt-end'
import { askAboutEqual } from '../../backend/payments/equal-checkout'
import { readGatewayPayment } from '../../backend/payments/live-payment'
import { openedCheckouts } from '../../backend/payments/opened-checkouts'
import { PaymentLimits } from '../../backend/payments/payment-limits'
import { type PayingPage, PaymentTurn } from '../../backend/payments/payment-turn'
import { initiatePayback } from '../../backend/rest-client/payments'
import { isOnline } from '../../core/connection'
import { Loadable } from '../../core/loading/loadable'
import { getFormattedAmount, getFormattedAmountWithRupeeSymbol, toTypedAmount, toWholeRupees } from '../../core/money'
import { done } from '../../core/outcome'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'

/** A buyer pays back what he has used of his credit, or some of it. */
export class PaybackController {
  readonly amountText = signal('')
  readonly amount = computed(() => toWholeRupees(toTypedAmount(this.amountText.value)))
  /** All that is due, as it was filled in for him. Once he has typed or paid, the amount is his. */
  private filledIn: string | undefined = ''

  /** What is due is asked anew: he may have paid it back in another way. */
  readonly limits = new Loadable(async (isRenewal) => {
    const profile = await fetchOwnProfile()
    // While he pays, and once he has paid, the page and its amount stand as they did when he tapped.
    if (isRenewal && (await this.attempt)?.kind === 'paid') return { status: 'ended' }
    if (profile.status !== 'done') return profile
    const used = getUsedCredit(profile.value)
    // Nobody pays back what nobody knows.
    return used === undefined ? { status: 'failed' } : done(new PaymentLimits(used))
  })

  constructor() {
    this.limits.value.subscribe((limits) => {
      if (!limits || !this.isFilledIn) return
      this.filledIn = getFormattedAmount(limits.maximum)
      this.amountText.value = this.filledIn
    })
  }

  private get isFilledIn() {
    return this.amountText.peek() === this.filledIn
  }

  private keepAmount(amount: number) {
    this.filledIn = undefined
    this.amountText.value = getFormattedAmount(amount)
  }

  private readonly turn = new PaymentTurn()
  /** The latest, which may be at work. It begins once he has read what is due. */
  private attempt?: Promise<AttemptEnd>
  readonly checkoutInDoubt = this.turn.checkoutInDoubt
  readonly checkoutInSight = this.turn.checkoutInSight

  readonly canPay = computed(
    () => this.checkoutInDoubt.value !== undefined || this.limits.value.value?.allows(this.amount.value) === true,
  )

  /** Finds out unasked how an earlier checkout has ended. That it was paid, the page says at once. */
  readonly settleEarlier = async () => {
    const checkout = this.checkoutInDoubt.peek()
    const end = await this.turn.settleEarlier()
    if (checkout && end.kind === 'paid') openedCheckouts.forget(checkout)
    return end
  }

  /** One tap, one payment at most. What is in doubt when he taps is settled, whatever is due, and nothing else then. */
  readonly pay = (page: PayingPage) =>
    this.turn.take(async () => {
      if (!isOnline.peek()) return { kind: 'unknown', message: getFailureReason({ status: 'offline' }) }
      const unread = this.checkoutInDoubt.peek() ? undefined : await this.askWhatIsDue(page.wait)
      if (unread) return unread
      this.attempt = this.settleOrPay(page)
      return this.attempt
    })

  /** Nothing where that is what he has read. Where no answer comes, the page says so, and his next tap pays. */
  private async askWhatIsDue(wait: PayingPage['wait']): Promise<AttemptEnd | undefined> {
    const read = () => this.limits.value.peek()?.due
    const before = read()
    if (await this.limits.isAsRead(wait, read)) return undefined
    const due = read()
    if (due === before) return stillUnknown
    return { kind: 'unknown', message: `${getString('totalPayableAmount')}: ${getFormattedAmountWithRupeeSymbol(due)}` }
  }

  private async settleOrPay(page: PayingPage): Promise<AttemptEnd> {
    const checkout = this.checkoutInDoubt.peek()
    if (checkout) {
      // Whatever he has typed: only his own yes to another payment pays.
      const end = await this.turn.settleFirst(page, checkout.amount)
      // What he pays again is what he has asked about, whatever the field says by now.
      if (end ? end.kind !== 'unknown' : this.isFilledIn) this.keepAmount(checkout.amount)
      if (end) return end
    }
    return (await askAboutEqual(this.amount.peek(), page.askForAnother)) ?? this.payNow(page)
  }

  private async payNow({ wait, payAtGateway }: PayingPage): Promise<AttemptEnd> {
    const amount = this.amount.peek()
    // What he has typed may be more than is due: the field says so.
    if (this.limits.value.peek()?.allows(amount) === false) return stillUnknown
    this.keepAmount(amount)
    const opened = await wait(
      initiatePayback({
        bank_account_id: null,
        amount_paise: String(amount * 100),
        la_id: null,
        order_id: null,
        source: 'payback_credit',
      }),
    )
    if (opened.status === 'ended') return stillUnknown
    if (opened.status !== 'done')
      return { kind: 'unknown', message: (opened.status === 'refused' && opened.message) || getString('paymentFail') }
    const checkout = await payAtGateway(readGatewayPayment(opened.value), { amount }, wait)
    return checkout ? wait(this.turn.settle(checkout)) : stillUnknown
  }
}

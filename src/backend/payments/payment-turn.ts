import { computed, signal } from '@preact/signals'
import { cancelReason } from '../../platform/payment-gateway'
import { type AttemptEnd, paidEarlier, stillUnknown } from './attempt-end'
import { type CheckoutStanding, settleCheckout } from './checkout-settlement'
import type { AskForAnother } from './equal-checkout'
import type { GatewayPayment } from './live-payment'
import { type OpenedCheckout, openedCheckouts } from './opened-checkouts'
import { getCheckoutDoubt } from './payment-news'

/** What an attempt to pay needs of the page on which it is made. */
export interface PayingPage {
  /** Shows that something is under way. */
  wait: <Result>(work: Promise<Result>) => Promise<Result>
  askForAnother: AskForAnother
  payAtGateway: (
    payment: GatewayPayment,
    what: Pick<OpenedCheckout, 'orderId' | 'amount' | 'alikeBefore'>,
    wait: PayingPage['wait'],
  ) => Promise<OpenedCheckout | undefined>
}

/** For one order, or without one for used credit, one payment is made at a time, and each end is told once. */
export class PaymentTurn {
  private readonly isPaying = signal(false)
  private checkoutWhenTapped: OpenedCheckout | undefined
  private isSettling = false

  constructor(private readonly orderId?: string) {}

  /** A checkout that may have cost him money. Until that is known, he can't open another. */
  readonly checkoutInDoubt = computed(() => openedCheckouts.inDoubt(this.orderId)[0])

  /** The same for his eyes: the checkout that he has opened with his own tap is no news while he is at it. */
  readonly checkoutInSight = computed(() => {
    const checkout = this.checkoutInDoubt.value
    const isOwn = this.isPaying.value && checkout?.paymentId !== this.checkoutWhenTapped?.paymentId
    return isOwn ? undefined : checkout
  })

  readonly take = async (pay: () => Promise<AttemptEnd>): Promise<AttemptEnd> => {
    if (this.isPaying.peek()) return stillUnknown
    this.checkoutWhenTapped = this.checkoutInDoubt.peek()
    this.isPaying.value = true
    try {
      return await pay()
    } finally {
      this.isPaying.value = false
    }
  }

  /** Asks how a checkout stands that he has just left, and tells the back end how it has ended. */
  readonly settle = async (checkout: OpenedCheckout) => this.answer(checkout, await settleCheckout(checkout))

  /**
   * He taps while it isn't known what has become of a checkout. Returns how the attempt ends; nothing when he is to pay
   * `amount` now.
   */
  readonly settleFirst = async (
    { wait, askForAnother }: Pick<PayingPage, 'wait' | 'askForAnother'>,
    amount: number,
  ): Promise<AttemptEnd | undefined> => {
    const checkout = this.checkoutInDoubt.peek()
    if (!checkout) return undefined
    const standing = await wait(settleCheckout(checkout))
    if (standing !== 'unclear') return this.withDoubt(this.answer(checkout, standing))
    // Only he can find out whether this was paid. Whatever he says, it keeps him from no further payment.
    const isAnother = await askForAnother(checkout.amount, 'paymentUnclear')
    if (isAnother === undefined) return stillUnknown
    openedCheckouts.drop(checkout)
    return isAnother || amount !== checkout.amount ? undefined : stillUnknown
  }

  /** Finds out unasked how an earlier checkout has ended. If he pays or asks meanwhile, he is told by that. */
  readonly settleEarlier = async (): Promise<AttemptEnd> => {
    const checkout = this.checkoutInDoubt.peek()
    if (!checkout || this.isPaying.peek() || this.isSettling) return stillUnknown
    this.isSettling = true
    try {
      const end = getEnd(checkout, await settleCheckout(checkout))
      return this.isPaying.peek() ? stillUnknown : end
    } finally {
      this.isSettling = false
    }
  }

  /** Where nobody knows more than before, he is told that. */
  private withDoubt(end: AttemptEnd): AttemptEnd {
    const checkout = end.kind === 'unknown' && this.checkoutInDoubt.peek()
    return checkout ? { kind: 'unknown', message: getCheckoutDoubt(checkout) } : end
  }

  /** He has tapped for it, and reads it here. A failure that the gateway hasn't told him stands at the page's head. */
  private answer(checkout: OpenedCheckout, standing: CheckoutStanding | undefined) {
    const isTold = standing === 'paid' || (standing === 'failed' && checkout.end?.kind === 'failed')
    if (isTold) openedCheckouts.forget(checkout)
    return getEnd(checkout, standing)
  }
}

function getEnd({ amount, end }: OpenedCheckout, standing: CheckoutStanding | undefined): AttemptEnd {
  if (standing === 'paid') return paidEarlier(amount)
  if (standing !== 'failed') return stillUnknown
  return { kind: end?.kind === 'failed' && end.reason === cancelReason ? 'cancelled' : 'failed', message: '' }
}

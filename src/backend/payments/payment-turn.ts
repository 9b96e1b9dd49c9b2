import { computed } from '@preact/signals'
import { type AttemptEnd, stillOpen } from './attempt-end'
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
    what: Pick<OpenedCheckout, 'orderId' | 'amount'>,
  ) => Promise<OpenedCheckout | undefined>
}

interface Options {
  /** Nothing where credit is paid back. */
  orderId?: string
  /** Asks how a checkout stands, and tells the back end how it has ended. */
  settle: (checkout: OpenedCheckout) => Promise<AttemptEnd>
}

/** For one order, or for used credit, one payment is made at a time, and each end is told once. */
export class PaymentTurn {
  private isPaying = false
  private isSettling = false

  constructor(private readonly options: Options) {}

  /** A checkout that may have cost him money. Until that is known, he can't open another. */
  readonly openCheckout = computed(() => openedCheckouts.inDoubt(this.options.orderId)[0])

  /** He has tapped to learn how a checkout stands: where nobody knows more than before, he is told that. */
  readonly withDoubt = (end: AttemptEnd): AttemptEnd => {
    const checkout = end.kind === 'open' && this.openCheckout.peek()
    return checkout ? { kind: 'open', message: getCheckoutDoubt(checkout) } : end
  }

  readonly take = async (pay: () => Promise<AttemptEnd>): Promise<AttemptEnd> => {
    if (this.isPaying) return stillOpen
    this.isPaying = true
    try {
      return await pay()
    } finally {
      this.isPaying = false
    }
  }

  /** Finds out unasked how an earlier checkout has ended. If he pays or asks meanwhile, he is told by that. */
  readonly settleEarlier = async (): Promise<AttemptEnd> => {
    const checkout = this.openCheckout.peek()
    if (!checkout || this.isPaying || this.isSettling) return stillOpen
    this.isSettling = true
    try {
      const end = await this.options.settle(checkout)
      return this.isPaying ? stillOpen : end
    } finally {
      this.isSettling = false
    }
  }
}

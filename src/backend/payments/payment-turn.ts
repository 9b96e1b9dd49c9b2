import { computed } from '@preact/signals'
import { type OpenedCheckout, openedCheckouts } from './opened-checkouts'

interface Options<End> {
  /** Nothing where credit is paid back. */
  orderId?: string
  /** What an attempt comes to that was none. */
  nothing: End
  /** Asks how a checkout stands, and tells the back end how it has ended. */
  settle: (checkout: OpenedCheckout) => Promise<End>
}

/** For one order, or for used credit, one payment is made at a time, and each end is told once. */
export class PaymentTurn<End> {
  private isPaying = false
  private isSettling = false

  constructor(private readonly options: Options<End>) {}

  /** A checkout that may have cost him money. Until that is known, there is no other. */
  readonly openCheckout = computed(() => openedCheckouts.inDoubt(this.options.orderId)[0])

  readonly take = async (pay: () => Promise<End>): Promise<End> => {
    if (this.isPaying) return this.options.nothing
    this.isPaying = true
    try {
      return await pay()
    } finally {
      this.isPaying = false
    }
  }

  /** Finds out in passing what an earlier checkout has done. Who pays meanwhile, or taps to ask, is told by that. */
  readonly settleEarlier = async (): Promise<End> => {
    const checkout = this.openCheckout.peek()
    const { nothing, settle } = this.options
    if (!checkout || this.isPaying || this.isSettling) return nothing
    this.isSettling = true
    try {
      const end = await settle(checkout)
      return this.isPaying ? nothing : end
    } finally {
      this.isSettling = false
    }
  }
}

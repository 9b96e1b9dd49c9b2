import { computed, signal } from '@preact/signals'
import { type CheckoutStanding, settleCheckout } from '../../backend/payments/checkout-settlement'
import { type CreditCheck, checkCredit, openOnlinePayment } from '../../backend/payments/live-payment'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { type CreditWish, createCreditCreation, getCreditInDoubt } from '../../backend/payments/payment-creation'
import type { BankDetails } from '../../backend/records/bank-details'
import { Loadable } from '../../core/loading'
import { Submit } from '../../core/submit'
import { getString } from '../../texts/localization'
import type { NewPayment } from './new-payment'

export type WayToPay = 'online' | 'credit'

/** How an earlier attempt has ended, or that it hasn't. */
export interface Settlement {
  /** Nothing when the session is over. */
  standing: CheckoutStanding | undefined
  /** Whole rupees. */
  amount: number
}

/** A payment that is made in the app: through the gateway, or from the trader's credit line. */
export class LiveController {
  readonly account = signal<BankDetails | undefined>(undefined)
  readonly way = signal<WayToPay | undefined>(undefined)
  /** Each amount has a question of its own: no answer allows another amount. */
  readonly creditCheck = signal<Loadable<CreditCheck> | undefined>(undefined)
  /** Why the last attempt has failed, until the next one. */
  readonly failure = signal('')
  readonly credit = computed(() => this.creditCheck.value?.value.value)
  private readonly creditCreation

  constructor(readonly payment: NewPayment) {
    this.creditCreation = createCreditCreation(payment.opener.source)
  }

  private get orderId() {
    return this.payment.order.orderId
  }

  /** A checkout for this order that may have cost him money. Until that is known, there is no other. */
  readonly openCheckout = computed(() => openedCheckouts.inDoubt(this.orderId)[0])

  /** Nothing is on its way: the payment can still be changed. */
  readonly isOpen = computed(() => !this.openCheckout.value && this.creditCreation.state.value === 'new')

  readonly canPay = computed(
    () =>
      this.payment.isAmountAllowed.value &&
      (this.way.value === 'online' || (this.way.value === 'credit' && this.credit.value?.isAllowed === true)),
  )

  private readonly creditWish = computed(
    (): CreditWish => ({
      orderId: this.orderId,
      partyId: this.payment.party?.userId ?? '',
      amount: this.payment.amount.value,
      bankAccountId: this.account.value?.id ?? '',
    }),
  )

  readonly isCreditInDoubt = computed(() => this.creditCreation.getNotice(this.creditWish.value) === 'unsure')

  /** Asks whether the amount that he reads may be paid by credit. */
  readonly checkCredit = async () => {
    const check = new Loadable(() => checkCredit(this.orderId, this.payment.amount.peek()))
    this.creditCheck.value = check
    await check.reload()
    if (check !== this.creditCheck.peek()) return
    const credit = check.value.peek()
    if (credit) this.way.value ??= 'online'
    if (!credit?.isAllowed && this.way.peek() === 'credit') this.way.value = 'online'
    else if (credit?.isAllowed) await this.creditCreation.prepare(this.creditWish.peek())
  }

  private getEarlierCredit() {
    const present = JSON.stringify(this.creditWish.peek())
    const isPresent = (wish: CreditWish) => this.way.peek() === 'credit' && JSON.stringify(wish) === present
    return getCreditInDoubt(this.orderId).filter((wish) => !isPresent(wish))
  }

  /** Of an earlier attempt nobody could say so far whether it has brought money. */
  readonly hasOpenEnd = () => this.openCheckout.peek() !== undefined || this.getEarlierCredit().length > 0

  /** Whatever may have been paid for this order is known before anything else is paid. */
  readonly settleEarlier = new Submit(async (): Promise<Settlement | undefined> => {
    this.failure.value = ''
    const checkout = this.openCheckout.peek()
    return checkout ? this.settle(checkout) : this.traceCredit()
  })

  /** Reports how a checkout has ended, or asks how it did. */
  readonly settle = async (checkout: OpenedCheckout): Promise<Settlement> => {
    const standing = await settleCheckout(checkout)
    if (standing === 'failed' && checkout.end?.kind !== 'failed')
      this.failure.value = getString('paymentCreditFailedDes')
    return { standing, amount: checkout.amount }
  }

  /** What he pays now is sent again under its own key; anything else that he has sent is only looked for. */
  private async traceCredit(): Promise<Settlement | undefined> {
    for (const wish of this.getEarlierCredit()) {
      const { amount } = wish
      const found = await this.creditCreation.trace(wish)
      if (found.status === 'ended') return { standing: undefined, amount }
      if (found.status !== 'done') return { standing: 'untold', amount }
      if (found.value) return { standing: 'paid', amount }
    }
    return undefined
  }

  /** Opens the payment at the gateway. Nobody has paid anything by that. */
  readonly openPayment = new Submit(async () => {
    const { payment, orderId } = this
    const opened = await openOnlinePayment({
      orderId,
      partyId: payment.party?.userId ?? '',
      amount: payment.amount.peek(),
      account: this.account.peek()!,
      source: payment.opener.source,
    })
    if (opened.status !== 'done') this.failure.value = getString('paymentFail')
    return opened
  })

  readonly conclude = new Submit(this.settle)

  readonly payByCredit = new Submit(async () => {
    const outcome = await this.creditCreation.run(this.creditWish.peek())
    const isKnown = this.creditCreation.state.peek() === 'new'
    if (outcome.status !== 'done' && outcome.status !== 'ended' && isKnown)
      this.failure.value = getString('paymentFail')
    return outcome
  })

  readonly leave = () => this.creditCreation.leave()
}

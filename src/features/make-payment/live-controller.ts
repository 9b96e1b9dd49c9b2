import { computed, signal } from '@preact/signals'
import { lookUpOrder } from '../../backend/orders/order-news'
import { type AttemptEnd, paidEarlier, stillUnknown } from '../../backend/payments/attempt-end'
import { countAlike } from '../../backend/payments/checkout-settlement'
import { askAboutEarlier } from '../../backend/payments/earlier-payment'
import { askAboutEqual } from '../../backend/payments/equal-checkout'
import { type CreditCheck, checkCredit, openOnlinePayment } from '../../backend/payments/live-payment'
import type { OpenedCheckout } from '../../backend/payments/opened-checkouts'
import { type CreditWish, createCreditCreation, getCreditInDoubt } from '../../backend/payments/payment-creation'
import { getPaymentNews } from '../../backend/payments/payment-news'
import { type PayingPage, PaymentTurn } from '../../backend/payments/payment-turn'
import type { BankDetails } from '../../backend/records/bank-details'
import { isOnline } from '../../core/connection'
import { Loadable } from '../../core/loading/loadable'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { getCheckoutFailure } from './checkout-failure'
import type { NewPayment } from './new-payment'

export type WayToPay = 'online' | 'credit'

export interface PaymentPage extends PayingPage {
  /** Only the owner of the phone may use the credit line. */
  unlock: () => Promise<boolean>
}

/** A payment that is made in the app: through the gateway, or from the trader's credit line. */
export class LiveController {
  readonly account = signal<BankDetails | undefined>(undefined)
  readonly way = signal<WayToPay | undefined>(undefined)
  /** Each amount has a question of its own: no answer allows another amount. */
  readonly creditCheck = signal<Loadable<CreditCheck> | undefined>(undefined)
  readonly credit = computed(() => this.creditCheck.value?.value.value)
  /** Why the last attempt has failed, until the next one. */
  readonly failure = signal('')
  private readonly creditCreation
  private readonly turn

  constructor(readonly payment: NewPayment) {
    this.creditCreation = createCreditCreation(payment.opener.source, payment.order)
    this.turn = new PaymentTurn(this.orderId)
  }

  private get orderId() {
    return this.payment.order.orderId
  }

  private readonly creditWish = computed(
    (): CreditWish => ({
      orderId: this.orderId,
      partyId: this.payment.party?.userId ?? '',
      amount: this.payment.amount.value,
      bankAccountId: this.account.value?.id ?? '',
    }),
  )

  get checkoutInDoubt() {
    return this.turn.checkoutInDoubt
  }

  get checkoutInSight() {
    return this.turn.checkoutInSight
  }

  get settleEarlier() {
    return this.turn.settleEarlier
  }

  readonly isCreditInDoubt = computed(() => this.creditCreation.getNotice(this.creditWish.value) === 'unsure')

  /** Nothing is on its way: the payment can still be changed. */
  readonly canChange = computed(() => !this.checkoutInDoubt.value && this.creditCreation.state.value === 'new')

  /** The same for his eyes: while his own tap is at work, the page stands as it did when he tapped. */
  readonly offersChange = computed(() => !this.checkoutInSight.value && this.creditCreation.state.value === 'new')

  readonly canPay = computed(
    () =>
      (this.payment.isSent.value || this.payment.isAmountAllowed.value) &&
      (this.way.value === 'online' || (this.way.value === 'credit' && this.credit.value?.isAllowed === true)),
  )

  /** Asks whether the amount that he reads may be paid by credit. */
  readonly checkCredit = async () => {
    const check = new Loadable(() => checkCredit(this.orderId, this.payment.amount.peek()))
    this.creditCheck.value = check
    await check.reload()
    if (check !== this.creditCheck.peek()) return
    const credit = check.value.peek()
    if (!credit) return
    this.way.value ??= 'online'
    if (credit.isAllowed) await this.creditCreation.prepare(this.creditWish.peek())
    else if (this.way.peek() === 'credit') this.way.value = 'online'
  }

  /** What he has tapped is chosen, also where it isn't known yet whether he may pay by it. */
  readonly chooseCredit = () => {
    this.way.value = 'credit'
    if (this.creditCheck.peek()?.failure.peek()) void this.checkCredit()
  }

  /** One tap, one payment at most. What an earlier attempt may have paid is settled first, and nothing else then. */
  readonly pay = (page: PaymentPage) =>
    this.turn.take(async () => {
      if (!isOnline.peek()) return { kind: 'unknown', message: getString('checkAndTryInternetConnectivity') }
      this.failure.value = ''
      const isInDoubt = this.checkoutInDoubt.peek() !== undefined
      const earlier = (await this.turn.settleFirst(page, this.payment.amount.peek())) ?? (await this.settleCredit(page))
      if (earlier) return earlier
      // He could ask about that one whatever is due by now.
      if (isInDoubt && !this.payment.allows(this.payment.amount.peek())) return stillUnknown
      const equal = await askAboutEqual(this.payment.amount.peek(), page.askForAnother, this.orderId)
      if (equal) return equal
      return this.way.peek() === 'credit' ? this.payByCredit(page) : this.payOnline(page)
    })

  private sendSubmitEvent(mode: WayToPay) {
    const amount = String(this.payment.amount.peek())
    sendGlobalEvent('app_payments_bank_details_confirm_submit', 'CLICK', { mode, amount })
  }

  private fail(reason: string): AttemptEnd {
    this.failure.value = reason
    return { kind: 'failed', message: '' }
  }

  /** Mostly the order stands differently by now: whoever shows it learns how. */
  private tellRefusal(outcome: Outcome<unknown>): AttemptEnd {
    const reason = outcome.status === 'refused' && outcome.message
    if (outcome.status === 'refused') void lookUpOrder(this.orderId)
    return this.fail(getString('paymentFail') + (reason ? `: ${reason}` : ''))
  }

  private async payOnline({ wait, payAtGateway }: PaymentPage): Promise<AttemptEnd> {
    const { payment, orderId } = this
    const amount = payment.amount.peek()
    this.sendSubmitEvent('online')
    const opened = await wait(this.openPayment.run(amount))
    if (!opened || opened.status === 'ended') return stillUnknown
    if (opened.status !== 'done') return this.tellRefusal(opened)
    const alikeBefore = countAlike(payment.order, amount)
    const checkout = await payAtGateway(opened.value, { orderId, amount, alikeBefore }, wait)
    // The page of the checkout was closed from outside, as when the trader is signed out.
    if (!checkout) return stillUnknown
    const end = (await wait(this.conclude.run(checkout))) ?? stillUnknown
    if (end.kind === 'paid') return { kind: 'paid', message: getString('paymentSuccess') }
    if (end.kind === 'unknown' || checkout.end?.kind !== 'failed') return end
    const reason = getCheckoutFailure(checkout.end.reason)
    // What he has cancelled himself needs no reminder.
    return reason === getString('paymentCancelled') ? { kind: 'cancelled', message: reason } : this.fail(reason)
  }

  /** Nobody has paid anything by that. */
  private readonly openPayment = new Submit((amount: number) => {
    const { payment, orderId } = this
    const [partyId, account] = [payment.party?.userId ?? '', this.account.peek()!]
    return openOnlinePayment({ orderId, partyId, amount, account, source: payment.opener.source })
  })

  private readonly conclude = new Submit((checkout: OpenedCheckout) => this.turn.settle(checkout))

  private async payByCredit(page: PaymentPage): Promise<AttemptEnd> {
    const { wait, unlock } = page
    const wish = this.creditWish.peek()
    const isNew = await askAboutEarlier(this.creditCreation, wish, page)
    if (isNew === false) {
      await wait(this.creditCreation.run(wish))
      return paidEarlier(wish.amount)
    }
    if (!isNew || !(await unlock())) return stillUnknown
    if (!isOnline.peek()) return { kind: 'unknown', message: getString('toast_info_unavailable_connect') }
    this.sendSubmitEvent('credit')
    const outcome = await wait(this.useCredit.run())
    if (!outcome || outcome.status === 'ended') return stillUnknown
    if (outcome.status === 'done') return { kind: 'paid', message: getString('paymentSuccess') }
    if (this.creditCreation.state.peek() !== 'new') return stillUnknown
    return this.tellRefusal(outcome)
  }

  /** An equal payment of last week must not be taken for this one, should its answer be lost. */
  private readonly useCredit = new Submit(async () => {
    const wish = this.creditWish.peek()
    const prepared = await this.creditCreation.prepare(wish)
    const isKnown = prepared.status === 'done' || this.payment.order.namesPayments
    return isKnown && prepared.status !== 'ended' ? this.creditCreation.run(wish) : prepared
  })

  /** What he pays now is sent again under its own key. */
  private getEarlierCredit() {
    const present = this.way.peek() === 'credit' ? this.creditWish.peek() : undefined
    return getCreditInDoubt(present).filter(({ orderId }) => orderId === this.orderId)
  }

  /** How this attempt ends where an earlier one may have paid by credit; nothing when he is to pay now. */
  private async settleCredit({ wait, askForAnother }: PaymentPage): Promise<AttemptEnd | undefined> {
    for (const credit of this.getEarlierCredit()) {
      const earlier = await wait(this.creditCreation.settle([credit]))
      if (!earlier) continue
      const { amount } = earlier.wish
      if (earlier.outcome.status === 'ended') return stillUnknown
      if (earlier.outcome.status !== 'done')
        return { kind: 'unknown', message: getPaymentNews(amount, 'paymentBeingChecked') }
      if (amount !== this.payment.amount.peek()) {
        earlier.tell()
        // Less is due by now: he reads that before he pays what he has in mind.
        void lookUpOrder(this.orderId)
        return { kind: 'unknown', message: getPaymentNews(amount, 'paymentSuccess') }
      }
      // News of an equal amount would read as if this payment had been made.
      const isAnother = await askForAnother(amount)
      if (isAnother === undefined) return stillUnknown
      earlier.tell()
      if (!isAnother) return paidEarlier(amount)
    }
    return undefined
  }

  readonly leave = () => this.creditCreation.leave()
}

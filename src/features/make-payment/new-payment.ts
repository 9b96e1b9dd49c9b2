import { computed, effect, signal } from '@preact/signals'
import { lookUpParty } from '../../backend/counterparties/party-news'
import { isBalanceUnknown, mergeOrders, type Order } from '../../backend/orders/order'
import { lookUpOrder, orderNews } from '../../backend/orders/order-news'
import { getCounterPartyUser } from '../../backend/orders/order-sides'
import { PaymentLimits } from '../../backend/payments/payment-limits'
import type { PayingPage } from '../../backend/payments/payment-turn'
import { additions, now } from '../../core/loading/changes'
import { Loadable } from '../../core/loading/loadable'
import { showToast } from '../../core/messages'
import { getFormattedAmount, getToldAmount, toAmount, toTypedAmount, toWholeRupees } from '../../core/money'
import type { MakePaymentProps } from '../../navigation/payment-intents'
import { getString } from '../../texts/localization'

/** An order that he has just read: it is asked for again once that is old. */
class ReadOrder extends Loadable<Order> {
  protected override shownSince = now()

  constructor(order: Order) {
    super(() => lookUpOrder(order.orderId))
    this.value.value = order
    this.hasAnswer.value = true
  }

  /** The other side may write down a payment at any time. */
  readonly renewAfterAMinute = () => {
    if (!this.isBeingReplaced && Date.now() - this.shownSince.time > 60_000) void this.renew?.()
  }
}

/** How much a trader pays for which order, whichever way he does it. */
export class NewPayment extends PaymentLimits {
  /** As it stood when he began. */
  readonly order
  readonly party
  /** Show what is paid and due with it: the other side may record a payment while he still fills in his. */
  readonly latestOrder
  /** From his tap until it is certain that nothing has come of it: what has gone out stays as it is. */
  readonly isSent = signal(false)
  private readonly latestAnswer
  /** As the field shows it. */
  readonly amountText = signal('')
  readonly amount = computed(() => toWholeRupees(toTypedAmount(this.amountText.value)))
  readonly isAmountAllowed = computed(() => this.allows(this.amount.value))

  constructor(readonly opener: MakePaymentProps) {
    const { order, amountToPay, kept } = opener
    super(toWholeRupees(order.balanceAmount))
    this.order = order
    this.party = getCounterPartyUser(order)
    this.latestOrder = new ReadOrder(order)
    this.latestAnswer = signal(order)
    if (kept) this.latestOrder.expire()
    if (amountToPay === undefined) this.followDue()
    else this.amountText.value = this.write(toWholeRupees(amountToPay))
  }

  /** What the order costs, and what of that is paid; nothing where the back end doesn't name it. */
  get total() {
    const { totalAmount } = this.latestAnswer.value
    return toAmount(totalAmount) && toWholeRupees(totalAmount)
  }

  get paid() {
    const { total, toldDue } = this
    return total === undefined || toldDue === undefined ? undefined : Math.max(0, total - toldDue)
  }

  /** Nothing where somebody else has paid, and the order doesn't say what that leaves. */
  get toldDue() {
    return isBalanceUnknown(this.latestAnswer.value) ? undefined : this.due
  }

  /**
   * What is learned of the order while he pays for it. Once he has paid, the pages of the order and of the counterparty
   * to which he comes back know of it. Returns the way to stop.
   */
  readonly followNews = () => {
    const { order, party, opener } = this
    const stops = [
      orderNews.listen((news) => {
        if (news.order && news.orderId === order.orderId) this.learn(news.order)
      }),
      additions.listen(({ added, answers }) => {
        if (added !== 'payment') return
        answers.push(lookUpOrder(order.orderId))
        if (opener.source === 'my_agents' && party) answers.push(lookUpParty(party.userId))
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }

  /** Call it at his tap. False where he has to read first what is due by now; what has gone out is sent as it was. */
  readonly isAsRead = async (wait: PayingPage['wait']) => {
    if (this.isSent.peek()) return true
    this.latestOrder.renewAfterAMinute()
    const { due } = this
    const isAsRead = await this.latestOrder.isAsRead(wait, () => this.due)
    if (this.due !== due) showToast(`${getString('txt_amount_paid_till_now')}: ${getToldAmount(this.paid)}`)
    return isAsRead
  }

  /** What an answer doesn't name stays as it was. */
  private learn(answer: Order) {
    const order = mergeOrders(this.latestAnswer.peek(), answer)
    this.latestAnswer.value = order
    if (!isBalanceUnknown(order)) this.due = toWholeRupees(order.balanceAmount)
  }

  /** All that is due is filled in for him, until he has typed something else. */
  private followDue() {
    let filledIn = ''
    effect(() => {
      const all = this.write(this.maximum)
      if (this.isSent.value || this.amountText.peek() !== filledIn) return
      filledIn = all
      this.amountText.value = all
    })
  }

  private write(amount: number) {
    const preset = Math.min(amount, this.maximum)
    return preset > 0 ? getFormattedAmount(preset) : ''
  }
}

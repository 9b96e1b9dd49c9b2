import { computed, signal } from '@preact/signals'
import { getCounterPartyUser } from '../../backend/orders/order-sides'
import { PaymentLimits } from '../../backend/payments/payment-limits'
import { getFormattedAmount, toAmount, toTypedAmount, toWholeRupees } from '../../core/money'
import type { MakePaymentProps } from '../../navigation/payment-intents'

/** How much a trader pays for which order, whichever way he does it. */
export class NewPayment extends PaymentLimits {
  readonly order
  readonly party
  /** What the order costs, and what of that is paid; nothing where the back end doesn't name it. */
  readonly total
  readonly paid
  /** As the field shows it. */
  readonly amountText
  readonly amount
  readonly isAmountAllowed

  constructor(readonly opener: MakePaymentProps) {
    const { order, amountToPay } = opener
    super(toWholeRupees(order.balanceAmount))
    this.order = order
    this.party = getCounterPartyUser(order)
    this.total = toAmount(order.totalAmount) && toWholeRupees(order.totalAmount)
    this.paid = this.total === undefined ? undefined : Math.max(0, this.total - this.due)
    const preset = Math.min(toWholeRupees(amountToPay ?? this.maximum), this.maximum)
    this.amountText = signal(preset > 0 ? getFormattedAmount(preset) : '')
    this.amount = computed(() => toWholeRupees(toTypedAmount(this.amountText.value)))
    this.isAmountAllowed = computed(() => this.allows(this.amount.value))
  }
}

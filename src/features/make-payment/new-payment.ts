import { computed, signal } from '@preact/signals'
import { getCounterPartyUser } from '../../backend/orders/order-sides'
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmount, toWholeRupees } from '../../core/money'
import type { MakePaymentProps } from '../../navigation/payment-intents'
import { addDigit } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { amountFormatter } from '../../ui/fields/text-formatters'

/** How much a trader pays for which order, whichever way he does it. All amounts are whole rupees. */
export class NewPayment {
  readonly order
  readonly party
  readonly total
  readonly unsettled
  readonly minimum = AppPreferences.minAmountAllowed || 1
  /** No single payment is larger, and nobody pays more than is due. */
  readonly maximum
  /** As the field shows it. */
  readonly amountText
  readonly amount
  readonly isAmountAllowed

  constructor(readonly opener: MakePaymentProps) {
    const { order, amountToPay } = opener
    this.order = order
    this.party = getCounterPartyUser(order)
    this.total = toWholeRupees(order.totalAmount)
    this.unsettled = toWholeRupees(order.balanceAmount)
    this.maximum = Math.min(AppPreferences.maxAmountAllowed || 10_000_000, this.unsettled)
    const preset = Math.min(toWholeRupees(amountToPay ?? this.maximum), this.maximum)
    this.amountText = signal(preset > 0 ? amountFormatter(String(preset)) : '')
    this.amount = computed(() => toWholeRupees(this.amountText.value))
    this.isAmountAllowed = computed(() => this.allows(this.amount.value))
  }

  readonly allows = (amount: number) => amount >= this.minimum && amount <= this.maximum

  /** What is still due after a payment. */
  readonly getPending = (amount: number) => Math.max(0, this.unsettled - amount)

  /** What is wrong with an amount; nothing when it will do. */
  readonly getMistake = (amount: number) => {
    if (this.allows(amount)) return undefined
    const isTooLarge = amount > this.maximum
    const text = getString(isTooLarge ? 'toast_max_order_amount' : 'toast_min_order_amount')
    return addDigit(text, getFormattedAmount(isTooLarge ? this.maximum : this.minimum))
  }
}

import { signal } from '@preact/signals'
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmount } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'

/** How much may be paid at once of what is due. All amounts are whole rupees. */
export class PaymentLimits {
  readonly minimum = AppPreferences.minAmountAllowed
  private readonly largest = AppPreferences.maxAmountAllowed
  private readonly latestDue

  constructor(due: number) {
    this.latestDue = signal(due)
  }

  get due() {
    return this.latestDue.value
  }

  /** It may have changed while he fills in the form. */
  set due(due) {
    this.latestDue.value = due
  }

  /** No single payment is larger, and nobody pays more than is due. */
  get maximum() {
    return Math.min(this.largest, this.due)
  }

  readonly allows = (amount: number) => amount >= this.minimum && amount <= this.maximum

  /** What is still due after a payment. */
  readonly getPending = (amount: number) => Math.max(0, this.due - amount)

  /** What is wrong with an amount; nothing when it will do. */
  readonly getMistake = (amount: number) => {
    if (this.allows(amount)) return undefined
    const isTooLarge = amount > this.maximum
    const text = getString(isTooLarge ? 'toast_max_order_amount' : 'toast_min_order_amount')
    return fill(text, getFormattedAmount(isTooLarge ? this.maximum : this.minimum))
  }
}

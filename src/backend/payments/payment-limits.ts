import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmount } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'

/** How much may be paid at once of what is due. All amounts are whole rupees. */
export class PaymentLimits {
  readonly minimum = AppPreferences.minAmountAllowed
  /** No single payment is larger, and nobody pays more than is due. */
  readonly maximum

  constructor(readonly due: number) {
    this.maximum = Math.min(AppPreferences.maxAmountAllowed, due)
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

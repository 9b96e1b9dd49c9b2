import { Happening } from '../../core/happening'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString } from '../../texts/localization'

/** A payment was made or recorded: what is due, the credit line and the home screen look different now. */
export const paymentMade = new Happening()

/** The amount tells him which payment it was: by now he may have typed another. */
export const getPaidText = (amount: number) =>
  `${getFormattedAmountWithRupeeSymbol(amount)}: ${getString('paymentSuccess')}`

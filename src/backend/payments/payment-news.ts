import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import type { OpenedCheckout } from './opened-checkouts'

/** Texts about a payment. The amount tells him which one is meant: by now he may have typed another. */
export const getPaymentNews = (amount: number, ...texts: TextKey[]) =>
  `${getFormattedAmountWithRupeeSymbol(amount)}: ${texts.map((key) => getString(key)).join(' ')}`

/** What he is told of a checkout that may have cost money, while nobody knows how it ended. */
export const getCheckoutDoubt = ({ amount, end }: OpenedCheckout) =>
  getPaymentNews(amount, end?.kind === 'paid' ? 'paymentBeingConfirmed' : 'paymentBeingChecked')

/** What he is told of a checkout. One that has failed may still have cost money: the text says that it comes back. */
export const standingTexts = {
  paid: ['paymentSuccess'],
  failed: ['paymentCreditFailed', 'paymentCreditFailedDes'],
  taken: ['paymentBeingConfirmed'],
} as const

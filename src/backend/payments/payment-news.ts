import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import type { OpenedCheckout } from './opened-checkouts'

/** Texts about a payment. The amount tells him which one is meant: by now he may have typed another. */
export const getPaymentNews = (amount: number, ...texts: TextKey[]) =>
  `${getFormattedAmountWithRupeeSymbol(amount)}: ${texts.map((key) => getString(key)).join(' ')}`

/** What is being found out of a checkout that may have cost money. */
export const getCheckoutDoubt = ({ amount, end }: OpenedCheckout) =>
  getPaymentNews(amount, end?.kind === 'paid' ? 'paymentBeingConfirmed' : 'paymentBeingChecked')

/** How a checkout stands, as he is told. Of one that has failed nobody has found the money that it may have taken. */
export const standingTexts = {
  paid: ['paymentSuccess'],
  failed: ['paymentCreditFailed', 'paymentCreditFailedDes'],
  taken: ['paymentBeingConfirmed'],
} as const

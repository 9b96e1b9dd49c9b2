import { getPaymentNews } from './payment-news'

/**
 * How an attempt to pay has ended; `unknown`: nothing has come of it so far, or nobody knows. The page itself says at
 * its head what is in doubt, and why a payment has failed.
 */
export interface AttemptEnd {
  kind: 'paid' | 'failed' | 'cancelled' | 'unknown'
  /** What he is told in a passing message, "" for none. */
  message: string
}

export const stillUnknown: AttemptEnd = { kind: 'unknown', message: '' }

/** What he wanted has been paid before this attempt. */
export const paidEarlier = (amount: number): AttemptEnd => ({
  kind: 'paid',
  message: getPaymentNews(amount, 'paymentSuccess'),
})

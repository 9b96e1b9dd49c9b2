import { getPaymentNews } from './payment-news'

/** How an attempt to pay has ended. What isn't over, and why something has failed, stands at the head of the page. */
export interface AttemptEnd {
  kind: 'paid' | 'failed' | 'cancelled' | 'open'
  /** What he is told in passing. */
  message: string
}

export const stillOpen: AttemptEnd = { kind: 'open', message: '' }

/** What he wanted has been paid before this attempt. */
export const paidEarlier = (amount: number): AttemptEnd => ({
  kind: 'paid',
  message: getPaymentNews(amount, 'paymentSuccess'),
})

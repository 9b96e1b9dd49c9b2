import { type AskForAnother, findEqual } from '../../backend/payments/equal-checkout'
import { getPaymentNews } from '../../backend/payments/payment-news'
import type { NewPayment } from './new-payment'

/** How an attempt has ended. What isn't over, and why something has failed, stands at the head of the page meanwhile. */
export interface AttemptEnd {
  kind: 'paid' | 'failed' | 'open'
  /** What he is told in passing. */
  message: string
}

export const open: AttemptEnd = { kind: 'open', message: '' }

/** What he wanted has been paid before this attempt. */
export const paidEarlier = (amount: number): AttemptEnd => ({
  kind: 'paid',
  message: getPaymentNews(amount, 'paymentSuccess'),
})

/** He may have paid as much already, without knowing it: how the attempt ends then. */
export async function findEarlierEnd(
  { order, amount }: NewPayment,
  askForAnother: AskForAnother,
): Promise<AttemptEnd | undefined> {
  const found = await findEqual(amount.peek(), askForAnother, order.orderId)
  return found === 'paid' ? paidEarlier(amount.peek()) : found && open
}

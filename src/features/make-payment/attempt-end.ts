import { openedCheckouts } from '../../backend/payments/opened-checkouts'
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

/** Whether he means another payment of the same amount; nothing when he hasn't said. */
export type AskForAnother = (amount: number) => Promise<boolean | undefined>

/** Before he pays as much as he has just paid without knowing it: how the attempt ends, unless he means another payment. */
export async function findEqual(
  { order, amount }: NewPayment,
  askForAnother: AskForAnother,
): Promise<AttemptEnd | undefined> {
  for (const checkout of openedCheckouts.unread(order.orderId)) {
    // What has failed stands above until he tries again.
    if (checkout.lastWord === 'failed') openedCheckouts.forget(checkout)
    if (checkout.lastWord === 'failed' || checkout.amount !== amount.peek()) continue
    const isAnother = await askForAnother(checkout.amount)
    if (isAnother === undefined) return open
    openedCheckouts.forget(checkout)
    if (!isAnother) return paidEarlier(checkout.amount)
  }
  return undefined
}

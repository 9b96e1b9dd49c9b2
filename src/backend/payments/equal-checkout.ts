import { openedCheckouts } from './opened-checkouts'

/** Whether he means another payment of the same amount; nothing when he hasn't said. */
export type AskForAnother = (amount: number) => Promise<boolean | undefined>

/**
 * Before he pays as much as he has just paid without knowing it, for one order or to pay credit back: `paid` when that
 * is what he wanted, `open` when he hasn't said, and nothing when he is to pay.
 */
export async function findEqual(
  amount: number,
  askForAnother: AskForAnother,
  orderId?: string,
): Promise<'paid' | 'open' | undefined> {
  for (const checkout of openedCheckouts.unread(orderId)) {
    // What has failed stands above until he tries again.
    if (checkout.lastWord === 'failed') openedCheckouts.forget(checkout)
    if (checkout.lastWord === 'failed' || checkout.amount !== amount) continue
    const isAnother = await askForAnother(amount)
    if (isAnother === undefined) return 'open'
    openedCheckouts.forget(checkout)
    if (!isAnother) return 'paid'
  }
  return undefined
}

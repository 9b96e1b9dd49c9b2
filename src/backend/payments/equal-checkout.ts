import type { TextKey } from '../../texts/localization'
import { type AttemptEnd, paidEarlier, stillUnknown } from './attempt-end'
import { openedCheckouts } from './opened-checkouts'

/**
 * Whether he means another payment of the same amount; nothing when he hasn't said. `news` tells him of the earlier one:
 * unless it says otherwise, that was made.
 */
export type AskForAnother = (amount: number, news?: TextKey) => Promise<boolean | undefined>

/**
 * Asks him whether he means another payment, where he has paid as much already without knowing it: for one order, or to
 * pay credit back. Returns how the attempt ends; nothing when he is to pay.
 */
export async function askAboutEqual(
  amount: number,
  askForAnother: AskForAnother,
  orderId?: string,
): Promise<AttemptEnd | undefined> {
  for (const checkout of openedCheckouts.unread(orderId)) {
    // The page says at its head what has failed, until he tries again.
    if (checkout.lastWord === 'failed') openedCheckouts.forget(checkout)
    if (checkout.lastWord === 'failed' || checkout.amount !== amount) continue
    const isAnother = await askForAnother(amount)
    if (isAnother === undefined) return stillUnknown
    openedCheckouts.forget(checkout)
    if (!isAnother) return paidEarlier(amount)
  }
  return undefined
}

import type { Creation } from '../../core/once/creation'
import type { PayingPage } from './payment-turn'

/**
 * An earlier form may have made the same payment already. The trader may know that from his list of payments, which
 * doesn't say for which order each was: so he is asked whether he wants another one. True when the payment is to be sent,
 * false when he means the earlier one, nothing when he hasn't said or his session has ended: then nothing may go out.
 */
export async function askAboutEarlier<Wish extends { amount: number }>(
  creation: Pick<Creation<Wish, never>, 'findEarlier'>,
  wish: Wish,
  { wait, askForAnother }: Pick<PayingPage, 'wait' | 'askForAnother'>,
): Promise<boolean | undefined> {
  const look = creation.findEarlier(wish)
  const found = look && (await wait(look))
  if (found?.status === 'ended') return undefined
  const takeAnswer = found?.status === 'done' && found.value
  if (!takeAnswer) return true
  const wantsAnother = await askForAnother(wish.amount)
  if (wantsAnother !== undefined) takeAnswer(wantsAnother)
  return wantsAnother
}

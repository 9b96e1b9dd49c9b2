import { isOnline } from '../core/connection'
import { showToast } from '../core/messages'
import { getFailureReason } from '../texts/failure-reason'
import { openScreen } from './open-screen'

/** Where the trader switches the lock before his money on or off. Going back from there leads to his profile. */
export const securityCheckIntent = () =>
  void openScreen(
    () => import('../features/app-lock/security-check-screen').then(({ SecurityCheckScreen }) => SecurityCheckScreen),
    {},
  )

/**
 * Asks before something that only the owner of the phone may see or do. True when the trader may go on: he is the
 * owner, doesn't want the lock, or his phone has none. Otherwise he has been told why not.
 */
export async function unlockIntent(): Promise<boolean> {
  try {
    const { unlock } = await import('../features/app-lock/unlock')
    return await unlock()
  } catch {
    showToast(getFailureReason({ status: isOnline.peek() ? 'failed' : 'offline' }))
    return false
  }
}

import { tellPlainFailure } from '../texts/failure-reason'
import { openScreen } from './open-screen'

/** Where the trader switches the lock before his money on or off. Going back from there leads to his profile. */
export const securityCheckIntent = () =>
  void openScreen(
    () => import('../features/app-lock/security-check-screen').then(({ SecurityCheckScreen }) => SecurityCheckScreen),
    {},
  )

/** Switches the lock on or off, once the phone has let its owner through. Whoever can't do it is told why. */
export async function switchLockIntent(isOn: boolean) {
  try {
    const { LockController } = await import('../features/app-lock/lock-controller')
    await new LockController().switchTo(isOn)
  } catch {
    tellPlainFailure()
  }
}

/**
 * Asks before something that only the owner of the phone may see or do. True when the trader may go on: he is the
 * owner, doesn't want the lock, or his phone has none. Otherwise he has been told why not.
 */
export async function unlockIntent(): Promise<boolean> {
  try {
    const { unlock } = await import('../features/app-lock/unlock')
    return await unlock()
  } catch {
    tellPlainFailure()
    return false
  }
}

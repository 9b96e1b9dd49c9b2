import { tellPlainFailure } from '../texts/failure-reason'
import { fetchCode } from './fetch-code'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** Where the trader switches the lock before his money on or off. Going back from there leads to his profile. */
export const securityCheckIntent = () =>
  void openScreen(
    () => import('../features/app-lock/security-check-screen').then(({ SecurityCheckScreen }) => SecurityCheckScreen),
    {},
  )

/**
 * Switches the lock on or off, once the phone has let its owner through. Whoever can't do it is told why. He may go on
 * meanwhile: a phone that asks for its owner only then would surprise him, so it doesn't.
 */
export async function switchLockIntent(isOn: boolean) {
  const page = pageStack.top
  try {
    const { LockController } = await import('../features/app-lock/lock-controller')
    if (pageStack.top === page) await new LockController().switchTo(isOn)
  } catch {
    tellPlainFailure()
  }
}

/**
 * Asks before something that only the owner of the phone may see or do. True when the trader may go on: he is the
 * owner, doesn't want the lock, or his phone has none. Otherwise he has been told why not, or has left the page.
 */
export async function unlockIntent(): Promise<boolean> {
  const page = pageStack.front
  const file = await fetchCode(() => import('../features/app-lock/unlock'))
  try {
    return file !== undefined && (await file.unlock()) && page?.isOpen === true
  } catch {
    tellPlainFailure()
    return false
  }
}

import { hasCreditLine } from '../../backend/credit/credit-line'
import { AppPreferences } from '../../core/app-preferences'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { authenticate } from './lock-controller'
import { offerLock } from './lock-offer'

/** Whoever has said on a page that he doesn't want the lock isn't asked again there. */
const offeredOn = new WeakSet<AnyPage>()

/** The lock is offered to buyers with a credit line, until they have switched it off themselves. */
const isOfferDue = (page: AnyPage | undefined) =>
  hasCreditLine() && !AppPreferences.securityDisableByUser && !(page && offeredOn.has(page))

/**
 * Whether the trader may go on. Without a lock on this phone he may, and when he doesn't want it. Whoever has just
 * switched it on has shown that he is the owner.
 */
export async function unlock(): Promise<boolean> {
  const page = pageStack.front
  const { securityEnableOnAppLevel } = AppPreferences
  if (!securityEnableOnAppLevel && !isOfferDue(page)) return true
  if (!(await checkDeviceSecurity())) return true
  if (securityEnableOnAppLevel) return authenticate()
  if (page) offeredOn.add(page)
  await offerLock()
  return true
}

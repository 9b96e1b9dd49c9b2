import { logOutUser } from '../core/session'
import { UserProfileSingleton } from './records/user-profile-singleton'

/**
 * On the other side of the market everything is different: whoever finds himself there signs in again. He has changed
 * it himself, perhaps without hearing so at the time, or customer care has done it for him.
 */
export function watchMarketSide() {
  let side = ''
  return UserProfileSingleton.userData.subscribe((profile) => {
    const before = side
    side = profile?.role ?? ''
    // Whatever has brought the news is still at work on it.
    if (before && side && before !== side) queueMicrotask(logOutUser)
  })
}

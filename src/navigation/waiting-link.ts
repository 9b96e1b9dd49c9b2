import { effect } from '@preact/signals'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { backHolds } from '../core/back-hold'
import { isPaying } from './checkout-page'
import { isLoginLink, waitingLinks } from './deep-link'
import { isOnTab, openDeepLink } from './linked-screens'

/** What has just been sent is answered on its own screen first. */
const moment = 200

/**
 * Leads on to what a link, a notification or a shortcut names: once, as soon as the trader's profile is there, and
 * never over something that is being sent or paid. Of several, each opens above the one before; what lies on a tab is
 * the first, since the others would close for it. Returns the way to stop.
 */
export const followLinks = () =>
  effect(() => {
    const links = waitingLinks.value
    const link = links.find(({ screenName }) => isOnTab(screenName)) ?? links[0]
    if (!link || !UserProfileSingleton.userData.value || backHolds.value > 0 || isPaying()) return
    const follow = setTimeout(() => {
      waitingLinks.value = links.filter((other) => other !== link)
      if (!isLoginLink(link)) openDeepLink(link.screenName, link.id)
    }, moment)
    return () => clearTimeout(follow)
  })

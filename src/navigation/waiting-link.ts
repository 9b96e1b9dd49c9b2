import { effect } from '@preact/signals'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { backHolds } from '../core/back-hold'
import { isLoginLink, waitingLink } from './deep-link'
import { openDeepLink } from './linked-screens'
import { isPaying } from './payment-intents'

/** What has just been sent is answered on its own screen first. */
const moment = 200

/**
 * Leads on to what a link, a notification or a shortcut names: once, as soon as the trader's profile is there, and
 * never over something that is being sent or paid. Returns the way to stop.
 */
export const followLinks = () =>
  effect(() => {
    const link = waitingLink.value
    if (!link || !UserProfileSingleton.userData.value || backHolds.value > 0 || isPaying()) return
    const follow = setTimeout(() => {
      waitingLink.value = undefined
      if (!isLoginLink(link)) openDeepLink(link.screenName, link.id)
    }, moment)
    return () => clearTimeout(follow)
  })

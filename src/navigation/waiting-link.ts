import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { currentSession } from '../core/session'
import { isLoginLink, readWaitingLink } from './deep-link'
import { openDeepLink } from './linked-screens'

/** After a sign-in the trader's profile is still on its way. False when he is gone before it comes. */
function waitForProfile() {
  const { ending } = currentSession()
  return new Promise<boolean>((resolve) => {
    const stop = UserProfileSingleton.userData.subscribe((profile) => {
      if (!profile || ending.aborted) return
      resolve(true)
      queueMicrotask(() => stop())
    })
    ending.addEventListener('abort', () => {
      stop()
      resolve(false)
    })
  })
}

/** Leads on to what the link names that has brought the trader. Each link is followed once. */
export async function followWaitingLink() {
  if (!readWaitingLink() || !(await waitForProfile())) return
  const link = readWaitingLink()
  AppPreferences.deepLinkObject = ''
  if (link && !isLoginLink(link)) openDeepLink(link.screenName, link.id)
}

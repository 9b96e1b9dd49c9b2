import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { currentSession } from '../core/session'
import { isLoginLink, readWaitingLink } from './deep-link'
import { openDeepLink } from './linked-screens'

/** After a sign-in the trader's profile is still on its way. */
const profileKnown = () =>
  new Promise<void>((resolve) => {
    const stop = UserProfileSingleton.userData.subscribe((profile) => {
      if (!profile) return
      resolve()
      queueMicrotask(() => stop())
    })
  })

/** Leads on to what the link names that has brought the trader. Each link is followed once. */
export async function followWaitingLink() {
  const session = currentSession()
  if (!readWaitingLink()) return
  await profileKnown()
  const link = readWaitingLink()
  if (!link || session.isOver) return
  AppPreferences.deepLinkObject = ''
  if (!isLoginLink(link)) openDeepLink(link.screenName, link.id)
}

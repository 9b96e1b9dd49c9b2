import { AppPreferences } from '../core/app-preferences'
import type { JsonMap } from '../core/json-readers'
import { onLogOut } from '../core/session'
import { tellProvider } from './providers'

/** Ties what the trader does from now on to the link or advert that brought him. */
export function nameTraderToAttribution() {
  if (AppPreferences.userId) tellProvider('attribution/identity', { user: AppPreferences.userId })
}

onLogOut('identity', () => tellProvider('attribution/identity', { user: '' }))

/** The link that opened the app, in the form in which the attribution service reports one. */
export function readAttributionSession(link: string): JsonMap {
  const query = Object.fromEntries(new URL(link, location.href).searchParams)
  const isClicked = Boolean(query.screenName || query.$android_deeplink_path || query['~channel'])
  return { ...query, '+clicked_branch_link': isClicked, '~referring_link': link }
}

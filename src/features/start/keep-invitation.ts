import { AppPreferences } from '../../core/app-preferences'

/** Whoever invited somebody new gets the reward: his code comes with the link, also in the middle of a registration. */
export function keepInvitation(link: string) {
  const code = new URL(link).searchParams.get('invitedby')
  if (!code || AppPreferences.isUserRegistered) return
  AppPreferences.referredByCode = code
  AppPreferences.isUserReferThroughLink = true
}

import type { Outcome } from '../../core/outcome'
import { getString } from '../../texts/localization'

/** Why an account could not be added or changed, in the back end's own words where it has any. */
export function getFailureText(outcome: Outcome<unknown>) {
  if (outcome.status === 'offline') return getString('checkAndTryInternetConnectivity')
  return (outcome.status === 'refused' && outcome.message) || getString('somethingWentWrong')
}

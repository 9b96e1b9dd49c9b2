import { isOnline } from '../core/connection'
import { showToast } from '../core/messages'
import type { Outcome } from '../core/outcome'
import { getString } from './localization'

/** The words for a missing connection. What is about to be done says which fit. */
export type OfflineText =
  | 'noInternetMessage'
  | 'noInternetConnection'
  | 'offline_message'
  | 'checkAndTryInternetConnectivity'
  | 'toast_info_unavailable_connect'

/** Why something didn't work, in the back end's own words where it has any. */
export const getFailureReason = (outcome: Outcome<unknown>, offlineText: OfflineText = 'noInternetMessage') =>
  (outcome.status === 'refused' && outcome.message) ||
  getString(outcome.status === 'offline' ? offlineText : 'someWentWrong')

/** Says why something didn't work. There is no outcome where the same was under way already. */
export function tellFailure(outcome: Outcome<unknown> | undefined, offlineText?: OfflineText) {
  if (!outcome || outcome.status === 'done' || outcome.status === 'ended') return
  showToast(outcome.status === 'unanswered' ? getString('mayHaveWorked') : getFailureReason(outcome, offlineText))
}

/** The same where a strip above says whether it has worked: only what he can do something about. */
export function tellRefusal(outcome: Outcome<unknown> | undefined) {
  if (outcome?.status === 'offline' || (outcome?.status === 'refused' && outcome.message)) tellFailure(outcome)
}

/** The same of what has no outcome that would know why. */
export const tellPlainFailure = () => tellFailure({ status: isOnline.peek() ? 'failed' : 'offline' })

/** For what can't begin without a connection: true when there is none, and the trader has been told so. */
export function tellIfOffline(offlineText?: OfflineText): boolean {
  if (isOnline.peek()) return false
  tellFailure({ status: 'offline' }, offlineText)
  return true
}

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

const isLate = (outcome: Outcome<unknown>) => outcome.status === 'failed' && outcome.isLate === true

/** Why something didn't work, in the back end's own words where it has any. */
export function getFailureReason(outcome: Outcome<unknown>, offlineText: OfflineText = 'noInternetMessage') {
  if (outcome.status === 'refused' && outcome.message) return outcome.message
  if (outcome.status === 'offline') return getString(offlineText)
  return getString(isLate(outcome) ? 'takesTooLong' : 'someWentWrong')
}

/** Says why something didn't work. There is no outcome where the same was under way already. */
export function tellFailure(outcome: Outcome<unknown> | undefined, offlineText?: OfflineText) {
  if (!outcome || outcome.status === 'done' || outcome.status === 'ended') return
  showToast(outcome.status === 'unanswered' ? getString('mayHaveWorked') : getFailureReason(outcome, offlineText))
}

/** Where a strip above says whether it has worked: the reason says more than that. */
export const hasOwnReason = (outcome: Outcome<unknown>) =>
  outcome.status === 'offline' || (outcome.status === 'refused' && outcome.message !== '') || isLate(outcome)

/** The same below such a strip: only what he can do something about. */
export function tellRefusal(outcome: Outcome<unknown> | undefined) {
  if (outcome && hasOwnReason(outcome)) tellFailure(outcome)
}

/** For what ends without an outcome: only the connection tells why. */
export const tellPlainFailure = () => tellFailure({ status: isOnline.peek() ? 'failed' : 'offline' })

/** For what can't begin without a connection: true when there is none, and the trader has been told so. */
export function tellIfOffline(offlineText?: OfflineText): boolean {
  if (isOnline.peek()) return false
  tellFailure({ status: 'offline' }, offlineText)
  return true
}

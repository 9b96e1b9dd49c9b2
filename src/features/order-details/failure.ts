import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { getString, type TextKey } from '../../texts/localization'

const reasons: Partial<Record<Outcome<unknown>['status'], TextKey>> = {
  offline: 'noInternetConnection',
  unanswered: 'mayHaveWorked',
}

/** Says why something didn't work, in the back end's own words where it has any. */
export function showFailure(outcome: Outcome<unknown>, otherwise: TextKey = 'someWentWrong') {
  if (outcome.status === 'done' || outcome.status === 'ended') return
  const message = outcome.status === 'refused' && outcome.message
  showToast(message || getString(reasons[outcome.status] ?? otherwise))
}

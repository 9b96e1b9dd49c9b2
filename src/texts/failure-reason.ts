import { showToast } from '../core/messages'
import type { Outcome } from '../core/outcome'
import { getString } from './localization'

/** Why something didn't work, for whoever has no words of his own for it. */
export const getFailureReason = ({ status }: Outcome<unknown>) =>
  getString(status === 'offline' ? 'noInternetMessage' : 'someWentWrong')

/** Says why something didn't work, in the back end's own words where it has any. */
export function tellFailure(outcome: Outcome<unknown>) {
  if (outcome.status === 'done' || outcome.status === 'ended') return
  const message = outcome.status === 'refused' && outcome.message
  showToast(message || (outcome.status === 'unanswered' ? getString('mayHaveWorked') : getFailureReason(outcome)))
}

/** The same where a strip above says whether it has worked: only what he can do something about. */
export function tellRefusal(outcome: Outcome<unknown> | undefined) {
  if (outcome?.status === 'offline' || (outcome?.status === 'refused' && outcome.message)) tellFailure(outcome)
}

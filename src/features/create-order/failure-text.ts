import type { CreationState } from '../../core/creation'
import type { Outcome } from '../../core/outcome'
import { getString } from '../../texts/localization'

/** Why it didn't work this time. Nothing where the notice above the order says all there is to say. */
export function getFailureText(outcome: Outcome<unknown>, state: CreationState = 'new') {
  const message = outcome.status === 'refused' && outcome.message
  if (message) return message
  if (outcome.status === 'offline') return getString('noInternetMessage')
  return state === 'new' ? getString('someWentWrong') : ''
}

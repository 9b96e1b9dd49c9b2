import type { CreationState } from '../../core/creation'
import type { Outcome } from '../../core/outcome'
import { getString } from '../../texts/localization'

const texts = {
  new: { offline: 'noInternetMessage', failed: 'someWentWrong' },
  unsure: { offline: 'noInternetMessage', failed: 'somethingWentWrong' },
  created: { offline: 'noInternetConnection', failed: 'somethingWentWrong' },
} as const

/** Why it didn't work this time, in the back end's own words where it has any. */
export function getFailureText(outcome: Outcome<unknown>, state: CreationState = 'new') {
  const message = outcome.status === 'refused' && outcome.message
  return message || getString(texts[state][outcome.status === 'offline' ? 'offline' : 'failed'])
}

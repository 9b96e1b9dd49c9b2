import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { sendUserLoginProfileEvent, signIn } from '../../backend/sign-in'
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { homeScreenIntent, openFirstScreen, openLogin } from '../../navigation/start-intents'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'

/**
 * Lets a trader in whom the back end has recognised: home, or to the first step of his registration, which receives
 * what is known of him. False when the reply is no sign-in.
 */
export function loginSuccess(user: UserAgentModel, mobileNumber: string): boolean {
  if (!signIn(user, mobileNumber)) return false
  if (user.isRegistered) {
    sendUserLoginProfileEvent(user, mobileNumber)
    homeScreenIntent({ clearAllBackStack: true })
  } else openFirstScreen('onboarding', { user })
  return true
}

/** After a sign-in by the phone's own number. Where that fails, a one-time code still works. */
export function handleLoginResponse(outcome: Outcome<UserAgentModel>) {
  if (outcome.status === 'ended') return
  if (outcome.status === 'offline') return tellFailure(outcome)
  if (outcome.status === 'done' && loginSuccess(outcome.value, outcome.value.username)) return
  showToast(outcome.status === 'refused' ? `ui message - ${outcome.message}` : getString('someWentWrong'))
  openLogin()
}

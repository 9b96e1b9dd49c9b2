import { computed, signal } from '@preact/signals'
import { isValidMobile, LoginFlowRepository } from '../../backend/login-flow-repository'
import { changeOwnProfile, ownProfile } from '../../backend/own-profile'
import { AppPreferences } from '../../core/app-preferences'
import { Submit } from '../../core/once/submit'
import { done, type Outcome } from '../../core/outcome'
import { getString } from '../../texts/localization'
import { CodeMessages } from './code-messages'

/** The steps by which an account moves to another number. */
export class NumberChange {
  readonly oldNumber = AppPreferences.mobileNumber
  readonly newNumber = signal('')
  readonly isValid = computed(() => isValidMobile(this.newNumber.value))
  /** Why the number can't be his new one, until he types another. */
  readonly error = signal<string | undefined>(undefined)
  readonly messages = new CodeMessages()
  /** A code may have been accepted although the answer was lost. */
  private isInDoubt = false

  readonly onTyped = () => {
    this.error.value = undefined
  }

  /** Whether the number is free. */
  readonly check = async () => {
    const outcome = await LoginFlowRepository.verifyPhoneNumber(this.newNumber.peek())
    if (outcome.status === 'refused') this.error.value = outcome.message || getString('errorCheckNumber')
    return outcome
  }

  /** Also when another code is wanted. */
  readonly resendOTP = (mobile: string) => LoginFlowRepository.initiateChangePhone(mobile)

  readonly requestCode = new Submit(() => this.messages.expect(() => this.resendOTP(this.newNumber.peek()))).run

  /** After a lost answer only his profile knows whether the code was right: a second time it would be refused. */
  readonly verifyOTP = async (mobile: string, code: string): Promise<Outcome<unknown>> => {
    const outcome = await LoginFlowRepository.verifyNewNumber(mobile, code)
    if (outcome.status === 'done') {
      changeOwnProfile({ username: mobile }, { username: mobile })
      AppPreferences.mobileNumber = mobile
    }
    if (outcome.status === 'unanswered' || outcome.status === 'failed') this.isInDoubt = true
    else if (outcome.status !== 'refused' || !this.isInDoubt) return outcome
    await ownProfile.reload()
    if (!ownProfile.isCurrent) return outcome
    if (ownProfile.value.peek()?.username === mobile) return done(undefined)
    return outcome.status === 'unanswered' ? { status: 'failed' } : outcome
  }
}

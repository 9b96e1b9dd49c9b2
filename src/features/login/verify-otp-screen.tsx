import { LoginFlowRepository } from '../../backend/login-flow-repository'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { prefetchFirstScreen } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import type { CodeMessages } from './code-messages'
import { CodeScreen } from './code-screen'
import { loginSuccess } from './login-response-handler'
import { nameMissingConnection } from './missing-connection'
import { VerifyOtpController } from './verify-otp-controller'

interface Props {
  mobileNumber: string
  messages: CodeMessages
  /** A code that came with a login link. */
  otp?: string | undefined
}

/** Lets the trader in with the code that was sent to his number. */
export class VerifyOtpScreen extends CodeScreen<UserAgentModel, Props> {
  protected readonly controller = new VerifyOtpController(
    this.props.mobileNumber,
    this.props.messages,
    LoginFlowRepository,
  )

  override onScreenReady() {
    const { otp } = this.props
    if (otp) {
      this.controller.code.value = otp
      void this.tryVerifyOTP()
    }
    super.onScreenReady()
    sendGlobalEvent('app_otp_screen', 'PAGE_LOAD')
    prefetchFirstScreen('home')
    prefetchFirstScreen('onboarding')
  }

  protected async onChecked(outcome: Outcome<UserAgentModel>) {
    const isIn = outcome.status === 'done' && loginSuccess(outcome.value, this.props.mobileNumber)
    sendGlobalEvent('app_otp_submit', 'CLICK', {
      type: this.controller.isAutoRead ? 'auto' : 'manual',
      status: isIn ? 'success' : 'failure',
    })
    if (isIn) return
    if (outcome.status === 'refused') showToast(getString('toast_otp_invalid'))
    else showToast(getFailureReason(await nameMissingConnection(outcome)))
  }

  protected override async resendOTP() {
    return nameMissingConnection(await super.resendOTP())
  }

  protected override tellResend() {
    sendGlobalEvent('app_otp_resend', 'CLICK')
  }

  override getToolBar() {
    return <OnboardingBar screen="onboard_otp" onBack={this.performBack} />
  }
}

import { LoginFlowRepository } from '../../backend/login-flow-repository'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { KeptForm } from '../../core/forms/kept-forms'
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { prefetchFirstScreen } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { nameMissingConnection } from '../../platform/missing-connection'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import { type CodeMessages, isCodeExpected } from './code-messages'
import { CodeScreen } from './code-screen'
import { loginSuccess } from './login-response-handler'
import { VerifyOtpController } from './verify-otp-controller'

/** The step of the code, as it lies on the phone while he looks for the message. The code itself never does. */
export interface KeptCodeStep {
  mobileNumber: string
  /** When the code was asked for. */
  since: number
}

interface Props {
  mobileNumber: string
  messages: CodeMessages
  /** When the code was asked for, where that wasn't just now. */
  askedAt?: number | undefined
  /** A code that came with a login link. */
  otp?: string | undefined
}

/** Lets the trader in with the code that was sent to his number. */
export class VerifyOtpScreen extends CodeScreen<UserAgentModel, Props> {
  private readonly kept = new KeptForm('code', (): KeptCodeStep => {
    const { mobileNumber, askedAt } = this.controller
    return { mobileNumber, since: askedAt }
  })

  protected readonly controller = new VerifyOtpController(
    this.props.mobileNumber,
    this.props.messages,
    {
      // A code works once: what has been sent is worth nothing any more, unless it was refused or another is on its way.
      verifyOTP: async (...code) => {
        void this.kept.withdraw()
        const outcome = await LoginFlowRepository.verifyOTP(...code)
        if (outcome.status === 'refused' || outcome.status === 'offline') this.kept.putBack()
        return outcome
      },
      resendOTP: async (mobileNumber) => {
        const outcome = await LoginFlowRepository.resendOTP(mobileNumber)
        if (isCodeExpected(outcome)) this.kept.putBack()
        return outcome
      },
    },
    this.props.askedAt,
  )

  override componentDidMount() {
    super.componentDidMount()
    void this.context?.closed.then(this.kept.leave)
  }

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
    const failure = await nameMissingConnection(outcome)
    if (!this.isOnScreen) return
    showToast(failure.status === 'refused' ? getString('toast_otp_invalid') : getFailureReason(failure))
  }

  protected override tellResend() {
    sendGlobalEvent('app_otp_resend', 'CLICK')
  }

  override getToolBar() {
    return <OnboardingBar screen="onboard_otp" onBack={this.performBack} />
  }
}

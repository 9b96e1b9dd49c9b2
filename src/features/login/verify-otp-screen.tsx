import { showToast } from '../../core/messages'
import { Submit } from '../../core/submit'
import { prefetchFirstScreen } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { RichText } from '../../ui/cards/rich-text'
import { withLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import type { CodeMessages } from './code-messages'
import { LoginField } from './login-field'
import { loginSuccess } from './login-response-handler'
import { digits } from './number-formatters'
import { codeLength, VerifyOtpController } from './verify-otp-controller'

interface Props {
  mobileNumber: string
  messages: CodeMessages
  /** A code that came with a login link. */
  otp?: string | undefined
}

const formatters = [digits(codeLength)]

/** Takes the one-time code, from the message itself where the phone can read it, and lets the trader in. */
export class VerifyOtpScreen extends BaseScreen<Props> {
  private readonly controller = new VerifyOtpController(this.props.mobileNumber, this.props.messages)

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.props.messages.deliverTo()
    this.controller.stopTimer()
  }

  override onScreenReady() {
    const { otp } = this.props
    if (otp) {
      this.controller.code.value = otp
      void this.tryVerifyOTP()
    }
    this.props.messages.deliverTo(this.codeUpdated)
    sendGlobalEvent('app_otp_screen', 'PAGE_LOAD')
    this.controller.startTimer()
    prefetchFirstScreen('home')
    prefetchFirstScreen('onboarding')
  }

  private readonly codeUpdated = (code: string) => {
    if (this.controller.codeUpdated(code)) void this.tryVerifyOTP()
  }

  private readonly onTyped = () => {
    this.controller.isWrong.value = false
  }

  private readonly tryVerifyOTP = async () => {
    const outcome = await this.controller.verifyOTP()
    if (!outcome || outcome.status === 'ended' || !this.isOnScreen) return
    const isIn = outcome.status === 'done' && loginSuccess(outcome.value, this.props.mobileNumber)
    sendGlobalEvent('app_otp_submit', 'CLICK', {
      type: this.controller.isAutoRead ? 'auto' : 'manual',
      status: isIn ? 'success' : 'failure',
    })
    if (isIn) return
    if (outcome.status === 'refused') showToast(getString('toast_otp_invalid'))
    else showToast(getFailureReason(outcome))
  }

  private readonly resend = new Submit(async () => {
    sendGlobalEvent('app_otp_resend', 'CLICK')
    const outcome = await withLoader(this.controller.resendOTP())
    if (!this.isOnScreen) return
    switch (outcome.status) {
      case 'done':
        return showToast(getString('toast_otp_request_again'))
      case 'refused':
        return showToast(outcome.message || getString('somethingWentWrong'))
      case 'offline':
        return showToast(getString('noInternetMessage'))
      case 'failed':
      case 'unanswered':
        return showToast(getString('someWentWrong'))
    }
  })

  override getToolBar() {
    return <OnboardingBar screen="onboard_otp" onBack={this.performBack} />
  }

  private status() {
    const { isVerifying, secondsLeft } = this.controller
    if (isVerifying.value) return getString('txtVerifying')
    return secondsLeft.value > 0 && `${Math.min(30, secondsLeft.value)}s`
  }

  /** What is wrong, and once the countdown is over the way to another code. */
  private resendArea() {
    const { isWrong, isVerifying, secondsLeft } = this.controller
    const hasToWait = secondsLeft.value > 0
    return (
      <div class="mt-3 min-h-20">
        {isWrong.value ? (
          <p class="body2_14ptRegular text-red" role="alert" data-testid="tvWrongOTP">
            {getString('txtWrongOtp')}
          </p>
        ) : (
          !hasToWait && (
            <p class="body2_14ptRegular text-ink-soft" data-testid="tvNotReceiveOTP">
              {getString('didNotReceiveOtp')}
            </p>
          )
        )}
        {!hasToWait && (
          <Pressable
            id="tvResendOTP"
            onTap={this.resend.run}
            isEnabled={!isVerifying.value}
            class="buttonSmall14ptMedium mt-3 text-green-dark disabled:text-ink-faint"
          >
            {getString('link_resend_otp').toUpperCase()}
          </Pressable>
        )}
      </div>
    )
  }

  override getBody() {
    const { code, isWrong } = this.controller
    return (
      <div class="p-4">
        <RichText
          text={getString('enterOtpText')}
          class="h4_20ptBold mb-6 whitespace-pre-line text-ink"
          parts={{ '%1$s': <span class="whitespace-nowrap text-green-dark">+91 {this.props.mobileNumber}</span> }}
        />
        <LoginField
          controller={code}
          id="tvEnterOTP"
          label={getString('enterOtpText').replace('%1$s', `+91 ${this.props.mobileNumber}`)}
          placeholder="• • • • • •"
          autoComplete="one-time-code"
          inputFormatters={formatters}
          isInvalid={isWrong.value}
          onChanged={this.onTyped}
          onSubmitted={this.tryVerifyOTP}
          class="tracking-[0.3em]! placeholder:tracking-normal"
          suffix={<span class="body2_14ptRegular shrink-0 text-ink-soft">{this.status()}</span>}
        />
        {this.resendArea()}
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id="btnContinue"
        title={getString('continue').toUpperCase()}
        isEnabled={this.controller.canContinue.value}
        onTap={this.tryVerifyOTP}
      />
    )
  }
}

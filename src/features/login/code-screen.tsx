/*
 * Lets a code be typed or taken from a message, has it checked and passes the outcome to the
 * subclass. The subclass brings the controller, which holds the code, the countdown and the
 * wrong-code flag that this screen renders. Codes from messages and codes sent by hand meet in
 * `tryVerifyOTP`; only the latter are reported through `tellSubmit`. Messages are delivered here
 * only from the moment the screen is ready until it is unmounted.
 */
import { showToast } from '../../core/messages'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'
import { tellFailure } from '../../texts/failure-reason'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { Pressable } from '../../ui/buttons/pressable'
import { RichText } from '../../ui/cards/rich-text'
import { oneTimeCode } from '../../ui/fields/digit-formatters'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { LoginField } from './login-field'
import { codeLength, type VerifyOtpController } from './verify-otp-controller'

const formatters = [oneTimeCode(codeLength)]
/**
 * Serves as the id of the error text and as the field's `errorId`, so the two have to match.
 */
const wrongCode = 'wrong_code'

/** Takes a one-time code, from the message itself where the phone can read it. */
export abstract class CodeScreen<Reply, Props = object> extends BaseScreen<Props> {
  protected abstract readonly controller: VerifyOtpController<Reply>

  /** A code has been checked. */
  protected abstract onChecked(outcome: Outcome<Reply>): void

  /**
   * Without a receiver, a code that comes later is stored instead of being handed to a screen that
   * is gone. One stored before this point is dropped.
   */
  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.messages.deliverTo()
    this.controller.stopTimer()
  }

  /**
   * A code that came before the screen was ready is handed over within this first call, so
   * checking can start at once. The timer gets the controller's `askedAt`, not the time at which
   * the screen appeared.
   */
  override onScreenReady() {
    this.controller.messages.deliverTo(this.codeUpdated)
    this.controller.startTimer(this.controller.askedAt)
  }

  /**
   * Checks by itself only if the controller answers true for the code.
   */
  private readonly codeUpdated = (code: string) => {
    if (this.controller.codeUpdated(code)) void this.tryVerifyOTP()
  }

  private readonly onTyped = () => {
    this.controller.isWrong.value = false
  }

  /**
   * There may be no outcome at all, and an ended one is ignored. The screen can also have been
   * left while the check ran; `onChecked` must not act then.
   */
  protected readonly tryVerifyOTP = async () => {
    const outcome = await this.controller.verifyOTP()
    if (outcome && outcome.status !== 'ended' && this.isOnScreen) this.onChecked(outcome)
  }

  /** For the screen's own analytics events. */
  protected tellSubmit() {}
  protected tellResend() {}

  /**
   * The event is sent only when the code may be submitted, but the attempt is made either way, and
   * `verifyOTP` has to cope with it. `peek` reads the signal without subscribing to it.
   */
  private readonly submit = () => {
    if (this.controller.canContinue.peek()) this.tellSubmit()
    return this.tryVerifyOTP()
  }

  /**
   * After the wait, nothing is shown if he has left the screen.
   */
  private readonly resend = new Submit(async () => {
    this.tellResend()
    const outcome = await changeWithLoader(this.controller.resendOTP())
    if (!this.isOnScreen) return
    if (outcome.status === 'done') showToast(getString('toast_otp_request_again'))
    else tellFailure(outcome)
  })

  /**
   * Shows at most 30: with 45 seconds left it says `30s`, with 12 it says `12s`. At zero it
   * returns false, which renders nothing.
   */
  private status() {
    const { isVerifying, secondsLeft } = this.controller
    if (isVerifying.value) return getString('txtVerifying')
    return secondsLeft.value > 0 && `${Math.min(30, secondsLeft.value)}s`
  }

  /** What is wrong, and once the countdown is over the way to another code. */
  private resendArea() {
    // While the countdown runs, only a wrong code is mentioned. Afterwards the resend link
    // appears, below either that error or the question whether no code came. The minimum height
    // keeps the area from collapsing when it is empty.
    const { isWrong, isVerifying, secondsLeft } = this.controller
    const hasToWait = secondsLeft.value > 0
    return (
      <div class="mt-3 min-h-20">
        {isWrong.value ? (
          <p id={wrongCode} class="body2_14ptRegular text-red" role="alert" data-testid="tvWrongOTP">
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
    const { code, isWrong, mobileNumber } = this.controller
    return (
      <div class="p-4">
        <RichText
          text={getString('enterOtpText')}
          class="h4_20ptBold mb-6 whitespace-pre-line text-ink"
          values={[<span class="whitespace-nowrap text-berry">+91 {mobileNumber}</span>]}
        />
        <LoginField
          controller={code}
          id="tvEnterOTP"
          label={fill(getString('enterOtpText'), `+91 ${mobileNumber}`)}
          placeholder="• • • • • •"
          autoComplete="one-time-code"
          inputFormatters={formatters}
          errorId={isWrong.value ? wrongCode : undefined}
          onChanged={this.onTyped}
          onSubmitted={this.submit}
          class="tracking-[0.3em]! placeholder:tracking-normal"
          suffix={<span class="body2_14ptRegular shrink-0 text-ink-soft">{this.status()}</span>}
        />
        {this.resendArea()}
      </div>
    )
  }

  override getBottomBar() {
    return <ContinueButton isEnabled={this.controller.canContinue.value} onTap={this.submit} />
  }
}

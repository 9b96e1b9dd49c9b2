/*
 * Takes a mobile number, has a code sent to it and opens the screen where the code is entered. The
 * number is typed, comes from a login link or is restored from a kept code step. The controller
 * holds the number, the link and the code messages, and the code screen receives the same messages
 * object. Continuing either uses the code that a link has brought or requests one, and the outcome
 * of the request decides between the code screen and a toast.
 */
import { Info } from 'lucide-preact'
import { AppSecretConfig } from '../../core/app-secret-config'
import { formattedDateFromDateTime, yyyyMMddHHmmss } from '../../core/dates'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/once/submit'
import { waitingLinks } from '../../navigation/deep-link'
import { openScreen } from '../../navigation/open-screen'
import { openLogin } from '../../navigation/start-intents'
import { fillIn } from '../../navigation/until-quiet'
import { webViewIntent } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { RichText } from '../../ui/cards/rich-text'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import { isCodeExpected } from './code-messages'
import { LoginController } from './login-controller'
import { LoginNumberField } from './login-number-field'
import { NumberPicture } from './pictures'
import { type KeptCodeStep, VerifyOtpScreen } from './verify-otp-screen'

interface Props {
  /** A link that brings the number, and perhaps the code. */
  loginLink?: string
  /** The step of the code, where the phone threw its page away: no other code is asked for. */
  codeStep?: KeptCodeStep | undefined
}

/** A number that the browser has filled in was not typed. */
const isSuggested = () => document.querySelector('input:autofill') !== null

/** Asks for the mobile number and has a one-time code sent to it. */
export class LoginScreen extends BaseScreen<Props> {
  private readonly controller = new LoginController()

  override onScreenReady() {
    sendGlobalEvent('app_mobile_screen', 'PAGE_LOAD')
    // Listening begins before a code can be requested from here, so an early message is not
    // missed. It lasts until the screen is unmounted.
    this.controller.messages.listen()
    const { loginLink, codeStep } = this.props
    if (codeStep) {
      // Must precede the opening of the code screen, which reads the number from the controller at
      // that moment.
      this.controller.mobile.value = codeStep.mobileNumber
      fillIn(this.openCodeScreen({ askedAt: codeStep.since }))
    }
    if (!loginLink) return
    // The link is dealt with from here on, so it must not stay among the waiting ones.
    waitingLinks.value = []
    // The number in this controller belongs to the restored code step, so the link goes to a login
    // opened for it instead of overwriting that number.
    if (codeStep) return openLogin(loginLink)
    this.controller.takeLink(loginLink)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.messages.stop()
  }

  private readonly onContinue = () => {
    // Submitting also marks the number as finished, so a short one such as 987654321 now shows its
    // error. The check is needed although the button has its own, since the field can submit too.
    if (!this.controller.submit()) return
    const type = this.controller.isFromLink || isSuggested() ? 'auto' : 'manual'
    sendGlobalEvent('app_mobile_submit', 'CLICK', { number: this.controller.mobile.peek(), type })
    // After a link with otp=123456 the first tap opens the code screen with that code and sends no
    // request. A later tap gets an empty string and asks for a code.
    const code = this.controller.takeCodeFromLink()
    if (code) this.openCodeScreen({ otp: code })
    else void this.sendOTP.run()
  }

  private readonly sendOTP = new Submit(async () => {
    const outcome = await changeWithLoader(this.controller.createOTP())
    // The trader may have left during the request; then no event, page or toast may follow.
    if (!this.isOnScreen) return
    // Just these two outcomes are replies about the sending: done is reported as true, refused as
    // false.
    if (outcome.status === 'done' || outcome.status === 'refused') this.tellSent(outcome.status === 'done')
    // Not the same as testing for done: the outcomes after which a code may still arrive are
    // judged in one place, beside the messages.
    if (isCodeExpected(outcome)) return this.openCodeScreen()
    // An ended session gets no toast here.
    if (outcome.status !== 'ended') showToast(getFailureReason(outcome))
  })

  private tellSent(isSent: boolean) {
    const timestamp = formattedDateFromDateTime(new Date(), `${yyyyMMddHHmmss}.SSS`)
    sendGlobalEvent('app_otp_sent', 'BACKEND', { status: String(isSent), timestamp })
  }

  /**
   * With no argument the code screen gets just the number and the messages. A code from a link
   * adds otp, and a restored step adds askedAt with the time of the original request.
   */
  private openCodeScreen(code: { otp?: string; askedAt?: number } = {}) {
    const { mobile, messages } = this.controller
    return openScreen(async () => VerifyOtpScreen, { mobileNumber: mobile.peek(), messages, ...code })
  }

  private readonly openBrowser = () => webViewIntent(getString('linkTandC'), AppSecretConfig.values.termsUrl)

  override getToolBar() {
    return <OnboardingBar screen="onboard_mobile" onBack={this.performBack} />
  }

  override getBody() {
    const { mobile, isWrong, onTyped } = this.controller
    // These words are looked up in the terms sentence and replaced by a placeholder, into which
    // the button is put. Each translation must therefore contain them exactly as the link text has
    // them, or no placeholder arises.
    const link = getString('linkTandC')
    return (
      <div class="px-4 pb-4">
        <NumberPicture size={160} class="mx-auto mt-2 mb-6 [@media(max-height:560px)]:hidden" />
        <h1 class="h4_20ptBold mb-4 text-balance text-ink">{getString('enterYourMobileNumber')}</h1>
        <LoginNumberField
          controller={mobile}
          id="etMobileNumber"
          autoComplete="tel-national"
          error={isWrong.value ? getString('wrongMobileNumber') : undefined}
          onChanged={onTyped}
          onSubmitted={this.onContinue}
        />
        <div class="mt-4 flex gap-2 text-ink-soft">
          <Info size={16} strokeWidth={1.5} class="shrink-0" />
          <RichText
            text={getString('labelTextTermsAndCondition').replace(link, '%s')}
            class="caption12ptRegular"
            values={[
              <button
                type="button"
                class="caption12ptMedium touch-target text-ink underline"
                data-testid="linkTandC"
                onClick={this.openBrowser}
              >
                {link}
              </button>,
            ]}
          />
        </div>
      </div>
    )
  }

  override getBottomBar() {
    // Reading the signal here redraws the bar when the number becomes valid or stops being so.
    return <ContinueButton isEnabled={this.controller.isValid.value} onTap={this.onContinue} />
  }
}

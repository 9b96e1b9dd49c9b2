import { Info } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { AppSecretConfig } from '../../core/app-secret-config'
import { formattedDateFromDateTime, yyyyMMddHHmmss } from '../../core/dates'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/submit'
import { openScreen } from '../../navigation/open-screen'
import { webViewIntent } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonPrimaryGrid } from '../../ui/button'
import { ClearButton } from '../../ui/clear-button'
import { withLoader } from '../../ui/loader'
import { OnBoardAppBarWidget } from '../../ui/on-board-app-bar-widget'
import { IndianFlag } from '../../ui/pictures/indian-flag'
import { RichText } from '../../ui/rich-text'
import { LoginField } from './login-field'
import { LoginScreenBloc } from './login-screen-bloc'
import { nationalNumber } from './number-formatters'
import { NumberPicture } from './pictures'
import { VerifyOTPScreen } from './verify-otp-screen'

interface Props {
  /** A link that brings the number, and perhaps the code. */
  loginLink?: string
}

const formatters = [nationalNumber]

/** The link's number, or one that the browser has suggested, was not typed. */
const isSuggested = () => document.querySelector('input:autofill') !== null

/** Asks for the mobile number and has a one-time code sent to it. */
export class LoginScreen extends BaseState<Props> {
  private readonly bloc = new LoginScreenBloc()
  private isFromLink = false

  override onScreenReady() {
    sendGlobalEvent('app_mobile_screen', 'PAGE_LOAD')
    const { loginLink } = this.props
    if (!loginLink) return
    AppPreferences.deepLinkObject = ''
    if (!this.bloc.takeLink(loginLink)) return
    this.isFromLink = true
    if (!this.bloc.isValid.peek()) showToast('')
    else if (this.bloc.otpFromLink) this.openCodeScreen(this.bloc.otpFromLink)
    else void this.sendOTP.run(loginLink)
  }

  private readonly onTyped = () => {
    this.isFromLink = false
  }

  private readonly onContinue = () => {
    if (!this.bloc.isValid.peek()) return
    const type = this.isFromLink || isSuggested() ? 'auto' : 'manual'
    sendGlobalEvent('app_mobile_submit', 'CLICK', { number: this.bloc.mobile.peek(), type })
    void this.sendOTP.run()
  }

  private readonly sendOTP = new Submit(async (link?: string) => {
    const outcome = await withLoader(this.bloc.createOTP(link))
    if (!this.isOnScreen) return
    switch (outcome.status) {
      case 'done':
        this.tellSent(true)
        return this.openCodeScreen()
      case 'refused':
        showToast(outcome.message || getString('somethingWentWrong'))
        return this.tellSent(false)
      case 'offline':
        return showToast(getString('noInternetMessage'))
      case 'failed':
      case 'unanswered':
        return showToast(getString('someWentWrong'))
    }
  })

  private tellSent(isSent: boolean) {
    const timestamp = formattedDateFromDateTime(new Date(), `${yyyyMMddHHmmss}.SSS`)
    sendGlobalEvent('app_otp_sent', 'BACKEND', { status: String(isSent), timestamp })
  }

  private openCodeScreen(otp?: string) {
    openScreen(async () => VerifyOTPScreen, { mobileNumber: this.bloc.mobile.peek(), otp })
  }

  private readonly openBrowser = () => webViewIntent(getString('linkTandC'), AppSecretConfig.values.termsUrl)

  private readonly clear = () => {
    this.bloc.mobile.value = ''
    this.onTyped()
  }

  override getToolBar() {
    return <OnBoardAppBarWidget screen="onboard_mobile" onBack={this.performBack} />
  }

  override getBuildWidget() {
    const { mobile } = this.bloc
    const link = getString('linkTandC')
    return (
      <div class="px-4 pb-4">
        <NumberPicture size={160} class="mx-auto mt-2 mb-6 [@media(max-height:560px)]:hidden" />
        <h1 class="h4_20ptBold mb-4 text-balance text-ink">{getString('enterYourMobileNumber')}</h1>
        <LoginField
          controller={mobile}
          id="etMobileNumber"
          label={getString('hintTextMobile')}
          placeholder={getString('hintTextMobile')}
          autoComplete="tel-national"
          inputFormatters={formatters}
          onChanged={this.onTyped}
          onSubmitted={this.onContinue}
          prefix={
            <span class="h4_20ptMedium flex shrink-0 items-center gap-2 text-ink">
              <IndianFlag />
              +91 -
            </span>
          }
          suffix={mobile.value && <ClearButton onTap={this.clear} />}
        />
        <div class="mt-4 flex gap-2 text-ink-soft">
          <Info size={16} strokeWidth={1.5} class="shrink-0" />
          <RichText
            text={getString('labelTextTermsAndCondition')}
            class="caption12ptRegular"
            parts={{
              [link]: (
                <button
                  type="button"
                  class="caption12ptMedium touch-target text-ink underline"
                  data-testid="linkTandC"
                  onClick={this.openBrowser}
                >
                  {link}
                </button>
              ),
            }}
          />
        </div>
      </div>
    )
  }

  override getBottomNavigationBar() {
    return (
      <ButtonPrimaryGrid
        id="btnContinue"
        title={getString('continue').toUpperCase()}
        isEnabled={this.bloc.isValid.value}
        onTap={this.onContinue}
      />
    )
  }
}

/*
 * Asks for a yes or no before the session is ended. Both buttons report the choice first; yes then
 * drops the remembered forms and logs out, while no only closes the sheet and leaves the session
 * alone.
 */
import { logOutUser } from '../../core/session'
import { forgetForms } from '../../navigation/reopen-forms'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { Drawing } from '../../ui/pictures/drawing'

/** An open door and the way out through it. */
const LogOutPicture = () => (
  <Drawing grid={160}>
    <circle class="fill-green-soft" cx="80" cy="80" r="76" />
    <path class="fill-green-dark" d="M44 30h56a4 4 0 0 1 4 4v92H40V34a4 4 0 0 1 4-4z" />
    <path class="fill-white" d="M48 38h48v88H48z" />
    <path class="fill-green" d="m48 38 30 11v77H48z" />
    <circle class="fill-sun" cx="71" cy="90" r="3.5" />
    <path class="stroke-line-strong" stroke-width={4} d="M28 127h104" />
    <path class="stroke-sun" stroke-width={9} d="M88 84h42M115 68l16 16-16 16" />
  </Drawing>
)

const tellChoice = (action: 'yes' | 'no') => sendGlobalEvent('app_profile_logout_submit', 'CLICK', { action })

/** Asks whether the trader really wants to leave. */
export class LogOutSheet extends BaseSheet {
  override sendLoadEvent() {
    sendGlobalEvent('app_profile_logout_popup', 'PAGE_LOAD')
  }

  /**
   * The order matters: the choice is reported while the session still stands, and the forms are
   * forgotten before it ends, so that they are not kept for whoever signs in next. The result of
   * the log-out goes back to the button's caller.
   */
  private readonly logOut = () => {
    tellChoice('yes')
    forgetForms()
    return logOutUser()
  }

  /**
   * Nothing but the sheet changes here, so the trader is back where he was.
   */
  private readonly stay = () => {
    tellChoice('no')
    this.context?.close()
  }

  override getBody() {
    return (
      <div class="flex flex-col items-center gap-4 px-4 pb-4">
        <LogOutPicture />
        <p class="subTitle1_16ptMedium px-4 pt-2 pb-4 text-center text-ink">{getString('logoutConfirm')}</p>
        <PrimaryButton title={getString('yes')} id="yes" onTap={this.logOut} />
        <SecondaryButton
          class="border border-red text-red"
          title={getString('not_now')}
          id="not_now"
          onTap={this.stay}
        />
      </div>
    )
  }
}

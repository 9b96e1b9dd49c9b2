/*
 * Joins the general code screen to a change of number. The NumberChange from the props serves the
 * controller twice, as the source of its messages and as the service that verifies and resends, so
 * a lost answer is settled there against the profile before onChecked hears of it.
 */
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CodeScreen } from './code-screen'
import type { NumberChange } from './number-change'
import { VerifyOtpController } from './verify-otp-controller'

/** Takes the code that was sent to the new number. Closes with true once the account has moved to it. */
export class VerifyNewNumberScreen extends CodeScreen<unknown, { change: NumberChange }> {
  /**
   * The number is read once, when the screen is made; the controller keeps it for each check and
   * each further code.
   */
  protected readonly controller = new VerifyOtpController(
    this.props.change.newNumber.peek(),
    this.props.change.messages,
    this.props.change,
  )

  override onScreenReady() {
    super.onScreenReady()
    sendGlobalEvent('app_profile_edit_mobile_otp_screen', 'PAGE_LOAD')
  }

  protected override tellSubmit() {
    sendGlobalEvent('app_profile_edit_mobile_otp_submit', 'CLICK')
  }

  protected onChecked(outcome: Outcome<unknown>) {
    // The true tells whoever opened this screen that the change is done.
    if (outcome.status === 'done') this.context?.close(true)
    else if (outcome.status === 'refused') showToast(outcome.message || getString('toast_otp_invalid'))
    else tellFailure(outcome)
  }

  override getToolBar() {
    return <ToolBar title={getString('titleVerifyNumber')} onBack={this.performBack} />
  }
}

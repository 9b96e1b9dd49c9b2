/*
 * Lets a new number be typed, has it checked and hands over to ConfirmNumberScreen. One
 * NumberChange carries the whole course: the field writes into its signals, the body and the
 * bottom bar are drawn from them, and the same object goes on to the next screen, so that number
 * and messages are shared.
 */
import { openScreen } from '../../navigation/open-screen'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { readWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ConfirmNumberScreen } from './confirm-number-screen'
import { LoginNumberField } from './login-number-field'
import { NumberChange } from './number-change'

/** Asks for the new number and whether it is free. */
export class NewNumberScreen extends BaseScreen {
  private readonly change = new NumberChange()

  override onScreenReady() {
    sendGlobalEvent('app_profile_edit_mobile_new_phone_screen', 'PAGE_LOAD')
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // The next screen is handed this same object, but its messages end here, with the screen that
    // made it.
    this.change.messages.stop()
  }

  private readonly goOn = async () => {
    const { change } = this
    // The field can submit too, whatever the button shows, so the number is tested here again.
    if (!change.isValid.peek()) return
    sendGlobalEvent('app_profile_edit_mobile_new_phone_submit', 'CLICK', {
      new_phone: change.newNumber.peek(),
      prev_phone: change.oldNumber,
    })
    const outcome = await readWithLoader(change.check())
    // For a refusal, check has already set the error that stands at the field until he types.
    if (outcome.status !== 'done') return tellFailure(outcome)
    // Only true closes this screen as well; after any other end he is back here with his number
    // still in the field.
    if (await openScreen<true, { change: NumberChange }>(async () => ConfirmNumberScreen, { change }).closed)
      this.context?.close(true)
  }

  override getToolBar() {
    return <ToolBar title={getString('change_number')} onBack={this.performBack} />
  }

  override getBody() {
    const { newNumber, error, onTyped } = this.change
    return (
      <div class="p-4">
        <h2 class="h4_20ptBold mt-4 mb-6 text-center text-ink">{getString('enterNewMobileNo')}</h2>
        <LoginNumberField
          controller={newNumber}
          id="etNewMobileNumber"
          error={error.value}
          onChanged={onTyped}
          onSubmitted={this.goOn}
        />
      </div>
    )
  }

  override getBottomBar() {
    return <ContinueButton isEnabled={this.change.isValid.value} onTap={this.goOn} />
  }
}

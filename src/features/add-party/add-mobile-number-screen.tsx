/*
 * Takes a mobile number for a known counterparty, sends it and closes the page once it is stored.
 * The typed number lives in one signal, which the field writes, the button checks and `confirm`
 * reads. `confirm` sends it through `addition`, behind a loader, and turns the outcome into a
 * closed page, a toast or silence.
 */
import { signal } from '@preact/signals'
import { tellPartyNumber } from '../../backend/counterparties/party-news'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { addPartyNumber } from '../../backend/rest-client/counterparties'
import { showToast } from '../../core/messages'
import { mapOutcome } from '../../core/outcome'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { PartyProfileCard } from '../../ui/cards/party-profile-card'
import { MobileNumberField } from '../../ui/fields/mobile-number-field'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { isValidMobileNumber } from './number-rules'
import { PartySubmit } from './party-submit'

interface Props {
  party: UserAgentModel
  isFromAgentDetail: boolean
}

/** Gives a counterparty the mobile number that he lacks. The page closes with true once it is stored. */
export class AddMobileNumberScreen extends BaseScreen<Props> {
  private readonly mobile = signal('')
  /**
   * The number is read when the work runs, not when the screen is made. A successful reply is
   * reduced to an empty object, as `confirm` needs no more than the status.
   */
  private readonly addition = new PartySubmit(
    async () => mapOutcome(await addPartyNumber(this.props.party.userId, this.mobile.peek()), () => ({})),
    { isNewParty: false },
  )

  private readonly confirm = async () => {
    void hideSoftKeyboard()
    const { userId } = this.props.party
    const outcome = await changeWithLoader(this.addition.run({ mobileNumber: this.mobile.peek(), userId }))
    // The news goes out before the page closes, so whoever listens has the number by the time the
    // page below is back.
    if (outcome?.status === 'done') {
      tellPartyNumber(userId, this.mobile.peek())
      return this.context?.close(true)
    }
    // No outcome, or one that has ended, leaves the page open without a message.
    if (!outcome || outcome.status === 'ended') return
    const isOutOfReach = outcome.status === 'offline' || outcome.status === 'unanswered'
    // A refusal without a text gives "" or undefined here, and any other status gives false; in
    // both cases the toast falls back to a general text.
    const refusal = outcome.status === 'refused' && outcome.message
    showToast(refusal || getString(isOutOfReach ? 'checkAndTryInternetConnectivity' : 'someWentWrong'))
  }

  override getToolBar() {
    const isGreen = this.props.isFromAgentDetail
    return (
      <ToolBar
        title={getString('add_loaders_mobile_number')}
        color={isGreen ? 'green' : 'white'}
        hasShadow={isGreen}
        onBack={this.performBack}
      />
    )
  }

  override getBody() {
    return (
      <div class="pb-4">
        <PartyProfileCard party={this.props.party} />
        <MobileNumberField controller={this.mobile} class="mx-6" />
      </div>
    )
  }

  override getBottomBar() {
    // The button reads `value` and not `peek()`, so that it follows each change of the number.
    return (
      <BottomButton
        id="confirm"
        hasShadow={false}
        title={getString('confirm')}
        isEnabled={isValidMobileNumber(this.mobile.value)}
        onTap={this.confirm}
      />
    )
  }
}

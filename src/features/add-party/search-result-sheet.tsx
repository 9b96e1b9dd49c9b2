/*
 * Presents the trader found by a number and asks whether he is the one who was meant. A yes sends
 * the addition through PartySubmit, with awaitAddition handling the wait and its failures, and
 * closes the page with true. A no closes it without a value. Callers wait on the promise from
 * openSearchResult and treat anything but true as no addition.
 */
import { CirclePlus } from 'lucide-preact'
import {
  addExistingContactScreenLoadEvent,
  addExistingContactSubmitClickEvent,
} from '../../backend/counterparties/picker-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { addExistingParty } from '../../backend/rest-client/counterparties'
import { getPartyRole } from '../../core/app-preferences'
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { PartyPickerCard } from '../../ui/cards/party-picker-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { awaitAddition } from './party-dialogue'
import { PartySubmit } from './party-submit'

interface Props {
  trader: UserAgentModel
  /** The number by which he was found. */
  mobileNumber: string
  /**
   * Goes into the load event only; the addition is the same either way.
   */
  isAddedFromPhonebook: boolean
}

/** Shows who is registered with a number, and makes him a counterparty if he is the one who was meant. */
class AddPartySearchResultScreen extends BaseScreen<Props> {
  /**
   * The sender must hand on the key it is given, since PartySubmit supplies it for the change
   * being sent.
   */
  private readonly addition = new PartySubmit((key) =>
    addExistingParty({ add_as_role: getPartyRole(), cp_id: this.props.trader.userId }, key),
  )

  override onScreenReady() {
    addExistingContactScreenLoadEvent(this.props.isAddedFromPhonebook)
  }

  private readonly add = async () => {
    const { mobileNumber, trader } = this.props
    const { userId } = trader
    addExistingContactSubmitClickEvent('yes', userId)
    // The userId goes along with the number so that a later lookup in PartySubmit counts only this
    // trader as the one added. When nothing comes back, the page stays open and the button can be
    // tapped again.
    if (!(await awaitAddition(this.addition.run({ mobileNumber, userId })))) return
    // The page is closed before the feedback dialog is asked for, so the caller already has its
    // answer on the way.
    this.context?.close(true)
    showFeedbackDialog('PARTY_ADDED', 'party')
  }

  /**
   * The caller gets undefined: the number sheet then returns the focus to its field, and the phone
   * book page stays open.
   */
  private readonly decline = () => {
    addExistingContactSubmitClickEvent('no', this.props.trader.userId)
    this.context?.close()
  }

  override getToolBar() {
    return <ToolBar title={getString('labelTextAddNewContact')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <>
        <p class="subTitle1_16ptBold mb-2 bg-ground px-4 py-3 text-ink">{getString('found_matching_number_message')}</p>
        <PartyPickerCard party={this.props.trader} />
      </>
    )
  }

  override getBottomBar() {
    return (
      <div class="flex flex-col gap-3 p-4 pb-[max(16px,env(safe-area-inset-bottom))]">
        <PrimaryButton
          id="add_this_contact"
          isBinding
          title={getString('add_this_contact')}
          icon={<CirclePlus size={20} />}
          onTap={this.add}
        />
        <SecondaryButton
          id="looking_for_someone_else"
          title={getString('looking_for_someone_else')}
          class="border border-green-dark px-1 text-balance text-green-dark tracking-normal"
          onTap={this.decline}
        />
      </div>
    )
  }
}

/** True once he has become a counterparty. */
export const openSearchResult = (props: Props) => pageStack.open<true>(<AddPartySearchResultScreen {...props} />).closed

/*
 * Asks for a last confirmation of the chosen party before the caller's onConfirm runs. The user's
 * own role settles the title and the event names, while the party's role settles the note under
 * the profile card. The screen changes nothing itself: the button reports the tap and passes
 * control to the caller.
 */
import { Info } from 'lucide-preact'
import { getAddressInBrackets } from '../../backend/records/district'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { PartyProfileCard } from '../../ui/cards/party-profile-card'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

interface Props {
  party: UserAgentModel
  onConfirm: () => unknown
}

/** Shows once more whom the trader is about to name as the other side of a booking. */
export class TruckPartyScreen extends BaseScreen<Props> {
  /**
   * Read once, when the screen is built. The other side is the opposite of the user's own: 'la'
   * gives 'buyer', and any other role gives 'loader'.
   */
  private readonly side = getUserRoleEnum() === 'la' ? 'buyer' : 'loader'

  override onScreenReady() {
    sendGlobalEvent(`app_truck_${this.side}_confirm_screen`, 'PAGE_LOAD')
  }

  /**
   * The event goes out before onConfirm, so it is sent even if that fails. The result is returned,
   * so that the button receives a promise if the caller gives one.
   */
  private readonly confirm = () => {
    sendGlobalEvent(`app_truck_${this.side}_confirm_submit`, 'CLICK')
    return this.props.onConfirm()
  }

  override getToolBar() {
    const title = this.side === 'buyer' ? 'confirm_buyer' : 'confirm_supplier'
    return <ToolBar title={getString(title)} onBack={this.performBack} />
  }

  override getBody() {
    // The note goes by the role of the party and not by `side`. A party with the role 'la' gets
    // the supplier's note, any other the buyer's.
    const { party } = this.props
    return (
      <>
        <PartyProfileCard party={party} writePlace={getAddressInBrackets} />
        <TextWithIcon
          title={getString(party.role === 'la' ? 'confirm_note_supplier_lbl' : 'confirm_note_buyer_lbl')}
          icon={<Info size={16} class="shrink-0" />}
          isIconAtTop
          class="body2_14ptRegular m-4 gap-2 rounded bg-ground p-3 text-ink-soft"
        />
      </>
    )
  }

  override getBottomBar() {
    return <BottomButton id="submit" title={getString('confirm')} isBinding onTap={this.confirm} />
  }
}

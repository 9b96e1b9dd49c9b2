/*
 * Draws the page of one counterparty and joins it to its controller, which holds the party, what
 * is due and the reminder. On mounting, the screen listens to the controller's happenings; when it
 * is ready, it reloads the party. The answer comes back as a new value that the tool bar and the
 * body read, or as a happening that closes the page or starts a payment. A party handed over by
 * the opener is there from the start, so the bar can name him before the load has ended.
 */
import { profileLoadEvent, profileShareClickEvent } from '../../backend/counterparties/picker-events'
import { isVirtualAccountVisible, type UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import type { PartyDetailsProps } from '../../navigation/party-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { getString } from '../../texts/localization'
import { MissingNumberHint } from '../../ui/cards/missing-number-hint'
import { PartyProfileCard } from '../../ui/cards/party-profile-card'
import { ShareButton } from '../../ui/cards/share-button'
import { VirtualAccountCard } from '../../ui/cards/virtual-account'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { PageProgress } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { BalanceCard } from './balance-card'
import { addPayment } from './dealings'
import { PartyActions } from './party-actions'
import { PartyCardToShare } from './party-card-to-share'
import { PartyDetailsController } from './party-details-controller'
import { PartyTabs } from './party-tabs'

/** One counterparty: who he is, what is due, and all that the two have done together. */
export class PartyDetailsScreen extends BaseScreen<PartyDetailsProps> {
  /**
   * The controller keeps the props of this moment, so later props don't reach it.
   */
  private readonly controller = new PartyDetailsController(this.props)

  override componentDidMount() {
    super.componentDidMount()
    const { unknown, paymentWanted, followNews } = this.controller
    // followNews gives back one function that ends both of its listeners, so it joins the other
    // two here. leave, pay and followNews are arrow functions and can be handed on without losing
    // their object.
    this.untilGone(unknown.listen(this.leave), paymentWanted.listen(this.pay), followNews())
  }

  override onScreenReady() {
    void this.controller.party.reload()
    profileLoadEvent()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private readonly leave = (message: string) => {
    // An empty message gives way to the general text. The controller emits only while it has no
    // party, so a refused reload of one already shown doesn't close the page.
    showToast(message || getString('someWentWrong'))
    this.context?.close()
  }

  /** He may have begun something else before the counterparty was there, or gone back. */
  private readonly pay = (party: UserAgentModel) => {
    if (this.context) whenInFront(this.context, () => addPayment(party))
  }

  private getTitle({ isManagedClient }: UserAgentModel) {
    // Comes before the role, so a managed client has the same title for either kind of trader.
    if (isManagedClient) return getString('managedClient')
    return getString(getUserRoleEnum() === 'la' ? 'labelCAProfile' : 'labelLAProfile')
  }

  override getToolBar() {
    // Until a party is there, the bar has neither title nor share button.
    const party = this.controller.party.value.value
    return (
      <ToolBar
        title={party && this.getTitle(party)}
        onBack={this.performBack}
        actions={
          party && (
            <ShareButton
              id="share_party"
              title={getString('share')}
              drawing={<PartyCardToShare party={party} />}
              onTap={profileShareClickEvent}
            />
          )
        }
      />
    )
  }

  private readonly drawParty = (party: UserAgentModel) => {
    const { controller } = this
    // isVirtualAccountVisible must go on implying that virtualAccount is there, because the card
    // below takes it with an exclamation mark.
    return (
      <>
        <PartyProfileCard party={party} />
        <PartyActions party={party} isPaymentDue={controller.isPaymentDue.value} />
        {party.hasInvalidNumber && (
          <div class="flex justify-end bg-white">
            <MissingNumberHint party={party} />
          </div>
        )}
        <BalanceCard party={party} controller={controller} />
        {isVirtualAccountVisible(party) && (
          <div class="mb-1">
            <VirtualAccountCard account={party.virtualAccount!} kind="supplier" />
          </div>
        )}
        <PartyTabs party={party} />
      </>
    )
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller.party} skeleton={<PageProgress />}>
        {this.drawParty}
      </LoadStateView>
    )
  }
}

import { signal } from '@preact/signals'
import { followParties } from '../../backend/counterparties/party-news'
import { pickerProfileSelectEvents, pickerTabsPageEvents } from '../../backend/counterparties/picker-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import type { PartyPickerProps } from '../../navigation/party-intents'
import { getString } from '../../texts/localization'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { NothingFound } from '../../ui/lists/notice-view'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EmptyCounterparties } from '../../ui/pictures/empty-counterparties'
import { AddPartyButton, CounterpartyList, getEmptyMessage } from './counterparty-list'
import { CounterpartyListController } from './counterparty-list-controller'

/** The one screen on which a counterparty is picked, for every feature. */
export class PartyPickerScreen extends BaseScreen<PartyPickerProps> {
  private readonly controller = new CounterpartyListController(this.props.screenKey)
  private readonly search = new BarSearch({ delay: 500, onSearchQuery: this.controller.onSearchQuery })
  /** For an order he is marked, and can still be seen after the way back to this step. */
  private readonly selectedId = this.props.screenKey === 'order_party_picker' ? signal('') : undefined

  override componentDidMount() {
    super.componentDidMount()
    const { parties } = this.controller
    this.untilGone(followParties(parties), parties.addedTo.listen(this.showEverybody))
  }

  override onScreenReady() {
    void this.controller.parties.reload()
    pickerTabsPageEvents(this.props.screenKey, this.props)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.dropPendingSearch()
  }

  /** Whoever was just added isn't hidden by a search. */
  private readonly showEverybody = () => {
    this.controller.forgetSearch()
    this.search.cancelSearch()
  }

  private readonly onPickerSelected = (party: UserAgentModel, position: number) => {
    const { screenKey, onAgentSelected } = this.props
    if (this.selectedId && party.hasInvalidNumber) return this.controller.addNumber(party)
    if (party.isManagedClient) return openManagedClientCallSheet()
    if (this.selectedId) this.selectedId.value = party.userId
    pickerProfileSelectEvents(party, screenKey, position, this.props)
    if (onAgentSelected) onAgentSelected(party)
    else this.context?.close(party)
  }

  private get title() {
    const isBuyer = this.controller.role === 'ca'
    switch (this.props.screenKey) {
      case 'order_party_picker':
        return getString('labelAddNewOrder')
      case 'unsettled_order':
        return getString(isBuyer ? 'select_supplier_to_pay' : 'select_buyer_to_record')
      default:
        return getString(isBuyer ? 'ezorvi_select_loader' : 'select_buyer')
    }
  }

  override getToolBar() {
    const { role, voice } = this.controller
    return (
      <ToolBar
        title={this.title}
        onBack={this.performBack}
        search={this.search}
        searchHint={getString(role === 'ca' ? 'search_loaders' : 'search_buyers')}
        voice={getVoiceSearchView(AppPreferences.isPartyPickerVoiceSearchEnabled, {
          controller: voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  override getBody() {
    return (
      <CounterpartyList
        controller={this.controller}
        selectedId={this.selectedId}
        onTap={this.onPickerSelected}
        empty={<NothingFound picture={<EmptyCounterparties />} message={getEmptyMessage(this.controller)} />}
      />
    )
  }

  override getFloatingActionButton() {
    const { total, state } = this.controller.parties
    return (total.value > 0 || state.value === 'empty') && <AddPartyButton controller={this.controller} />
  }
}

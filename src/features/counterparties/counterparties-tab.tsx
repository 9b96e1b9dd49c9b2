/*
 * Lists the parties a trader deals with and narrows them by search and filter. The search lives in
 * the controller and the bar, the filter in a signal here and in a saved copy, and showEverybody
 * clears them all together. It runs when the screen is ready, on each return to the tab and when a
 * party is added. Changes made elsewhere reach the list through the listeners set up on mounting.
 */
import { signal } from '@preact/signals'
import { Funnel, Users } from 'lucide-preact'
import {
  type FilterModel,
  getFilterCount,
  removeSavedFilter,
  saveFilter,
} from '../../backend/counterparties/counterparty-filter'
import { followParties } from '../../backend/counterparties/party-news'
import {
  filterClickEvent,
  pickerProfileSelectEvents,
  pickerTabsPageEvents,
} from '../../backend/counterparties/picker-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import type { HomeTabProps } from '../../navigation/home-intents'
import { filterScreenIntent, partyDetailsIntent } from '../../navigation/party-intents'
import { getString } from '../../texts/localization'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { EmptyView } from '../../ui/lists/empty-view'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { EmptyCounterparties } from '../../ui/pictures/empty-counterparties'
import { AddPartyButton, CounterpartyList, getAddPartyTitle, getEmptyMessage } from './counterparty-list'
import { CounterpartyListController } from './counterparty-list-controller'

const screenKey = 'dashboard_agents_tab'

/** The tab in which a trader finds those with whom he trades. */
export class CounterpartiesTab extends BaseScreen<HomeTabProps> {
  protected override readonly ownsPage = false
  private readonly controller = new CounterpartyListController(screenKey)
  /**
   * Has to stand below the controller: fields are set in order, and this one reads the
   * controller's handler.
   */
  private readonly search = new BarSearch({ onSearchQuery: this.controller.onSearchQuery })
  private readonly filter = signal<FilterModel>({})

  override componentDidMount() {
    super.componentDidMount()
    const { parties } = this.controller
    // What these calls return goes to untilGone, which ties the listeners to the life of the tab.
    this.untilGone(
      this.props.shownAgain.listen(this.showAgain),
      followParties(parties),
      parties.addedTo.listen(this.showEverybody),
    )
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.dropPendingSearch()
    // The saved filter lies outside this component and would otherwise outlast it.
    removeSavedFilter()
  }

  override onScreenReady() {
    // A filter that an earlier run has left behind goes too.
    this.showEverybody()
    void this.controller.parties.reload()
    pickerTabsPageEvents(screenKey)
  }

  /**
   * The search is kept by both the controller and the bar, the filter by both the signal and the
   * saved copy. Clearing only one of a pair would leave the tool bar showing something other than
   * what the list is narrowed by.
   */
  private readonly showEverybody = () => {
    this.controller.forgetSearch()
    this.search.cancelSearch()
    this.filter.value = {}
    removeSavedFilter()
  }

  /** Each visit begins with everybody, and brings what is new. */
  private readonly showAgain = () => {
    const { parties } = this.controller
    // Read before showEverybody, after which it would be false in every case.
    const wasNarrowed = this.isNarrowed
    this.showEverybody()
    // A narrowed list holds the wrong rows for everybody, so it is loaded anew at once; a full one
    // may stay and is only marked as expired.
    if (wasNarrowed) void parties.reload()
    else parties.expire()
    pickerTabsPageEvents(screenKey)
    // Only then does the tab lie in front, where it can be scrolled.
    requestAnimationFrame(() => this.scrollToTop())
  }

  /**
   * Reads the filter through value, so the tool bar and the body, which use this while drawing,
   * follow its changes.
   */
  private get isNarrowed() {
    return this.controller.picker.searchText !== '' || getFilterCount(this.filter.value) > 0
  }

  private readonly filterOnClick = async () => {
    const { parties } = this.controller
    // With no parties at all there is nothing to filter. If a search or filter caused the
    // emptiness, the filter must still open, or it could not be loosened.
    if (parties.state.peek() === 'empty' && !this.isNarrowed) return showToast(getString('filterNotAppliedOnEmptyPage'))
    filterClickEvent()
    const filter = await filterScreenIntent(this.filter.peek())
    // Coming back without a filter leaves the present one and the list as they are. An empty
    // filter object is a result and does get applied.
    if (!filter) return
    this.filter.value = filter
    // The reload is given no filter, so it has to be set and saved before.
    saveFilter(filter)
    await parties.reload()
  }

  private readonly openParty = (party: UserAgentModel, position: number) => {
    partyDetailsIntent({ partyId: party.userId, party })
    pickerProfileSelectEvents(party, screenKey, position)
  }

  override getToolBar() {
    const { role, voice, parties } = this.controller
    const isBuyer = role === 'ca'
    // Only a buyer sees a count. With 12 parties it is 12; a search or filter that finds nobody
    // gives 0; an empty list that was not narrowed, or a first load with a total of 0, gives none.
    const hasCount = isBuyer && (parties.total.value > 0 || (parties.state.value === 'empty' && this.isNarrowed))
    return (
      <ToolBar
        leading={<Users size={24} strokeWidth={1.5} class="mr-1 ml-3 shrink-0" />}
        title={getString(isBuyer ? 'loaders' : 'verified_buyers')}
        titleCount={hasCount ? parties.total.value : undefined}
        search={this.search}
        searchHint={getString(isBuyer ? 'search_loaders' : 'search_buyers')}
        voice={getVoiceSearchView(AppPreferences.isCounterPartyVoiceSearchEnabled, {
          controller: voice,
          onResult: this.search.hear,
        })}
        actions={
          <ToolBarAction
            icon={<Funnel size={24} strokeWidth={1.5} />}
            label={getString('filter')}
            id="filter"
            count={getFilterCount(this.filter.value)}
            onTap={this.filterOnClick}
          />
        }
      />
    )
  }

  override getBody() {
    const { controller } = this
    // The video is for those who have no parties yet, not for a search or filter without a match.
    const hasVideo = AppPreferences.enableEmptyStateFeature && !this.isNarrowed
    return (
      <CounterpartyList
        controller={controller}
        onTap={this.openParty}
        empty={
          <EmptyView
            picture={<EmptyCounterparties />}
            message={getEmptyMessage(controller)}
            text={getAddPartyTitle(controller)}
            onTap={controller.openPhoneBook}
            video={hasVideo ? UserConfigSingleton.getCounterPartyEmptyConfig() : undefined}
          />
        }
      />
    )
  }

  override getFloatingActionButton() {
    // The comparison matters: a bare total of 0 before && would itself be drawn as a "0".
    return this.controller.parties.total.value > 0 && <AddPartyButton controller={this.controller} />
  }
}

/*
 * Lets a trader search, by typing or by voice, and mark commodities, then closes with the marked
 * ones as its result. Texts go from the search bar to the controller, whose search state decides
 * between skeleton, message and list. The choice lives in the controller, apart from the rows, and
 * the bottom button hands it back.
 */
import { AppPreferences } from '../../core/app-preferences'
import type { CommodityPickerProps } from '../../navigation/commodity-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { VoiceSearchController } from '../../platform/voice-search'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { CommodityPickerList, CommodityPickerShimmer } from '../../ui/lists/commodity-picker-list'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPickerController } from './commodity-picker-controller'

/** The one screen on which commodities are chosen, for every feature. */
export class CommodityPickerScreen extends BaseScreen<CommodityPickerProps> {
  private readonly controller = new CommodityPickerController(this.props)
  private readonly voice = new VoiceSearchController()

  private readonly search = new BarSearch({
    delay: 500,
    onSearchQuery: (text) => {
      this.controller.search(text, this.voice.hasResult)
      // Cleared once it is reported, or a text typed after a spoken one would count as spoken too.
      this.voice.hasResult = false
    },
  })

  /**
   * An arrow function, because it is handed to the button as a bare callback and still needs its
   * this.
   */
  private readonly submit = () => this.context?.close(this.controller.submit())

  override componentWillMount() {
    // The event goes out unless the opener passes false; leaving the prop out means true.
    const { screen, triggerCommoditySelectEvent = true } = this.props
    if (triggerCommoditySelectEvent) sendGlobalEvent('app_commodities_select', 'CLICK', { screen })
  }

  override onScreenReady() {
    // Asked for directly, because the controller's search would take an empty text for unchanged
    // and send nothing.
    void this.controller.commodities.getCommodityList()
    sendGlobalEvent('app_commodities_screen', 'PAGE_LOAD', { screen: this.props.screen })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // A text typed just before leaving would otherwise still be sent when its wait ends.
    this.controller.dropPending()
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString(this.props.isSingleSelection ? 'select_commodity' : 'select_commodities')}
        onBack={this.performBack}
        search={this.search}
        searchHint={getString('searchCommodity')}
        voice={getVoiceSearchView(AppPreferences.isCommodityPickerVoiceSearchEnabled, {
          controller: this.voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  override getBody() {
    // The empty message depends on the text searched for: with one, the commodity isn't available;
    // without one, there is no data at all.
    const { commodities, choice } = this.controller
    return (
      <LoadStateView
        source={commodities}
        skeleton={<CommodityPickerShimmer />}
        empty={
          <p class="subTitle1_16ptBold flex min-h-full items-center justify-center p-8 text-center">
            {getString(commodities.searchText.value ? 'search_commodity_not_available' : 'noDataAvailable')}
          </p>
        }
      >
        {(categories) => <CommodityPickerList categories={categories} choice={choice} />}
      </LoadStateView>
    )
  }

  override getBottomBar() {
    const { commodities, choice, buttonTitle } = this.controller
    // During a new search, or after one that failed or found nothing, the button is gone even if
    // commodities are still marked. It returns with the next list.
    if (commodities.state.value !== 'ready') return null
    return (
      <BottomButton
        id="btnContinue"
        title={buttonTitle}
        isEnabled={choice.selectedCommodities.value.length > 0}
        onTap={this.submit}
      />
    )
  }
}

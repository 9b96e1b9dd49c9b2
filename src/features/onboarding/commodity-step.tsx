/*
 * Lets a newcomer mark the commodities he deals in, saves them and leads on to the location step.
 * Taps change a choice kept by this screen; the shared onboarding record is touched only when he
 * continues, and the next step opens only if the save gives a result. Typed and spoken searches
 * both end in one query handler, which reloads the list. A timer brings up a hint for whoever has
 * marked nothing.
 */
import { signal } from '@preact/signals'
import { CommodityChoice } from '../../backend/commodity-choice'
import { CommoditySearch } from '../../backend/commodity-search'
import { AppPreferences } from '../../core/app-preferences'
import { languageSheetIntent } from '../../navigation/language-intents'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { VoiceSearchController } from '../../platform/voice-search'
import { currentLanguage, getString } from '../../texts/localization'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { CommodityPickerList, CommodityPickerShimmer } from '../../ui/lists/commodity-picker-list'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { NothingFound } from '../../ui/lists/notice-view'
import { BarSearch } from '../../ui/pages/bar-search'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import { OnboardingController } from './onboarding-controller'
import { OnboardingHeader } from './onboarding-header'
import { OnboardingStep } from './onboarding-step'
import { CommoditiesPicture } from './pictures'

/** A newcomer who has marked nothing by then is shown where to tap. */
const untilToolTip = 5000

const source = { screen: 'onboarding' }

/** The fourth step: in what the trader deals. */
export class CommodityStep extends OnboardingStep {
  protected readonly screen = 'onboarding_commodity_selection'
  private readonly commodities = new CommoditySearch()
  /**
   * Starts from what the record already holds, so a trader who comes back finds his earlier marks.
   */
  private readonly choice = new CommodityChoice(this.user.businessItems)
  /**
   * The names as they were at the last submit, or on arrival before any. They let the submit event
   * show old and new side by side.
   */
  private previousNames = this.choice.names
  private readonly voice = new VoiceSearchController()
  private readonly isToolTipVisible = signal(false)
  private toolTipTimer?: ReturnType<typeof setTimeout>

  private readonly search = new BarSearch({
    onSearchQuery: (text) => {
      // An emptied search is no search worth an event, but the list below is still loaded anew.
      if (text)
        sendGlobalEvent('app_commodities_search', 'CLICK', {
          ...source,
          commodity: text,
          is_voice_search: this.voice.hasResult ? 'Yes' : 'No',
        })
      // Cleared after the event has read it. Otherwise a query typed after a spoken one would also
      // be reported as voice.
      this.voice.hasResult = false
      void this.commodities.getCommodityList(text)
    },
  })

  override onScreenReady() {
    sendGlobalEvent('app_commodities_select', 'CLICK', source)
    void this.commodities.getCommodityList()
    // Called by hand so that the first showing reports its page load just as a later return does.
    this.onResume()
    this.toolTipTimer = setTimeout(this.checkIfNeedToShowToolTip, untilToolTip)
    prefetchStep('location')
  }

  override onResume() {
    sendGlobalEvent('app_commodities_screen', 'PAGE_LOAD', source)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // The timer outlives the screen unless it is stopped, and would then run its check for a step
    // that is gone.
    clearTimeout(this.toolTipTimer)
  }

  private readonly checkIfNeedToShowToolTip = () => {
    // Decided when the timer fires, not when it is set: with no marks after five seconds the hint
    // appears, with one it stays away.
    this.isToolTipVisible.value = this.choice.selectedIds.peek().size === 0
  }

  /**
   * Runs in the capture phase of the list's wrapper, so the hint goes before the tapped item
   * handles the click, whatever that item does with the event.
   */
  private readonly hideToolTip = () => {
    this.isToolTipVisible.value = false
  }

  override onBackPressedManual() {
    // The first back press closes an open search. Only when there was none to cancel does it leave
    // the step.
    if (!this.search.cancelSearch()) this.goBackTo('name')
  }

  private readonly changeLanguage = async () => {
    const before = currentLanguage.peek()
    await languageSheetIntent(this.screen)
    // The sheet may be closed without a change, and then no request is made. After a change the
    // list is fetched again for the new language.
    if (currentLanguage.peek() !== before) void this.commodities.getCommodityList()
  }

  /**
   * The order matters: the event needs the old names before they are replaced, and the record must
   * hold the new items before it is saved.
   */
  private readonly goOn = async () => {
    const { names } = this.choice
    sendGlobalEvent('app_commodities_submit', 'CLICK', {
      ...source,
      new_commodity: names,
      prev_commodity: this.previousNames,
    })
    this.previousNames = names
    // The spread hands over an array of its own, so later taps in the list can't alter the record
    // behind its back.
    OnboardingController.edit({ businessItems: [...this.choice.selectedCommodities.peek()] })
    // Without a result the trader stays here with his marks, and may tap again.
    if (!(await this.save.run())) return
    sendGlobalEvent('app_location', 'CLICK', source)
    openStep('location')
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getToolBar() {
    return (
      <OnboardingBar
        screen={this.screen}
        onBack={this.performBack}
        hasShadow={this.isScrolled.value}
        onLanguageTap={this.changeLanguage}
        search={this.search}
        searchHint={getString('searchCommodity')}
        voice={getVoiceSearchView(AppPreferences.isOnBoardingSearchEnabled, {
          controller: this.voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  private emptyView() {
    // Tells a search that matched nothing from a list that came back empty without any search.
    return this.commodities.searchText.value ? (
      <div data-testid="tvNotAvailable">
        <NothingFound message={getString('search_commodity_not_available')} />
      </div>
    ) : (
      <NothingFound message={getString('noDataAvailable')} />
    )
  }

  override getStep() {
    return (
      <>
        {!this.search.isOpen.value && (
          <OnboardingHeader
            picture={<CommoditiesPicture />}
            title={getString('textSelectCommodities')}
            textSubHeader={getString('textCanSelectMultipleCommodities')}
          />
        )}
        <div onClickCapture={this.hideToolTip}>
          <LoadStateView source={this.commodities} skeleton={<CommodityPickerShimmer />} empty={this.emptyView()}>
            {(categories) => (
              <CommodityPickerList
                categories={categories}
                choice={this.choice}
                isNumbered
                showToolTip={this.isToolTipVisible.value}
              />
            )}
          </LoadStateView>
        </div>
      </>
    )
  }

  override getBottomBar() {
    // Reads `value` and not `peek()`, so the button follows each mark: off at none, on from the
    // first.
    return this.continueButton(this.goOn, this.choice.selectedIds.value.size > 0)
  }
}

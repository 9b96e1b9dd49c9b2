/*
 * Joins the search for commodities to the choice made among them. Texts pass through search, which
 * waits for a pause before it asks, while taps change the choice directly, so a new search leaves
 * what is chosen alone. submit reports the choice and hands it to the opener.
 */
import { CommodityChoice } from '../../backend/commodity-choice'
import { CommoditySearch } from '../../backend/commodity-search'
import type { CommodityPickerProps } from '../../navigation/commodity-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'

const untilSearch = 400

/** Finds commodities and keeps what the trader has marked among them. */
export class CommodityPickerController {
  readonly commodities = new CommoditySearch()
  readonly choice: CommodityChoice
  private readonly previousNames: string
  private searchText = ''
  private pendingSearch?: ReturnType<typeof setTimeout>

  constructor(private readonly props: CommodityPickerProps) {
    const { isSingleSelection, preSelectedItem, preSelectedItemsList } = props
    // With a single choice and nothing preselected this stays undefined, not a list holding
    // undefined.
    const preSelected = isSingleSelection ? preSelectedItem && [preSelectedItem] : preSelectedItemsList
    this.choice = new CommodityChoice(preSelected, isSingleSelection)
    // Read before the first tap, since submit reports the names from before beside the new ones.
    this.previousNames = this.choice.names
  }

  readonly search = (text: string, isSpoken: boolean) => {
    if (text)
      sendGlobalEvent('app_commodities_search', 'CLICK', {
        screen: this.props.screen,
        commodity: text,
        is_voice_search: isSpoken ? 'Yes' : 'No',
      })
    // An unchanged text would only restart the wait. The empty text counts as the first one, so it
    // asks for nothing at the start.
    if (text === this.searchText) return
    this.searchText = text
    this.dropPending()
    this.pendingSearch = setTimeout(this.commodities.getCommodityList, untilSearch, text)
  }

  /**
   * Stops only a search still waiting; a request already sent goes on.
   */
  readonly dropPending = () => clearTimeout(this.pendingSearch)

  get buttonTitle() {
    const count = this.choice.selectedCommodities.value.length
    if (this.choice.isSingleSelection) return getString('continue').toUpperCase()
    if (count === 0) return getString('select_commodity')
    return fill(getString(count === 1 ? 'select_commodity_one' : 'select_commodity_other'), count).toUpperCase()
  }

  /** What the opener receives. */
  submit() {
    sendGlobalEvent('app_commodities_submit', 'CLICK', {
      screen: this.props.screen,
      new_commodity: this.choice.names,
      prev_commodity: this.previousNames,
    })
    return this.choice.selectedCommodities.peek()
  }
}

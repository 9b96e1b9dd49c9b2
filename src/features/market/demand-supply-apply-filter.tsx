/*
 * Edits a draft of the feed's filter and hands the draft back on closing. Every picker, clear
 * button and check box goes through `change`, which puts a new object into the `filter` signal,
 * and the rows are drawn from that signal. The filter in the props is left as it came and serves
 * for comparison when deciding whether the button is enabled. A commodity can be held in two ways,
 * as a picked list or as a bare name, and picking from the list drops the name.
 */
import { signal } from '@preact/signals'
import { Info } from 'lucide-preact'
import { type FeedFilter, getFilterCount, switches } from '../../backend/market/feed-filter'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getCityName, getDisplayAddress } from '../../backend/records/district'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import type { FeedFilterProps } from '../../navigation/market-intents'
import { locationPickerIntent } from '../../navigation/place-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { CheckBox } from '../../ui/fields/check-box'
import { ChoiceRow, ChosenCommodity, ChosenPlace } from '../../ui/fields/choice-row'
import { ClearButton } from '../../ui/fields/clear-button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

const screen = 'ds_feed_filter'

/**
 * The default makes a switch that was never touched count as off, so undefined and false both give
 * 'no'.
 */
const toWord = (isOn = false) => (isOn ? 'yes' : 'no')

/** Narrows the market's feed. The page closes with the filter when it is applied, with nothing otherwise. */
export class DemandSupplyApplyFilter extends BaseScreen<FeedFilterProps> {
  /**
   * Begins as the very object from the props. It must be replaced and not altered in place, or the
   * caller's filter would change before anything is applied.
   */
  private readonly filter = signal<FeedFilter>(this.props.filter)

  override onScreenReady() {
    sendGlobalEvent('app_ds_feed_filter_screen', 'PAGE_LOAD')
  }

  private change(choice: FeedFilter) {
    // Keys in `choice` win even when their value is undefined, which is how a part is cleared: `{
    // location: undefined }` removes the place and keeps the rest. The new object is also what
    // makes the signal notify its readers.
    this.filter.value = { ...this.filter.peek(), ...choice }
  }

  /** Only a filter that narrows the feed, or no longer does, is worth applying. */
  private get canBeApplied() {
    // The second count lets a filter be taken away: opened with one condition that is then
    // cleared, the counts are 0 and 1 and the button works. With 0 and 0 there is nothing to apply
    // or to undo.
    const { kind, filter } = this.props
    return getFilterCount(kind, this.filter.value) > 0 || getFilterCount(kind, filter) > 0
  }

  private readonly chooseCommodities = async () => {
    const preSelectedItemsList = this.filter.peek().commodities
    const commodities = await commodityPickerScreenIntent(false, screen, { preSelectedItemsList })
    // No answer or an empty pick leaves the draft alone. A real pick must also clear
    // `commodityName`, because `commodityRows` shows the name before the list and would hide what
    // was picked.
    if (commodities?.length) this.change({ commodities, commodityName: undefined })
  }

  private removeCommodity({ id }: CommodityPickerModel) {
    // Taking away the last commodity leaves an empty list, not undefined. `commodityRows` treats
    // both as nothing chosen.
    this.change({ commodities: this.filter.peek().commodities?.filter((other) => other.id !== id) ?? [] })
  }

  private readonly chooseLocation = async () => {
    sendGlobalEvent('app_location', 'CLICK', { screen })
    const before = this.filter.peek().location
    const location = await locationPickerIntent({
      sourceScreen: screen,
      previousLocationText: before && getDisplayAddress(before),
      previousLocation: before,
    })
    // Leaving the picker without a place keeps the earlier one; only the clear button removes it.
    if (location) this.change({ location })
  }

  private readonly apply = () => {
    // Comes first, so that without a connection no event is sent and the page stays open with the
    // draft intact.
    if (tellIfOffline('noInternetConnection')) return
    const filter = this.filter.peek()
    // These defaults serve the event only. An empty list joins to '', so `||` falls back to the
    // bare name; two picked commodities are reported as both names with a comma between them. Both
    // switches are reported, although the page shows just the one that belongs to its kind.
    const { commodities = [], commodityName = '', location, withGuarantee, withPhotos } = filter
    sendGlobalEvent('app_ds_feed_filter_apply', 'CLICK', {
      commodity_name: commodities.map((commodity) => getCommodityName(commodity)).join(', ') || commodityName,
      location: location ? getDisplayAddress(location) : 'null',
      payment_guarantee: toWord(withGuarantee),
      commodity_photo: toWord(withPhotos),
    })
    // Closes with the draft itself, so parts that were left out stay undefined for the receiver
    // instead of becoming the event's defaults.
    this.context?.close(filter)
  }

  override getToolBar() {
    return <ToolBar title={getString('applyFilter')} onBack={this.performBack} />
  }

  private commodityRows() {
    const { commodities = [], commodityName } = this.filter.value
    // The bare name takes precedence over the list and has only a clear button. Once it is
    // cleared, any commodities still in the draft appear.
    if (commodityName)
      return (
        <div class="flex items-center gap-4">
          <ClearButton id="ivCancel" of={commodityName} onTap={() => this.change({ commodityName: undefined })} />
          <span class="subTitle1_16ptRegular wrap-anywhere text-ink">{commodityName}</span>
        </div>
      )
    // Undefined, not an empty element, because `getBody` also uses this result to choose between
    // the words for changing and for selecting.
    if (commodities.length === 0) return undefined
    return (
      <ul class="flex w-full flex-col gap-4">
        {commodities.map((commodity) => (
          <li key={commodity.id} class="flex items-center gap-4">
            <ChosenCommodity
              commodity={commodity}
              onTap={this.chooseCommodities}
              onRemove={() => this.removeCommodity(commodity)}
            />
          </li>
        ))}
      </ul>
    )
  }

  override getBody() {
    const { location } = this.filter.value
    const { kind } = this.props
    // The key of the filter's switch for this kind. The single check box reads and writes through
    // it, so its title below must match the switch that `switches` gives for the same kind.
    const name = switches[kind]
    const commodityRows = this.commodityRows()
    return (
      <div class="px-4 pb-4">
        <ChoiceRow
          id="select_commodity"
          title={getString('commodity')}
          action={getString(commodityRows ? 'change' : 'selectCommodity')}
          onTap={this.chooseCommodities}
        >
          {commodityRows}
        </ChoiceRow>
        <ChoiceRow
          id="select_location"
          title={getString('location')}
          action={getString(location ? 'change' : 'selectLocation')}
          onTap={this.chooseLocation}
        >
          {location && (
            <>
              <ClearButton
                id="tap_cancel_location"
                of={getCityName(location)}
                onTap={() => this.change({ location: undefined })}
              />
              <ChosenPlace location={location} />
            </>
          )}
        </ChoiceRow>
        <div class="border-line border-b py-2">
          <CheckBox
            id="cb_guarantee_image_tag"
            title={getString(kind === 'SUPPLY' ? 'commoditiesWithPhotos' : 'paymentGuarantee')}
            isSelected={this.filter.value[name] === true}
            onChanged={(isOn) => this.change({ [name]: isOn })}
            class="subTitle1_16ptMedium text-ink"
          />
        </div>
        <TextWithIcon
          title={getString('theMoreSelectiveMsg')}
          icon={<Info size={16} strokeWidth={1.5} class="mt-px shrink-0" />}
          isIconAtTop
          class="caption12ptRegular mt-4 gap-2 text-ink-soft"
        />
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton id="btn_apply_filter" title={getString('apply')} isEnabled={this.canBeApplied} onTap={this.apply} />
    )
  }
}

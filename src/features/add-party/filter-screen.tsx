/*
 * Edits a working copy of the counterparty filter and gives it back only when it is applied. The
 * signal starts with the filter from the props; the two cards, the pickers and the remove buttons
 * all write to it through change, and getBody draws from it. apply reports the current value and
 * closes the page with it. The opener's own object stays as it was, because change builds a new
 * one each time.
 */
import { signal } from '@preact/signals'
import type { FilterModel } from '../../backend/counterparties/counterparty-filter'
import { filterScreenLoads, filterSubmitEvent } from '../../backend/counterparties/picker-events'
import { getCityName } from '../../backend/records/district'
import { getUserRoleEnum } from '../../core/app-preferences'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { locationPickerForFilterIntent } from '../../navigation/place-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { ChoiceRow, ChosenCommodity, ChosenPlace } from '../../ui/fields/choice-row'
import { ClearButton } from '../../ui/fields/clear-button'
import { SelectionCard } from '../../ui/fields/selection-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

const screen = 'agent_filter'

interface Props {
  filter: FilterModel
}

/** Narrows the list of counterparties. The page closes with the filter when it is applied, with nothing otherwise. */
export class FilterScreen extends BaseScreen<Props> {
  private readonly filter = signal(this.props.filter)

  override onScreenReady() {
    filterScreenLoads()
  }

  /**
   * Lays the given fields over the current ones, so a field given as undefined is cleared while a
   * field left out is kept: change({ commodity: undefined }) drops the commodity but not the
   * location or the payment choice.
   */
  private change(choice: FilterModel) {
    this.filter.value = { ...this.filter.peek(), ...choice }
  }

  private readonly chooseCommodity = async () => {
    const preSelectedItem = this.filter.peek().commodity
    // The picker may answer with nothing, hence the empty array. The commodity is then undefined
    // and the earlier choice stands; removing it is left to onRemove.
    const [commodity] = (await commodityPickerScreenIntent(true, screen, { preSelectedItem })) ?? []
    if (commodity) this.change({ commodity })
  }

  private readonly chooseLocation = async () => {
    sendGlobalEvent('app_location', 'CLICK', { screen })
    const location = await locationPickerForFilterIntent(getUserRoleEnum(), false)
    // Leaving the picker without a place keeps the one chosen before.
    if (location) this.change({ location })
  }

  private readonly apply = () => {
    // One snapshot goes both to the event and to the opener, so what is reported is what is
    // applied.
    const filter = this.filter.peek()
    filterSubmitEvent(filter)
    this.context?.close(filter)
  }

  override getToolBar() {
    return <ToolBar title={getString('filter')} onBack={this.performBack} />
  }

  /**
   * The payment choice has three states: true, false, and undefined for no restriction. The strict
   * comparison matters, since a mere test for falsehood would mark the "no due" card when nothing
   * is chosen. With true chosen, a tap on the first card gives undefined and a tap on the second
   * gives false.
   */
  private dueCard(title: string, paymentDue: boolean, id: string) {
    const isSelected = this.filter.value.paymentDue === paymentDue
    return (
      <SelectionCard
        id={id}
        title={title}
        isSelected={isSelected}
        onTap={() => this.change({ paymentDue: isSelected ? undefined : paymentDue })}
      />
    )
  }

  override getBody() {
    const { commodity, location } = this.filter.value
    return (
      <div class="px-4 pt-6 pb-4">
        <h2 class="subTitle1_16ptMedium mb-3 text-ink">{getString('balance_due_filter_heading')}</h2>
        <div class="grid grid-cols-2 gap-3">
          {this.dueCard(getString('txtFilterDue'), true, 'payment_due')}
          {this.dueCard(getString('txtFilterNoDue'), false, 'no_payment_due')}
        </div>
        <div class="mt-6 border-line border-t">
          <ChoiceRow
            id="select_commodity"
            title={getString('commodity')}
            action={getString(commodity ? 'txtChangeCommodity' : 'select_commodity')}
            onTap={this.chooseCommodity}
          >
            {commodity && (
              <ChosenCommodity
                commodity={commodity}
                onTap={this.chooseCommodity}
                onRemove={() => this.change({ commodity: undefined })}
              />
            )}
          </ChoiceRow>
          <ChoiceRow
            id="select_location"
            title={getString('location')}
            action={getString(location ? 'txtChangeLocation' : 'selectLocation')}
            onTap={this.chooseLocation}
          >
            {location && (
              <>
                <ClearButton
                  id="remove_location"
                  of={getCityName(location)}
                  onTap={() => this.change({ location: undefined })}
                />
                <ChosenPlace location={location} />
              </>
            )}
          </ChoiceRow>
        </div>
      </div>
    )
  }

  override getBottomBar() {
    return <BottomButton id="applyFilter" title={getString('applyFilter')} onTap={this.apply} />
  }
}

import { CircleAlert, CircleDot, MapPin } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getAddressInBrackets } from '../../backend/records/district'
import { writeTruckWeight } from '../../backend/trucks/truck-booking'
import type { TruckVariant } from '../../backend/trucks/truck-variant'
import { getDay } from '../../core/dates'
import { showToast } from '../../core/messages'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import {
  bookedTruckIntent,
  type NewTruckProps,
  returnToTruckList,
  type TruckPlaceProps,
  truckPlaceIntent,
} from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { formatString } from '../../texts/fill'
import { getString, type TextKey } from '../../texts/localization'
import { writeDay } from '../../texts/written-days'
import { BottomButton } from '../../ui/buttons/button'
import { ChoiceChip } from '../../ui/buttons/choice-chip'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { ChoiceRow } from '../../ui/fields/choice-row'
import { DateField } from '../../ui/fields/date-field'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { withLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { NewTruckController } from './new-truck-controller'

const notices = { failed: 'truckNotBooked', unsure: 'truckMayBeBooked', created: 'truck_booked' } as const

const Section = ({ title, children }: { title: TextKey; children: ComponentChildren }) => (
  <section>
    <h2 class="subTitle1_16ptMedium mb-3 text-ink">{getString(title)}</h2>
    {children}
  </section>
)

const VariantShimmer = () => (
  <div class="grid grid-cols-4 gap-2">
    {Array.from({ length: 12 }, (_, index) => (
      <Shimmer key={index} class="h-8 rounded-full" />
    ))}
  </div>
)

const ends = {
  source: { title: 'sourceLocation', prompt: 'add_source_location', id: 'tvSourceLoc', Icon: CircleDot },
  destination: {
    title: 'destinationLocation',
    prompt: 'add_destination_location',
    id: 'tvDestinationLoc',
    Icon: MapPin,
  },
} as const

const tellCalendar = () => {
  sendGlobalEvent('app_truck_details_date', 'CLICK')
  sendGlobalEvent('app_truck_details_date_popup', 'PAGE_LOAD')
}

/** Has a truck come: for which goods, how large, when, from where to where. */
export class NewTruckScreen extends BaseScreen<NewTruckProps> {
  private readonly controller = new NewTruckController(this.props.config)
  private stopWatching?: () => void

  override onScreenReady() {
    const { controller } = this
    void controller.load()
    this.stopWatching = controller.watch()
    sendGlobalEvent('app_truck_details_screen', 'PAGE_LOAD', {
      screen: this.props.screen,
      current_date: controller.isTruckFreeToday.peek() ? 'yes' : 'no',
    })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.stopWatching?.()
    this.controller.leave()
  }

  override onForeground() {
    this.controller.renewFirstDay()
  }

  private readonly chooseCommodity = async () => {
    const { commodity } = this.controller
    const options = { preSelectedItem: commodity.peek() }
    const [chosen] = (await commodityPickerScreenIntent(true, 'truck_booking', options)) ?? []
    if (chosen) commodity.value = chosen
  }

  private readonly choosePlace = async (side: TruckPlaceProps['side']) => {
    const place = this.controller.places[side].peek()
    sendGlobalEvent('app_location', 'CLICK', {
      screen: 'truck_booking',
      location_type: side,
      edit: place ? 'yes' : 'no',
    })
    const chosen = await truckPlaceIntent({ side, place })
    if (chosen) this.controller.choosePlace(side, chosen)
  }

  private readonly book = async () => {
    const { controller } = this
    if (controller.state.peek() === 'new') sendGlobalEvent('app_truck_details_submit', 'CLICK', controller.getDetails())
    const outcome = await withLoader(controller.book())
    if (outcome?.status === 'done') bookedTruckIntent(outcome.value.logisticsId)
    // Whatever else has happened is said at the head of the page.
    else if (outcome?.status === 'offline') showToast(getString('noInternetMessage'))
    else if (outcome?.status === 'refused' && outcome.message) showToast(outcome.message)
  }

  /** Whether a truck was booked of which nobody could tell, he sees in his list. */
  override onBackPressed() {
    if (this.controller.state.peek() === 'new') super.onBackPressed()
    else returnToTruckList()
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('truck_booking')} onBack={this.performBack} />
        <CreationStrip notice={this.controller.notice.value} texts={notices} id="truck_state" />
      </>
    )
  }

  private commodity() {
    const commodity = this.controller.commodity.value
    return (
      <ChoiceRow
        id="cvCommodity"
        title={getString('select_commodity')}
        action={getString(commodity ? 'change' : 'labelAddCommodity')}
        onTap={this.chooseCommodity}
      >
        {commodity && (
          <>
            <CommodityPicture commodity={commodity} size={64} />
            <span class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{getCommodityName(commodity)}</span>
          </>
        )}
      </ChoiceRow>
    )
  }

  private readonly drawVariants = (variants: readonly TruckVariant[]) => (
    <div class="flex flex-wrap gap-2">
      {variants.map((variant) => (
        <ChoiceChip
          key={variant.id}
          id="viewChip"
          isSelected={variant.id === this.controller.variant.value?.id}
          onTap={() => {
            this.controller.variant.value = variant
          }}
        >
          {writeTruckWeight(variant.weight, variant.weightUnit)}
        </ChoiceChip>
      ))}
    </div>
  )

  private date() {
    const { date, firstDay, isTruckFreeToday } = this.controller
    const first = getDay(firstDay.value)
    return (
      <Section title="select_truck_loading_date">
        <div onClick={tellCalendar} onChange={() => sendGlobalEvent('app_truck_details_date_submit', 'CLICK')}>
          <DateField
            id="etDate"
            date={date}
            first={firstDay.value}
            labelText={getString('select_date')}
            write={(day) => writeDay(day, { month: 'short', separator: '-' })}
          />
        </div>
        {first && !isTruckFreeToday.value && (
          <TextWithIcon
            title={formatString(getString('available_date_after'), writeDay(first, { month: 'short' }))}
            icon={<CircleAlert size={16} class="shrink-0 text-amber-dark" />}
            class="caption12ptRegular mt-2 gap-2 text-ink-soft"
          />
        )}
      </Section>
    )
  }

  private place(side: TruckPlaceProps['side']) {
    const { places, unserved } = this.controller
    const place = places[side].value
    const { title, prompt, id, Icon } = ends[side]
    return (
      <div class="flex gap-3">
        <Icon size={20} strokeWidth={1.5} class="mt-4.5 shrink-0 text-blue-bright" />
        <div class="min-w-0 flex-1">
          <ChoiceRow
            id={id}
            title={getString(title)}
            action={getString(place ? 'change' : prompt)}
            onTap={() => this.choosePlace(side)}
          >
            {place && (
              <span class="flex min-w-0 flex-col gap-2">
                <span class="subTitle1_16ptRegular wrap-anywhere text-ink">{getAddressInBrackets(place)}</span>
                {unserved.value === side && (
                  <TextWithIcon
                    title={getString('truck_booking_unavailable')}
                    icon={<CircleAlert size={16} class="mt-0.5 shrink-0" />}
                    isIconAtTop
                    class="caption12ptRegular gap-2 text-red"
                  />
                )}
              </span>
            )}
          </ChoiceRow>
        </div>
      </div>
    )
  }

  override getBody() {
    const { state, variants } = this.controller
    return (
      <div inert={state.value !== 'new'} class="flex flex-col gap-6 px-4 pt-1 pb-6 inert:opacity-60">
        {this.commodity()}
        <Section title="select_truck_weight">
          <LoadStateView
            source={variants}
            skeleton={<VariantShimmer />}
            empty={<p class="body2_14ptRegular text-ink-soft">{getString('noDataAvailable')}</p>}
          >
            {this.drawVariants}
          </LoadStateView>
        </Section>
        {this.date()}
        <Section title="select_locations">
          {this.place('source')}
          {this.place('destination')}
        </Section>
      </div>
    )
  }

  override getBottomBar() {
    const { state, isComplete } = this.controller
    return (
      <BottomButton
        id="btnContinue"
        title={getString(state.value === 'new' ? 'submit' : 'try_again').toUpperCase()}
        isEnabled={isComplete.value}
        isBinding
        onTap={this.book}
      />
    )
  }
}

/*
 * Draws the fields of the truck form, each a function component that reads the signals of the one
 * controller it is given and so renders again when they change. Goods and weight are written
 * straight into their signals, and the date signal is handed to the date field as it is. A place
 * goes through choosePlace instead, because a new place may also lift the warning that no trucks
 * go there. Pickers for goods and places are awaited, and when they bring nothing back the earlier
 * choice stays.
 */
import { CircleAlert, CircleDot, MapPin } from 'lucide-preact'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getAddressInBrackets } from '../../backend/records/district'
import { writeTruckWeight } from '../../backend/trucks/truck-booking'
import { getDay } from '../../core/dates'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { type TruckPlaceProps, truckPlaceIntent } from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { writeDay } from '../../texts/written-days'
import { ChoiceChip } from '../../ui/buttons/choice-chip'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { ChoiceRow } from '../../ui/fields/choice-row'
import { DateField } from '../../ui/fields/date-field'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { Shimmer } from '../../ui/skeletons/shimmer'
import type { NewTruckController } from './new-truck-controller'

interface Props {
  controller: NewTruckController
}

/** Which goods the truck is to take. */
export const CommodityChoice = ({ controller: { commodity } }: Props) => {
  const chosen = commodity.value
  // The picker answers with a list, of which the first entry is taken. No answer at all is read as
  // an empty list, so picked is undefined and the commodity keeps its value.
  const choose = async () => {
    const [picked] = (await commodityPickerScreenIntent(true, 'truck_booking', { preSelectedItem: chosen })) ?? []
    if (picked) commodity.value = picked
  }
  return (
    <ChoiceRow
      id="cvCommodity"
      title={getString('select_commodity')}
      action={getString(chosen ? 'change' : 'labelAddCommodity')}
      onTap={choose}
    >
      {chosen && (
        <>
          <CommodityPicture imageUrl={chosen.imageUrl} isCircular size={64} />
          <span class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{getCommodityName(chosen)}</span>
        </>
      )}
    </ChoiceRow>
  )
}

/**
 * Twelve chips in four columns make three rows, which hold the space while the weights are
 * loading.
 */
const VariantShimmer = () => (
  <div class="grid grid-cols-4 gap-2">
    {Array.from({ length: 12 }, (_, index) => (
      <Shimmer key={index} class="h-8 rounded-full" />
    ))}
  </div>
)

/** How much it is to take. */
export const WeightChoice = ({ controller: { variants, variant } }: Props) => (
  <LoadStateView
    source={variants}
    skeleton={<VariantShimmer />}
    empty={<p class="body2_14ptRegular text-ink-soft">{getString('noDataAvailable')}</p>}
  >
    {(offered) => (
      <div class="flex flex-wrap gap-2">
        {offered.map((one) => (
          <ChoiceChip
            key={one.id}
            id="viewChip"
            isSelected={one.id === variant.value?.id}
            onTap={() => {
              // The whole variant is kept, not just its id: the controller takes id and weight
              // from it for the wish, and weightInKg for events. The chips compare ids, so the
              // mark survives if the list is read again and holds new objects.
              variant.value = one
            }}
          >
            {writeTruckWeight(one.weight, one.weightUnit)}
          </ChoiceChip>
        ))}
      </div>
    )}
  </LoadStateView>
)

/**
 * Hangs on the element around the date field and hears clicks that bubble up from it. A click
 * there is taken as opening the calendar, which is why the click and the popup are told together.
 */
const tellCalendar = () => {
  sendGlobalEvent('app_truck_details_date', 'CLICK')
  sendGlobalEvent('app_truck_details_date_popup', 'PAGE_LOAD')
}

/**
 * Runs on the change event that bubbles up from the date field. The day itself isn't passed on
 * here; the controller's watch reports it to the back end.
 */
const tellDay = () => sendGlobalEvent('app_truck_details_date_submit', 'CLICK')

/** On which day it is to come. */
export const DayChoice = ({ controller: { date, firstDay, isFreeToday } }: Props) => {
  // The hint below needs a real day to write, so it is left out if none can be read from the text.
  // It is also left out when the first day is today: with today the 12th and a first day of the
  // 14th it names the 14th.
  const first = getDay(firstDay.value)
  return (
    <>
      <div onClick={tellCalendar} onChange={tellDay}>
        <DateField
          id="etDate"
          date={date}
          first={firstDay.value}
          labelText={getString('select_date')}
          write={(day) => writeDay(day, { month: 'short', separator: '-' })}
        />
      </div>
      {first && !isFreeToday.value && (
        <TextWithIcon
          title={fill(getString('available_date_after'), writeDay(first, { month: 'short' }))}
          icon={<CircleAlert size={16} class="shrink-0 text-amber-dark" />}
          class="caption12ptRegular mt-2 gap-2 text-ink-soft"
        />
      )}
    </>
  )
}

/**
 * The fixed texts, test id and icon of each side. The const assertion keeps the text keys as
 * literals, so that getString can check them.
 */
const sides = {
  source: { title: 'sourceLocation', prompt: 'add_source_location', id: 'tvSourceLoc', Icon: CircleDot },
  destination: {
    title: 'destinationLocation',
    prompt: 'add_destination_location',
    id: 'tvDestinationLoc',
    Icon: MapPin,
  },
} as const

/** Where it is to set out, or to arrive. */
export const PlaceChoice = ({ controller, side }: Props & Pick<TruckPlaceProps, 'side'>) => {
  const place = controller.places[side].value
  // Icon keeps its capital because JSX takes a lowercase tag for a plain HTML element.
  const { title, prompt, id, Icon } = sides[side]
  const choose = async () => {
    // Made before the picker opens, so edit tells whether a place was there at the tap, not
    // whether one was chosen afterwards.
    const facts = { screen: 'truck_booking', location_type: side, edit: place ? 'yes' : 'no' }
    sendGlobalEvent('app_location', 'CLICK', facts)
    const chosen = await truckPlaceIntent({ side, place })
    // Writing to the place signal directly would leave unserved set, and with it the warning and
    // the withheld wish.
    if (chosen) controller.choosePlace(side, chosen)
  }
  return (
    <div class="flex gap-3">
      <Icon size={20} strokeWidth={1.5} class="mt-4.5 shrink-0 text-blue-bright" />
      <div class="min-w-0 flex-1">
        <ChoiceRow id={id} title={getString(title)} action={getString(place ? 'change' : prompt)} onTap={choose}>
          {place && (
            <span class="flex min-w-0 flex-col gap-2">
              <span class="subTitle1_16ptRegular wrap-anywhere text-ink">{getAddressInBrackets(place)}</span>
              {controller.unserved.value === side && (
                <TextWithIcon
                  title={getString('truck_booking_unavailable')}
                  icon={<CircleAlert size={16} class="shrink-0" />}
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

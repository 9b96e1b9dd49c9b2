/*
 * Joins the choice of a place with the question whether trucks go there. choose() puts the place
 * into the picker and starts the check, isServed is derived from both, and submit() gives the
 * place out only while isServed is true. Answers may come late, so choose() looks at the current
 * selection again before it reports anything.
 */
import { batch, computed } from '@preact/signals'
import { LocationPickerController } from '../../backend/places/location-picker-controller'
import { LogisticsCheck } from '../../backend/places/logistics-check'
import { getDisplayAddress } from '../../backend/records/district'
import type { LocationModel } from '../../backend/records/location-model'
import type { TruckPlaceProps } from '../../navigation/truck-intents'
import { type EventMap, sendGlobalEvent } from '../../platform/analytics'

const getNames = (place: LocationModel | undefined) => [
  place?.cityName.default_lang ?? 'null',
  place?.stateName.default_lang ?? 'null',
]

/** The place where a truck sets out or arrives. It counts once the back end has said that trucks go there. */
export class TruckPlaceController {
  /** What every event says. */
  readonly facts: EventMap
  readonly picker: LocationPickerController
  readonly check = new LogisticsCheck()
  /** Those near the phone are looked for only where he has a place already, his own as a rule. */
  readonly hasPlaces = computed(() => {
    // Any of the three shows that a search has begun. Before that all are unset, and the screen
    // leaves the list out.
    const { isLoading, failure, value } = this.picker.places
    return isLoading.value || failure.value !== undefined || value.value !== undefined
  })
  readonly isServed = computed(
    () => this.picker.selectedLocation.value !== undefined && this.check.value.value?.isAllowed === true,
  )

  constructor(private readonly opener: TruckPlaceProps) {
    this.facts = { screen: 'truck_booking', location_type: opener.side }
    this.picker = new LocationPickerController(this.facts)
  }

  /**
   * Without a place from the opener nothing is checked or searched. With one, both start side by
   * side and neither is awaited.
   */
  readonly open = () => {
    const { place } = this.opener
    if (!place) return
    void this.choose(place)
    void this.picker.places.getNearbyLocation()
  }

  readonly choose = async (place: LocationModel) => {
    const { picker, check } = this
    // Must be read before setLocation replaces it, as the event names the old place next to the
    // new.
    const previous = picker.selectedLocation.peek()
    const key = this.opener.side === 'source' ? 'source_location_id' : 'target_location_id'
    // The batch holds back signal updates until the new place is set and its check has started, so
    // readers are not told of one without the other. It covers only the synchronous part and hands
    // the promise on.
    const answer = batch(() => {
      picker.setLocation(place)
      return check.validateLogistics({ [key]: place.districtId })
    })
    await answer
    const verdict = check.value.peek()
    const isAnswered = verdict || check.isRefused
    // Nothing is reported for a check that failed, or when another place was chosen during the
    // wait. Places are compared by identity: after Nagpur and then Solan, the answer for Nagpur
    // ends here.
    if (!isAnswered || picker.selectedLocation.peek() !== place) return
    const [prev_city, prev_state] = getNames(previous)
    const [new_city, new_state] = getNames(place)
    sendGlobalEvent('app_location_select', 'CLICK', {
      ...this.facts,
      type: picker.type,
      prev_city,
      prev_state,
      new_city,
      new_state,
      error: verdict?.isAllowed ? 'no' : 'yes',
    })
  }

  /** The choice, once he is done. */
  readonly submit = () => {
    const place = this.picker.selectedLocation.peek()
    // Checked here as well, so a call that does not come through the button's enabled state gets
    // no unserved place either.
    if (!place || !this.isServed.peek()) return undefined
    const { place: previous } = this.opener
    this.picker.sendSubmitEvents(place, previous ? getDisplayAddress(previous, 'en') : 'null')
    return place
  }
}

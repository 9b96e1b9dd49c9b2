import { signal } from '@preact/signals'
import type { Outcome } from '../../core/outcome'
import { type EventMap, sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getDisplayAddress } from '../records/district'
import type { LocationModel } from '../records/location-model'
import { PlaceSearch } from './place-search'

/** The search field of a screen on which a place is picked, and the choice. */
export class LocationPickerController {
  readonly searchText = signal('')
  readonly selectedLocation = signal<LocationModel | undefined>(undefined)
  readonly places: PlaceSearch
  private lastSearchText = ''

  /** `eventMap` is what each of the screen's events says, such as `screen`; `find` looks up what is typed. */
  constructor(
    private readonly eventMap: EventMap,
    find?: (text: string) => Promise<Outcome<readonly LocationModel[]>>,
  ) {
    this.places = new PlaceSearch(find)
  }

  /** How the choice was found, as events name it. */
  get type() {
    return this.places.isAutoDetected ? 'auto' : 'manual'
  }

  /** Call it after every edit of the text. The chosen place is given up, since the text no longer names it. */
  readonly search = (text: string) => {
    this.selectedLocation.value = undefined
    if (text === this.lastSearchText && !this.places.failure.peek()) return
    this.lastSearchText = text
    if (!tellIfOffline()) sendGlobalEvent('app_location_search', 'CLICK', { ...this.eventMap, location: text })
    void this.places.search(text)
  }

  readonly clear = () => {
    this.selectedLocation.value = undefined
    this.searchText.value = ''
  }

  readonly setLocation = (location: LocationModel) => {
    this.selectedLocation.value = location
    this.searchText.value = getDisplayAddress(location)
  }

  /** Tells what was chosen, and in place of which earlier text. */
  sendSubmitEvents(location: LocationModel, previousLocation: string | undefined) {
    const eventMap = { ...this.eventMap, type: this.type }
    sendGlobalEvent('app_location_submit', 'CLICK', {
      ...eventMap,
      prev_location: previousLocation,
      new_location: getDisplayAddress(location, 'en'),
      location: null,
    })
    sendGlobalEvent('app_location_state', 'BACKEND', {
      ...eventMap,
      state: location.stateName.default_lang ?? 'null',
    })
  }
}

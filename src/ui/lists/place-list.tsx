import { effect } from '@preact/signals'
import { CircleCheck, MapPin } from 'lucide-preact'
import { Component } from 'preact'
import type { PlaceSearch } from '../../backend/places/place-search'
import { getCityName, getStateName } from '../../backend/records/district'
import type { LocationModel } from '../../backend/records/location-model'
import { isOnline } from '../../core/connection'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { whenInFront } from '../../navigation/when-in-front'
import { hideSoftKeyboard } from '../../platform/keyboard'
import type { PositionRefusal } from '../../platform/position'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { askForLocation } from '../overlays/location-services-dialog'
import { ProgressRing } from '../overlays/progress-bar'
import { showWayToSettings } from '../overlays/way-to-settings'
import { RetryRow } from './load-state-view'
import { NothingFound } from './notice-view'

interface Props {
  places: PlaceSearch
  onTap: (place: LocationModel) => void
  /** Is marked; the pins of the others turn grey. */
  chosen: LocationModel | undefined
  rowId?: (place: LocationModel, index: number) => string
}

const rowIdByPosition = (_: LocationModel, index: number) => `cvLocItem_${index}`

/** Says what the list holds: what is near, or how much a search has found. */
const Heading = ({ places }: { places: PlaceSearch }) => {
  const isLoading = places.isLoading.value
  const count = isLoading ? 0 : places.value.value?.length
  // Without his position nothing is near.
  if (places.isNearby.value && !isLoading && !count) return null
  return (
    <h2 class="subTitle2_14ptMedium flex items-center gap-2 px-4 py-3 text-ink-soft">
      {places.isNearby.value
        ? getString('yourNearbyLocation')
        : `${getString('searchResults')} ${count ? `(${count})` : ''}`}
      {isLoading && <ProgressRing class="size-2.5 border-2 text-green" />}
    </h2>
  )
}

/**
 * The places near the phone, or those that a search has found. It asks for the position once more when the trader
 * didn't want to share it, and goes on by itself when the connection is back.
 */
export class PlaceList extends Component<Props> {
  static override contextType = PageContext
  declare context: AnyPage | undefined
  private stopWatching?: () => void

  override componentDidMount() {
    const { places } = this.props
    const stopListening = places.positionRefused.listen((refusal) => {
      if (this.context) whenInFront(this.context, () => this.explainPosition(refusal))
    })
    const stopEffect = effect(() => {
      if (isOnline.value && places.failure.peek()?.reason === 'offline') void places.retry()
    })
    this.stopWatching = () => {
      stopListening()
      stopEffect()
    }
  }

  override componentWillUnmount() {
    this.stopWatching?.()
  }

  private readonly explainPosition = async (refusal: PositionRefusal) => {
    if (!(await askForLocation())) return
    if (refusal === 'deniedForGood') await showWayToSettings(getString('textShareLocation'), MapPin)
    void this.props.places.getNearbyLocation()
  }

  private readonly choose = (place: LocationModel) => {
    void hideSoftKeyboard()
    this.props.onTap(place)
  }

  private row(place: LocationModel, index: number) {
    const { chosen, rowId = rowIdByPosition } = this.props
    const isChosen = chosen === place || (place.districtId !== '' && chosen?.districtId === place.districtId)
    return (
      <li key={place.districtId || index}>
        <Pressable
          id={rowId(place, index)}
          class={`flex w-full items-center gap-4 px-4 py-3 text-left ${isChosen ? 'bg-green-soft' : 'bg-white'}`}
          isSelected={isChosen}
          onTap={() => this.choose(place)}
        >
          <MapPin
            size={24}
            strokeWidth={1.5}
            class={`shrink-0 ${chosen && !isChosen ? 'text-line-strong' : 'text-green'}`}
          />
          <span class="min-w-0 flex-1">
            <span class="subTitle1_16ptMedium block text-ink">{getCityName(place)}</span>
            <span class="caption12ptRegular block text-ink-soft">{getStateName(place)}</span>
          </span>
          {isChosen && <CircleCheck size={24} strokeWidth={1.5} class="shrink-0 text-green" />}
        </Pressable>
      </li>
    )
  }

  override render({ places }: Props) {
    const found = places.value.value
    const failure = places.failure.value
    // Who types without a connection has been told so at once.
    const isFailureShown = failure && (places.isNearbyAsked.value || failure.reason !== 'offline')
    return (
      <section>
        <Heading places={places} />
        {isFailureShown && <RetryRow source={places} />}
        {found?.length === 0 && !places.isLoading.value ? (
          <NothingFound message={getString('noSearchResult')} />
        ) : (
          <ul class="divide-y divide-line">{found?.map((place, index) => this.row(place, index))}</ul>
        )}
      </section>
    )
  }
}

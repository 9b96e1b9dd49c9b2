/*
 * Gathers in signals what a trader chooses for one truck, and derives from them a single wish that
 * stays undefined until everything needed is there. The constructor takes the first possible day
 * from the configuration and the clock; load then starts a renewal of that day, the reading of the
 * weights and the filling in of the trader's own place. These answers may come late, so they leave
 * alone a place or a still possible day that was chosen meanwhile. The function that watch returns
 * has to be called to end its subscriptions.
 */
import { computed, signal } from '@preact/signals'
import { loadOwnProfile } from '../../backend/own-profile'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getCityName, getStateName } from '../../backend/records/district'
import type { LocationModel } from '../../backend/records/location-model'
import { checkTruckDay, getTruckVariants } from '../../backend/rest-client/logistics'
import {
  type CreatedBooking,
  createTruckBookingCreation,
  type TruckWish,
} from '../../backend/trucks/truck-booking-creation'
import { getTruckConfig, type TruckConfig } from '../../backend/trucks/truck-config'
import type { TruckVariant } from '../../backend/trucks/truck-variant'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { formattedDateFromDateTime, getDay, yyyyMMdd } from '../../core/dates'
import { typeCastToInt } from '../../core/json-readers'
import { Loadable } from '../../core/loading/loadable'
import { withDecimal } from '../../core/money'
import { CreationForm } from '../../core/once/creation-form'
import { mapOutcome } from '../../core/outcome'
import type { TruckPlaceProps } from '../../navigation/truck-intents'

type Side = TruckPlaceProps['side']

/**
 * Days in this form sort as text in calendar order, which takeFirstDay relies on when it compares
 * them with <.
 */
const dayOf = (moment: number) => formattedDateFromDateTime(new Date(moment), yyyyMMdd)

/** The one truck that a trader is booking. */
export class NewTruckController extends CreationForm<TruckWish, CreatedBooking> {
  readonly variants = new Loadable(
    async () => mapOutcome(await getTruckVariants(), (variants) => variants.filter(({ isOffered }) => isOffered)),
    { isFixed: true },
  )
  readonly variant = signal<TruckVariant | undefined>(undefined)
  readonly commodity = signal<CommodityPickerModel | undefined>(undefined)
  readonly places = {
    source: signal<LocationModel | undefined>(undefined),
    destination: signal<LocationModel | undefined>(undefined),
  }
  /** The side on which the trader's own place lies, if no trucks go there. */
  readonly unserved = signal<Side | undefined>(undefined)
  /** From when on a truck can be had, in milliseconds: never in the past, however old the configuration is. */
  private readonly firstMoment = signal(0)
  /** yyyy-MM-dd */
  readonly firstDay = computed(() => dayOf(this.firstMoment.value))
  /**
   * Date.now() is no signal, so this is worked out anew when firstDay changes, not when the clock
   * alone moves on.
   */
  readonly isFreeToday = computed(() => this.firstDay.value === dayOf(Date.now()))
  readonly date = signal('')
  protected readonly creation = createTruckBookingCreation()

  constructor(private config: TruckConfig | undefined) {
    super()
    this.takeFirstDay()
  }

  private get toldMoment() {
    return typeCastToInt(this.config?.nextBookingDate)
  }

  private takeFirstDay() {
    // The moment has to be set before the date: firstDay is derived from it, and the subscriber in
    // watch reads it as soon as the date changes. If the 10th was told and it is now 09:00 on the
    // 12th, the moment is 09:00 on the 12th.
    this.firstMoment.value = Math.max(this.toldMoment, Date.now())
    // With the 12th as first day, a chosen 11th moves to the 12th and a chosen 15th stays. The
    // empty text at the start sorts before any day, so it gives way too.
    if (this.date.peek() < this.firstDay.peek() && this.isUnsent) this.date.value = this.firstDay.peek()
  }

  /** Midnight may have passed since the form was looked at, and the first day that was told may be refused by now. */
  readonly renewFirstDay = async () => {
    this.takeFirstDay()
    // While the told moment still lies ahead it holds good, and without one there is nothing to
    // renew, so no request is made.
    if (!this.toldMoment || this.toldMoment > Date.now()) return
    const outcome = await getTruckConfig()
    // After a failed reading the old configuration stays, and so does the day just taken from the
    // clock.
    if (outcome.status !== 'done') return
    this.config = outcome.value
    this.takeFirstDay()
  }

  readonly load = async () => {
    void this.renewFirstDay()
    void this.variants.reload()
    const profile = await loadOwnProfile()
    const side = getUserRoleEnum() === 'la' ? 'source' : 'destination'
    // Checked after the wait, so that a place picked while the profile was loading isn't
    // overwritten; unserved then stays unset as well.
    if (profile.status !== 'done' || !profile.value.district.districtId || this.places[side].peek()) return
    this.places[side].value = profile.value.district
    if (this.config?.isLocationServiceable === false) this.unserved.value = side
  }

  readonly choosePlace = (side: Side, place: LocationModel) => {
    this.places[side].value = place
    if (this.unserved.peek() === side) this.unserved.value = undefined
  }

  /** Nothing until all is chosen. */
  protected readonly wish = computed((): TruckWish | undefined => {
    const { source, destination } = this.places
    const { id: variantId, weight } = this.variant.value ?? {}
    const commodityId = this.commodity.value?.id
    const [sourceId, targetId] = [source.value?.districtId, destination.value?.districtId]
    // Weight is compared with undefined, so a weight of 0 would count as chosen, whereas an empty
    // id doesn't. An unserved place holds the wish back even when all else is chosen.
    if (!variantId || weight === undefined || !commodityId || !sourceId || !targetId || this.unserved.value)
      return undefined
    const { userId } = AppPreferences
    return { userId, variantId, weight, commodityId, sourceId, targetId, dispatchDate: this.date.value }
  })

  readonly isComplete = computed(() => this.wish.value !== undefined)

  /** The back end is told of each day that is chosen, and asked which equal trucks there are. Returns the way to stop. */
  readonly watch = () => {
    // subscribe also calls back at once with the present date, so the day filled in beforehand is
    // reported too.
    const stopDays = this.date.subscribe((day) => {
      // Today's midnight has already passed, so for today the first moment is sent, say 09:00
      // instead of 00:00; for a later day its midnight wins. A text that yields no day counts as 0
      // and also gives the first moment.
      const midnight = getDay(day)?.getTime() ?? 0
      void checkTruckDay(String(Math.max(midnight, this.firstMoment.peek())))
    })
    const stopWishes = this.watchEqual()
    return () => {
      stopDays()
      stopWishes()
    }
  }

  /** As events tell them. */
  readonly getDetails = () => {
    const commodity = this.commodity.peek()
    const [source, destination] = [this.places.source.peek(), this.places.destination.peek()]
    return {
      truck_weight: withDecimal(this.variant.peek()?.weightInKg),
      commodity: commodity && getCommodityName(commodity),
      date: this.date.peek(),
      source_city: source && getCityName(source),
      destination_city: destination && getCityName(destination),
      source_state: source && getStateName(source),
      destination_state: destination && getStateName(destination),
    }
  }

  readonly book = this.send
}

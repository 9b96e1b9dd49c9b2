import { signal } from '@preact/signals'
import type { TruckBooking } from '../../backend/trucks/truck-booking'
import { tellSeenBookings } from '../../backend/trucks/truck-booking-creation'
import type { TruckConfig } from '../../backend/trucks/truck-config'
import { getShownTruckBookings } from '../../backend/trucks/truck-graph-repo'
import { AppPreferences } from '../../core/app-preferences'
import { PagedList } from '../../core/loading/paged-list'
import { whenSeen } from '../../core/loading/when-seen'
import { takeListHint } from './truck-list-hint'

/** The trucks that a trader has booked, in the order of the back end. */
export class TruckListController {
  readonly bookings = new PagedList((page, rowsBefore, isRenewal) => this.loadPage(page, rowsBefore, isRenewal), {
    firstPage: 1,
    keyOf: ({ logisticsId }: TruckBooking) => logisticsId,
    holds: 'truck',
  })
  /** It comes with every page. One that comes without it changes nothing. */
  readonly config = signal<TruckConfig | undefined>(undefined)
  /** The way to the introduction is pointed out. */
  readonly hasHint = signal(false)

  constructor() {
    whenSeen(this.bookings, tellSeenBookings)
  }

  private async loadPage(page: number, rowsBefore: number, isRenewal = false) {
    const outcome = await getShownTruckBookings(page, rowsBefore)
    if (outcome.status !== 'done') return outcome
    const { config } = outcome.value
    if (!config) return outcome
    this.config.value = config
    if (page === 1 && !isRenewal) this.hasHint.value = takeListHint(config.toolTipWindow)
    return outcome
  }

  readonly takeHintAway = () => {
    AppPreferences.isTruckBookingToolTipSelected = true
    this.hasHint.value = false
  }
}

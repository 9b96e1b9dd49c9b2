import { batch, computed, signal } from '@preact/signals'
import { getTruckStanding } from '../../backend/orders/order-standing'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getTruckCounterparty, mergeBookings, type TruckBooking, withParty } from '../../backend/trucks/truck-booking'
import { getAgentCount, getTruckBookingDetails, setTruckCounterparty } from '../../backend/trucks/truck-graph-repo'
import { truckNews } from '../../backend/trucks/truck-news'
import { TruckPaperAppender } from '../../backend/trucks/truck-paper-appender'
import { AppPreferences } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import { Submit } from '../../core/once/submit'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { storedUpload, type UploadFileModel } from '../../core/upload-list'
import { hasFile } from '../../platform/object-store'

/** One truck, and what the trader adds to its booking: who is on the other side, and the transport papers. */
export class TruckDetailsController {
  readonly booking = new Loadable(() => this.load())
  /** How many counterparties he has: without any he adds one, otherwise he selects him. */
  readonly agentCount = new Loadable(getAgentCount)
  readonly images = computed(() => this.booking.value.value?.images.map(storedUpload) ?? [])
  /** Stored, but not attached so far. */
  readonly waitingImages = signal<readonly UploadFileModel[]>([])
  /** He has named the other side on this page. */
  hasNamedParty = false
  private readonly appender: TruckPaperAppender

  constructor(private readonly logisticsId: string) {
    this.appender = new TruckPaperAppender(logisticsId)
  }

  private async load(): Promise<Outcome<TruckBooking>> {
    const answer = await getTruckBookingDetails(this.logisticsId)
    const outcome = mapOutcome(answer, (booking) => mergeBookings(this.booking.value.peek(), booking))
    if (outcome.status === 'done') truckNews.emit(outcome.value)
    if (outcome.status === 'done' && this.canNameParty(outcome.value)) void this.agentCount.reload()
    return outcome
  }

  readonly canNameParty = (booking: TruckBooking) =>
    AppPreferences.logisticCounterPartyAdditionEnabled &&
    !getTruckCounterparty(booking) &&
    getTruckStanding(booking.status)?.kind !== 'bad'

  readonly nameParty = new Submit(async (party: UserAgentModel) => {
    const outcome = await setTruckCounterparty(this.logisticsId, party.userId)
    const booking = this.booking.value.peek()
    if (outcome.status === 'done' && booking) {
      this.hasNamedParty = true
      const named = withParty(booking, party)
      this.booking.change(named)
      truckNews.emit(named)
    } else void this.booking.reload()
    return outcome
  }).run

  /** What he finds again where he picks more. What has arrived, though nobody said so, waits no longer. */
  readonly getWaiting = () => {
    const held = this.booking.value.peek()?.images ?? []
    this.waitingImages.value = this.waitingImages.peek().filter(({ url }) => !hasFile(held, url))
    return this.waitingImages
  }

  /** Takes all papers that he wants to attach: what waited and isn't among them he has removed. */
  readonly attach = new Submit(async (images: readonly UploadFileModel[]): Promise<Outcome<unknown> | undefined> => {
    this.waitingImages.value = images
    if (images.length === 0) return undefined
    const outcome = await this.appender.updateImages(
      images.map(({ url }) => url),
      this.booking.value.peek(),
    )
    if (outcome.status === 'done')
      batch(() => {
        this.booking.change(outcome.value)
        this.waitingImages.value = []
      })
    // It may have papers by now of which nobody could say so.
    else this.booking.keepCurrent()
    return outcome
  }).run
}

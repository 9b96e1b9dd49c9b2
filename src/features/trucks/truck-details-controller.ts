import { batch, computed, signal } from '@preact/signals'
import { getTruckStanding } from '../../backend/orders/order-standing'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getTruckCounterparty, readPickedParty, type TruckBooking } from '../../backend/trucks/truck-booking'
import {
  getAgentCount,
  getTruckBookingDetails,
  setTruckCounterparty,
  setTruckPapers,
} from '../../backend/trucks/truck-graph-repo'
import { truckNews } from '../../backend/trucks/truck-news'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { Loadable } from '../../core/loadable'
import type { Outcome } from '../../core/outcome'
import { Submit } from '../../core/submit'
import { storedUpload, type UploadFileModel } from '../../core/upload-list'

/** One truck, and what the trader adds to its booking: who is on the other side, and the transport papers. */
export class TruckDetailsController {
  readonly booking = new Loadable(() => this.load())
  /** How many counterparties he has: without any he adds one, otherwise he selects him. */
  readonly agentCount = new Loadable(getAgentCount)
  readonly images = computed(() => this.booking.value.value?.images.map(storedUpload) ?? [])
  /** Stored, but not attached so far: he finds them again where he picks more. */
  readonly waitingImages = signal<readonly UploadFileModel[]>([])

  constructor(private readonly logisticsId: string) {}

  private async load(): Promise<Outcome<TruckBooking>> {
    const outcome = await getTruckBookingDetails(this.logisticsId)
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
      const side = getUserRoleEnum() === 'la' ? 'buyer' : 'supplier'
      const named = { ...booking, [side]: readPickedParty(party) }
      this.booking.value.value = named
      truckNews.emit(named)
    } else void this.booking.reload()
    return outcome
  }).run

  /**
   * What is sent takes the place of all papers that the booking has. So those are asked for first: the other side may have
   * added some since.
   */
  readonly attach = new Submit(async (images: readonly UploadFileModel[]): Promise<Outcome<unknown>> => {
    this.waitingImages.value = images
    const latest = await getTruckBookingDetails(this.logisticsId)
    if (latest.status !== 'done') return latest
    const held = latest.value.images
    const added = images.map(({ url }) => url).filter((url) => !held.includes(url))
    const outcome = added.length > 0 ? await setTruckPapers(this.logisticsId, [...added, ...held]) : latest
    if (outcome.status === 'done')
      batch(() => {
        this.booking.value.value = { ...latest.value, images: [...added, ...held] }
        this.waitingImages.value = []
      })
    return outcome
  }).run
}

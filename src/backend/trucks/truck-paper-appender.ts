import { after } from '../../core/after'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { getImageUrl, hasFile, protectFiles } from '../../platform/object-store'
import { changeBooking, mergeBookings, type TruckBooking } from './truck-booking'
import { getTruckBookingDetails, setTruckPapers } from './truck-graph-repo'

/** What was sent so long ago, and isn't there, comes no more. */
const timeToArrive = 12_000

const isAmong = (urls: readonly string[]) => (url: string) => hasFile(urls, url)

/**
 * Attaches papers to one truck. What is sent takes the place of all papers that the booking has, so those are asked for
 * first: the other side may have added some since.
 */
export class TruckPaperAppender {
  /** What was sent last, while nobody knows whether it has arrived. */
  private sent?: { papers: readonly string[]; at: number } | undefined

  constructor(private readonly logisticsId: string) {}

  /**
   * Takes the addresses of the files, and the booking as it is known, and gives that with the files. One at a time: let a
   * `Submit` call it.
   */
  readonly updateImages = async (urls: readonly string[], known?: TruckBooking): Promise<Outcome<TruckBooking>> => {
    for (;;) {
      const answer = await getTruckBookingDetails(this.logisticsId)
      const latest = mapOutcome(answer, (booking) => mergeBookings(known, booking))
      if (latest.status !== 'done') return latest
      // An address that is signed for this visit would soon lead nowhere.
      const held = latest.value.images.map(getImageUrl)
      const added = urls.filter((url) => !hasFile(held, url))
      const images = [...added, ...held]
      if (!this.mayBeReplaced(images, held)) {
        const outcome = added.length > 0 ? await this.send(images, added) : latest
        return mapOutcome(outcome, () => changeBooking(latest.value, { supporting_images: images }))
      }
      await after(1000)
    }
  }

  /** Other papers that are still on their way would take the place of these. */
  private mayBeReplaced(papers: readonly string[], held: readonly string[]) {
    const { sent } = this
    if (!sent || Date.now() > sent.at + timeToArrive) return false
    return !sent.papers.every(isAmong(held)) && !papers.every(isAmong(sent.papers))
  }

  private async send(papers: readonly string[], added: readonly string[]) {
    const letGo = protectFiles(added)
    const at = Date.now()
    const outcome = await setTruckPapers(this.logisticsId, papers)
    if (outcome.status === 'offline') letGo()
    else this.sent = outcome.status === 'done' ? undefined : { papers, at }
    return outcome
  }
}

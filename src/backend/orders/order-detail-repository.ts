import { Creation } from '../../core/creation'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { WishBook } from '../../core/wishes'
import { appendOrderImage, getOrderDetail } from '../rest-client/orders'

interface Image {
  orderId: string
  image_id: string
  url: string
  index: number
}

const batches = new WishBook<readonly Image[]>('order_images')

/** Attaches stored files to one order. However often that is tried, each file is there once. */
export class OrderImageAppender {
  private readonly attached = new Set<string>()
  /** The files that were sent last, while nobody knows whether the order has them. */
  private open: readonly Image[] = []

  constructor(private readonly orderId: string) {}

  /** Takes the addresses of the files. One at a time: let a `Submit` call it. */
  readonly updateImages = async (urls: readonly string[]): Promise<Outcome<void>> => {
    // What is in doubt goes again as the same batch, before others follow.
    const outcome = this.open.length > 0 ? await this.append(this.open) : done(undefined)
    const missing = urls.filter((url) => !this.attached.has(url))
    if (outcome.status !== 'done' || missing.length === 0) return outcome
    const { orderId } = this
    return this.append(missing.map((url, index) => ({ orderId, image_id: crypto.randomUUID(), url, index })))
  }

  private async append(images: readonly Image[]): Promise<Outcome<void>> {
    this.open = images
    const outcome = await this.createBatch().run(images)
    if (outcome.status === 'done') for (const { url } of images) this.attached.add(url)
    const isOver = outcome.status === 'done' || (outcome.status === 'refused' && !outcome.isHearsay)
    if (isOver) this.open = []
    return mapOutcome(outcome, () => undefined)
  }

  private createBatch() {
    const { orderId } = this
    let held = new Set<string>()
    return new Creation<readonly Image[], string>(
      {
        service: 'APP',
        create: async (batch, key) => {
          const images = batch.filter(({ image_id }) => !held.has(image_id))
          return mapOutcome(await appendOrderImage(orderId, { images }, key), () => orderId)
        },
        list: async (images) =>
          mapOutcome(await getOrderDetail(orderId), (order) => {
            held = new Set(order.images.map(({ imageId }) => imageId))
            return images.every(({ image_id }) => held.has(image_id)) ? [orderId] : []
          }),
        idOf: (id) => id,
        isUnique: true,
      },
      batches,
    )
  }
}

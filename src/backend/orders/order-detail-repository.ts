import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { checkPaymentReminder, paymentReminder, paymentReminderMQUser } from '../rest-client/counterparties'
import { appendOrderImage, getOrderDetail } from '../rest-client/orders'
import type { Order } from './order'

/** Attaches stored files to one order. However often that is tried, each file is there once. */
export class OrderImageAppender {
  private readonly imageIds = new Map<string, string>()
  private isUnsure = false

  constructor(private readonly orderId: string) {}

  /** Takes the addresses of the files. One at a time: let a `Submit` call it. */
  readonly updateImages = async (urls: readonly string[]): Promise<Outcome<void>> => {
    const outcome = await this.append(urls)
    return outcome.status === 'unanswered' ? this.append(urls) : outcome
  }

  /** After a failure the order itself tells what it has got. */
  private async append(urls: readonly string[]): Promise<Outcome<void>> {
    let held: Order['images'] = []
    if (this.isUnsure) {
      const order = await getOrderDetail(this.orderId)
      if (order.status !== 'done') return order
      held = order.value.images
    }
    const images = urls
      .map((url, index) => ({ orderId: this.orderId, image_id: this.imageIdOf(url), url, index }))
      .filter(({ image_id, url }) => !held.some((image) => image.imageId === image_id || image.url === url))
    if (images.length === 0) return done(undefined)
    const outcome = await appendOrderImage(this.orderId, { images })
    this.isUnsure = outcome.status !== 'done'
    return outcome
  }

  private imageIdOf(url: string) {
    const id = this.imageIds.get(url) ?? crypto.randomUUID()
    this.imageIds.set(url, id)
    return id
  }
}

/** Whether the buyer may be reminded from now on; nothing when the reply doesn't say. */
const readAllowed = ({ allowed }: { allowed?: unknown }) => (typeof allowed === 'boolean' ? allowed : undefined)

export const checkPaymentReminderStatus = async ({ ca, orderId }: Order) =>
  mapOutcome(await checkPaymentReminder(ca?.userId ?? '', orderId), readAllowed)

/** Asks the buyer to pay an order; for a managed client the operator's desk does it. */
export const sendPaymentReminder = async ({ ca, orderId, isMQOrder }: Order) => {
  const send = isMQOrder ? paymentReminderMQUser : paymentReminder
  const data = { order_id: orderId, cp_id: ca?.userId ?? '' }
  return mapOutcome(await send({ type: 'PAYMENT_REMINDER_ORDER', data }), readAllowed)
}

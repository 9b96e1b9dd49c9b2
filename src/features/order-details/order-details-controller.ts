import { batch, computed, signal } from '@preact/signals'
import { type Debt, PaymentReminder } from '../../backend/counterparties/payment-reminder'
import { changeOrder, isBalancePending, mergeOrders, type Order } from '../../backend/orders/order'
import { OrderImageAppender } from '../../backend/orders/order-detail-repository'
import { lookUpOrder, orderNews } from '../../backend/orders/order-news'
import { withdrawOrder } from '../../backend/orders/order-withdrawal'
import { tellSeenPayments } from '../../backend/payments/payment-creation'
import { getOrderDetail } from '../../backend/rest-client/orders'
import { getUserRoleEnum } from '../../core/app-preferences'
import { Happening } from '../../core/happening'
import { Loadable } from '../../core/loading/loadable'
import { whenSeen } from '../../core/loading/when-seen'
import { Submit } from '../../core/once/submit'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { storedUpload, type UploadFileModel } from '../../core/upload-list'
import type { OrderDetailsProps } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hasFile } from '../../platform/object-store'

const debtOf = ({ ca, orderId, isMQOrder }: Order): Debt => ({
  buyerId: ca?.userId ?? '',
  orderId,
  isManagedClient: isMQOrder,
})

/** What a managed client has sold is paid for once it is approved, and only by its buyer. */
const canBePaid = (order: Order) =>
  isBalancePending(order) && (!order.isMQOrder || (order.status === 'approved' && getUserRoleEnum() === 'ca'))

/** One order: what it says, and what the trader can do about it. */
export class OrderDetailsController {
  readonly order = new Loadable((isRenewal) => this.load(isRenewal))
  /** The back end has no such order for this trader any more, and says so. */
  readonly gone = new Happening<string>()
  /** He has just made the order, and may not read it. */
  readonly hidden = new Happening<void>()
  /** The trader has come here to pay for it. */
  readonly paymentWanted = new Happening<Order>()
  /** He has paid for it while he had it open. That it can't be taken back any more, its next answers may not say yet. */
  readonly isPaid = signal(false)
  readonly reminder = new PaymentReminder()
  private earlyReminderCheck: Promise<boolean> | undefined
  private startsPayment: boolean | undefined
  private isNew: boolean | undefined

  private readonly addedImages = signal<readonly UploadFileModel[]>([])
  private readonly heldImages = computed(() => this.order.value.value?.images.map(({ url }) => storedUpload(url)) ?? [])
  /** Stored, but not attached so far. */
  readonly waitingImages = signal<readonly UploadFileModel[]>([])
  /** What he has just added stands first. */
  readonly images = computed(() => [...this.addedImages.value.filter(this.isMissing), ...this.heldImages.value])
  private readonly appender: OrderImageAppender

  constructor(private readonly opener: OrderDetailsProps) {
    this.appender = new OrderImageAppender(opener.orderId)
    this.startsPayment = opener.startsPayment
    this.isNew = opener.isNew
    whenSeen(this.order, (order, whenRead) => order && tellSeenPayments(order, whenRead))
  }

  readonly open = () => {
    const { order } = this.opener
    this.earlyReminderCheck = order && this.checkReminder(order)
    void this.order.reload()
  }

  /** What is learned of the order on a page above, as when a payment begins. Returns the way to stop. */
  readonly followNews = () =>
    orderNews.listen(({ orderId, order }) => {
      if (order && orderId === this.opener.orderId) this.order.value.value = this.complete(order)
    })

  /** The list from which he comes may have named what the order itself doesn't. */
  private readonly complete = (order: Order) => mergeOrders(this.opener.order, order)

  private async load(isRenewal: boolean): Promise<Outcome<Order>> {
    const { orderId } = this.opener
    // What is said of a new order takes no row out of his lists.
    const answer = await (this.isNew ? getOrderDetail(orderId) : lookUpOrder(orderId))
    const outcome = mapOutcome(answer, this.complete)
    if (outcome.status === 'done') {
      this.isNew = false
      void this.welcome(outcome.value, isRenewal)
      if (this.startsPayment && canBePaid(outcome.value)) this.paymentWanted.emit(outcome.value)
      this.startsPayment = false
    }
    if (outcome.status !== 'refused' || isRenewal) return outcome
    if (this.isNew) this.hidden.emit()
    else this.gone.emit(outcome.message)
    return { status: 'ended' }
  }

  private async welcome(order: Order, isRenewal: boolean) {
    if (!isRenewal)
      sendGlobalEvent('app_orders_details_screen', 'PAGE_LOAD', {
        order_id: this.opener.orderId,
        screen: 'order_detail',
        status: order.status,
        managed_client: order.isMQOrder ? 'Yes' : 'No',
      })
    const isChecked = await this.earlyReminderCheck
    this.earlyReminderCheck = undefined
    if (!isChecked) await this.checkReminder(order)
  }

  /** True when the back end has said something about it. */
  private async checkReminder(order: Order) {
    if (getUserRoleEnum() !== 'la' || !isBalancePending(order)) return false
    return this.reminder.check(debtOf(order))
  }

  /** Whatever is refused is asked of an order that looks different by now: it was paid, cancelled or rejected. */
  private async act<Answer extends Outcome<unknown> | undefined>(request: Promise<Answer>) {
    const outcome = await request
    if (outcome?.status === 'refused') void this.order.reload()
    return outcome
  }

  /** Asks the buyer for his money. */
  readonly remind = (order: Order) => this.act(this.reminder.run(debtOf(order)))

  /** Cancels or rejects the order. */
  readonly withdrawal = new Submit((order: Order) => this.act(withdrawOrder(order)))

  private readonly isMissing = ({ url }: UploadFileModel) => {
    const held = this.heldImages.value.map((image) => image.url)
    return !hasFile(held, url)
  }

  /** What the trader finds again where he picks more. What has arrived, though nobody said so, waits no longer. */
  readonly getWaiting = () => {
    this.waitingImages.value = this.waitingImages.peek().filter(this.isMissing)
    return this.waitingImages
  }

  /** Takes all that he wants to attach: what waited and isn't among them he has removed. */
  readonly attachment = new Submit(
    async (images: readonly UploadFileModel[]): Promise<Outcome<unknown> | undefined> => {
      this.waitingImages.value = images
      if (images.length === 0) return undefined
      const outcome = await this.act(this.appender.updateImages(images.map(({ url }) => url)))
      // It may have photos by now of which nobody could say so.
      this.order.keepCurrent()
      if (outcome.status !== 'done') return outcome
      batch(() => {
        this.waitingImages.value = []
        this.addedImages.value = [...images, ...this.addedImages.peek()]
      })
      const order = this.order.value.peek()
      if (order)
        orderNews.emit({
          orderId: order.orderId,
          order: changeOrder(order, { image_count: this.images.peek().length }),
        })
      return outcome
    },
  )
}

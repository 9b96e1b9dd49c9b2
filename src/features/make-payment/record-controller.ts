import { computed, effect, signal, untracked } from '@preact/signals'
import { lookUpOrder } from '../../backend/orders/order-news'
import { createRecordCreation, type RecordWish } from '../../backend/payments/payment-creation'
import { convertDate, ddMMMyyyy } from '../../core/dates'
import { Submit } from '../../core/submit'
import type { UploadFileModel } from '../../core/upload-list'
import { removeUploadedFile } from '../../platform/object-store'
import type { NewPayment } from './new-payment'

export type PaymentMode = RecordWish['mode']

/** A payment that was made outside the app, while the trader writes it down. */
export class RecordController {
  readonly mode = signal<PaymentMode>('bank')
  /** yyyy-MM-dd, "" until one is picked. */
  readonly date = signal('')
  /** All of them stored. */
  readonly receipts = signal<readonly UploadFileModel[]>([])
  private readonly creation
  private hasBeenSent = false

  constructor(readonly payment: NewPayment) {
    this.creation = createRecordCreation({
      source: payment.opener.source,
      getReceiptUrls: () => this.receipts.peek().map(({ url }) => url),
    })
  }

  /** Once it is no longer `new`, it may exist as it was sent: nothing of it can be changed any more. */
  get state() {
    return this.creation.state
  }

  private readonly wish = computed(
    (): RecordWish => ({
      orderId: this.payment.order.orderId,
      partyId: this.payment.party?.userId ?? '',
      amount: this.payment.amount.value,
      mode: this.mode.value,
      date: this.date.value,
    }),
  )

  /** What has to be said of the payment as it stands now. */
  readonly notice = computed(() => this.creation.getNotice(this.wish.value))

  /** Which equal payments there are is asked while he still reads the last step, and again after each change. */
  readonly watchEqualPayments = () =>
    effect(() => {
      const wish = this.wish.value
      untracked(() => void this.creation.prepare(wish))
    })

  /** 05-Mar-2024 */
  readonly displayDate = computed(() => this.date.value && convertDate(this.date.value, ddMMMyyyy))

  /** Records the payment, or does what is missing of it. */
  readonly record = new Submit(async () => {
    this.hasBeenSent = true
    const outcome = await this.creation.run(this.wish.peek())
    // Mostly the order stands differently by now: whoever shows it learns how.
    if (outcome.status === 'refused') void lookUpOrder(this.payment.order.orderId)
    return outcome
  }).run

  /** The receipts of a payment that was never sent belong to nothing. */
  readonly leave = () => {
    this.creation.leave()
    if (!this.hasBeenSent) for (const { url } of this.receipts.peek()) void removeUploadedFile(url)
  }
}

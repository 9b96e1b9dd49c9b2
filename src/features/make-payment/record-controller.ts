/*
 * Holds what the trader writes down about a payment as signals for mode, date and receipts, and
 * sends it through the inherited form. The computed wish is drawn from the mode and date together
 * with the amount, order and party of the payment handed in. The same signals stand behind the
 * kept fields, so a restored form runs through the same code as a fresh one. Receipts take a way
 * of their own: they aren't in the wish, and the creation asks for their addresses.
 */
import { computed, signal } from '@preact/signals'
import { lookUpOrder } from '../../backend/orders/order-news'
import { askAboutEarlier } from '../../backend/payments/earlier-payment'
import { type CreatedPayment, createRecordCreation, type RecordWish } from '../../backend/payments/payment-creation'
import { convertDate, ddMMMyyyy } from '../../core/dates'
import { KeptFields, keptPhotos } from '../../core/forms/kept-fields'
import { KeptForm, type KeptState } from '../../core/forms/kept-forms'
import { CreationForm } from '../../core/once/creation-form'
import type { UploadFileModel } from '../../core/upload-list'
import type { KeptPayment } from '../../navigation/payment-intents'
import { removeUploadedFile } from '../../platform/object-store'
import type { NewPayment } from './new-payment'

export type PaymentMode = RecordWish['mode']

/** A payment that was made outside the app, while the trader writes it down. */
export class RecordController extends CreationForm<RecordWish, CreatedPayment> {
  readonly mode = signal<PaymentMode>('bank')
  /** yyyy-MM-dd, "" until one is picked. */
  readonly date = signal('')
  /** All of them stored. */
  readonly receipts = signal<readonly UploadFileModel[]>([])
  protected readonly creation
  override readonly kept: KeptForm
  private readonly fields

  constructor(
    readonly payment: NewPayment,
    kept?: KeptPayment,
  ) {
    super()
    // These are the signals themselves and not their values of now, so restoring writes into the
    // fields the page shows, and a later read finds what was entered since.
    this.fields = new KeptFields({
      amount: payment.amountText,
      mode: this.mode,
      date: this.date,
      photos: keptPhotos(this.receipts),
    })
    this.fields.restore(kept ?? {})
    // The content is given as a function, because it has to be gathered when the form is kept and
    // not as it stood in the constructor.
    this.kept = new KeptForm('payment', () => this.getKept(), kept?.key)
    this.creation = createRecordCreation({
      source: payment.opener.source,
      order: payment.order,
      // Asked for only when needed, since receipts are picked long after this runs. `peek` reads
      // them without subscribing whoever asks.
      getReceiptUrls: () => this.receipts.peek().map(({ url }) => url),
    })
  }

  private getKept(): Omit<KeptPayment, keyof KeptState> {
    const { opener, order, due } = this.payment
    return {
      source: opener.source,
      order: { ...order, balanceAmount: String(due), images: [], files: [] },
      ...this.fields.read(),
    }
  }

  protected readonly wish = computed(
    (): RecordWish => ({
      orderId: this.payment.order.orderId,
      partyId: this.payment.party?.userId ?? '',
      amount: this.payment.amount.value,
      mode: this.mode.value,
      date: this.date.value,
    }),
  )

  /** 05-Mar-2024 */
  readonly displayDate = computed(() => this.date.value && convertDate(this.date.value, ddMMMyyyy))

  /** Call it before `record`: nothing when he hasn't said whether he wants another payment like an earlier one. */
  readonly askAboutEarlier = (page: Parameters<typeof askAboutEarlier>[2]) =>
    askAboutEarlier(this.creation, this.wish.peek(), page)

  readonly record = async () => {
    // The outcome can be missing, hence the `?.` below. The order is looked up without waiting, so
    // the caller gets the refusal at once.
    const outcome = await this.send()
    // Mostly the order stands differently by now: whoever shows it learns how.
    if (outcome?.status === 'refused') void lookUpOrder(this.payment.order.orderId)
    return outcome
  }

  /**
   * Removes the stored receipts one by one without waiting for any. The signal keeps its entries,
   * so their addresses lead nowhere afterwards.
   */
  protected override dropFiles() {
    for (const { url } of this.receipts.peek()) void removeUploadedFile(url)
  }
}

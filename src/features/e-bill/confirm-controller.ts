import { type Signal, signal } from '@preact/signals'
import { getBillTotals } from '../../backend/e-bill/e-zorvi-post-model'
import { createOrderCreation } from '../../backend/orders/order-creation'
import type { CreatedOrder, OrderWish } from '../../backend/orders/order-post-model'
import { AppPreferences } from '../../core/app-preferences'
import type { KeptForm } from '../../core/forms/kept-forms'
import { CreationForm } from '../../core/once/creation-form'
import { downloadFile } from '../../platform/download'
import type { EZorviDraft } from './e-zorvi-draft'

/** Makes of a finished bill its document, and of that one order. */
export class ConfirmController extends CreationForm<OrderWish, CreatedOrder> {
  /** Where the document lies, "" until it is drawn. */
  readonly pdfUrl = signal('')
  readonly isDrawing = signal(true)
  /** The document can't be shown, and he has neither tried again nor downloaded it: so he can't know what it says. */
  readonly isUnread = signal(false)
  private hasTried = false
  readonly payable: number
  private bill
  protected readonly wish: Signal<OrderWish>
  protected readonly creation = createOrderCreation({
    source: 'ezorvi',
    getBill: () => ({ pdfUrl: this.pdfUrl.peek(), ezorviType: this.bill.zorviType }),
  })

  constructor(
    private readonly draft: EZorviDraft,
    override readonly kept?: KeptForm,
  ) {
    super()
    draft.renewDay()
    this.bill = draft.getBill()
    this.payable = getBillTotals(this.bill).payable
    const { creatorRole, party, commodity, date } = this.bill
    const ownId = draft.setup.creator.userId || AppPreferences.userId
    this.wish = signal({
      caId: creatorRole === 'ca' ? ownId : party.userId,
      laId: creatorRole === 'la' ? ownId : party.userId,
      commodityId: String(commodity.id),
      creatorRole,
      date,
      totalAmount: String(this.payable),
    })
  }

  /** Midnight may have passed since the bill was drawn. True where it is of another day now, and to be drawn anew. */
  readonly renewDay = () => {
    if (!this.isUnsent) return false
    this.draft.renewDay()
    const date = this.draft.date.peek()
    if (date === this.bill.date) return false
    this.bill = { ...this.bill, date }
    this.wish.value = { ...this.wish.peek(), date }
    this.pdfUrl.value = ''
    return true
  }

  readonly drawBill = async () => {
    this.isDrawing.value = true
    const { bill } = this
    const outcome = await this.draft.pdfs.draw(bill)
    this.isDrawing.value = false
    if (outcome.status === 'done' && bill === this.bill) this.pdfUrl.value = outcome.value
    return outcome
  }

  readonly onTried = (isReadable: boolean) => {
    this.isUnread.value = !isReadable && !this.hasTried
    this.hasTried = true
  }

  readonly download = async () => {
    if (await downloadFile(this.pdfUrl.peek())) this.isUnread.value = false
  }

  /** The document must be there. */
  readonly createOrder = this.send

  /** Only the last page closes: the bill goes on. */
  override leave() {
    this.creation.leave()
  }
}

import { computed, signal } from '@preact/signals'
import { getBillTotals } from '../../backend/e-bill/e-zorvi-post-model'
import { createOrderCreation, type OrderWish } from '../../backend/orders/order-creation'
import { AppPreferences } from '../../core/app-preferences'
import { Submit } from '../../core/submit'
import { downloadFile } from '../../platform/download'
import type { EZorviDraft } from './e-zorvi-draft'

/** Makes of a finished bill its document, and of that one order. */
export class ConfirmController {
  /** Where the document lies, "" until it is drawn. */
  readonly pdfUrl = signal('')
  readonly isDrawing = signal(false)
  /** The document can't be shown, and he has neither tried again nor downloaded it: so he can't know what it says. */
  readonly isUnread = signal(false)
  private hasTried = false
  readonly payable: number
  private readonly bill
  private readonly order: OrderWish
  private readonly creation = createOrderCreation({
    source: 'ezorvi',
    getBill: () => ({ pdfUrl: this.pdfUrl.peek(), ezorviType: this.bill.zorviType }),
  })

  constructor(private readonly draft: EZorviDraft) {
    this.bill = draft.getBill()
    this.payable = getBillTotals(this.bill).payable
    const { creatorRole, party, commodity, date } = this.bill
    const ownId = draft.setup.creator.userId || AppPreferences.userId
    this.order = {
      caId: creatorRole === 'ca' ? ownId : party.userId,
      laId: creatorRole === 'la' ? ownId : party.userId,
      commodityId: String(commodity.id),
      creatorRole,
      date,
      totalAmount: String(this.payable),
    }
  }

  /** Once it is no longer `new`, its order may exist: another bill would be another order. */
  get state() {
    return this.creation.state
  }

  readonly notice = computed(() => this.creation.getNotice(this.order))

  readonly drawBill = async () => {
    this.isDrawing.value = true
    const outcome = await this.draft.pdfs.draw(this.bill)
    this.isDrawing.value = false
    if (outcome.status === 'done') this.pdfUrl.value = outcome.value
    return outcome
  }

  readonly onTried = (isReadable: boolean) => {
    this.isUnread.value = !isReadable && !this.hasTried
    this.hasTried = true
  }

  readonly download = async () => {
    if (await downloadFile(this.pdfUrl.peek())) this.isUnread.value = false
  }

  /** Asked while he still reads: which orders look the same. */
  readonly prepare = () => this.creation.prepare(this.order)

  /** Once, whatever the connection does. The document must be there. */
  readonly createOrder = new Submit(() => this.creation.run(this.order)).run

  readonly leave = () => this.creation.leave()
}

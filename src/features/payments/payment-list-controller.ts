import { getPaymentList } from '../../backend/payments/payment-graph-repo'
import { getPaymentMonth, type PaymentItem } from '../../backend/payments/payment-item'
import { keepGrouped } from '../../core/loading/grouped-list'
import { PagedList } from '../../core/loading/paged-list'

/** All that the trader has paid or received, in the order of the back end. */
export class PaymentListController {
  readonly payments = new PagedList(getPaymentList, {
    firstPage: 1,
    keyOf: ({ paymentId }: PaymentItem) => paymentId,
    holds: 'payment',
  })

  constructor() {
    keepGrouped(this.payments, getPaymentMonth)
  }
}

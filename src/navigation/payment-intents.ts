import { openScreen } from './open-screen'

/** The tab of the home screen that lists all payments. */
export const loadPaymentTab = () => import('../features/payments/payments-tab').then(({ PaymentsTab }) => PaymentsTab)

export interface PaymentDetailsProps {
  paymentId: string
  /** The opener's name in the events. */
  sourcePage?: string | undefined
}

/** Shows one payment, by the id that requests carry: the shown one is another. */
export const goToPayment = (paymentId: string, { sourcePage }: Pick<PaymentDetailsProps, 'sourcePage'> = {}) =>
  void openScreen<void, PaymentDetailsProps>(
    () =>
      import('../features/payments/payment-details-screen').then(({ PaymentDetailsScreen }) => PaymentDetailsScreen),
    { paymentId, sourcePage },
  )

import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { getCheckoutDoubt, getPaymentNews, standingTexts } from '../../backend/payments/payment-news'
import { isPaying } from '../../navigation/checkout-page'
import { NoticeStrip } from './creation-strip'

/** Says of a checkout that may have cost money what is being found out. Nobody is told to wait while he still pays. */
export const CheckoutStrip = ({ checkout }: { checkout: OpenedCheckout }) =>
  isPaying() ? null : <NoticeStrip kind="unsure" text={getCheckoutDoubt(checkout)} id="payment_state" />

/** What has become of earlier payments, for one order or to pay credit back, of which he hasn't read it. */
export const UnreadCheckouts = ({ orderId }: { orderId?: string }) =>
  openedCheckouts
    .unread(orderId)
    .map(({ paymentId, amount, lastWord }) => (
      <NoticeStrip
        key={paymentId}
        kind={lastWord === 'paid' ? 'created' : 'failed'}
        text={getPaymentNews(amount, ...standingTexts[lastWord])}
        id="payment_news"
      />
    ))

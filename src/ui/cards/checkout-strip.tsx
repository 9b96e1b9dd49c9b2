import { effect, type ReadonlySignal } from '@preact/signals'
import { Component } from 'preact'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { getCheckoutDoubt, getPaymentNews, standingTexts } from '../../backend/payments/payment-news'
import { SightContext } from '../../navigation/page-stack'
import { NoticeStrip } from './creation-strip'

/** Says of a checkout that may have cost money what is being found out. */
export const CheckoutStrip = ({ checkout }: { checkout: OpenedCheckout }) => (
  <NoticeStrip kind="unsure" text={getCheckoutDoubt(checkout)} id="payment_state" />
)

interface Props {
  orderId?: string
  /** For the form of another payment: there, "added successfully" would read as if that one were. */
  hasFailuresOnly?: boolean
}

/**
 * What has become of earlier payments, for one order or to pay credit back, of which he hasn't read it. A failure that he
 * has had in sight counts as read when he leaves the page.
 */
export class UnreadCheckouts extends Component<Props> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private failures: readonly OpenedCheckout[] = []
  private stop = () => {}

  override componentDidMount() {
    this.stop = effect(() => {
      const unread = openedCheckouts.unread(this.props.orderId)
      if (this.context.value > 0) this.failures = unread.filter(({ lastWord }) => lastWord === 'failed')
    })
  }

  override componentWillUnmount() {
    this.stop()
    this.failures.forEach(openedCheckouts.forget)
  }

  override render({ orderId, hasFailuresOnly }: Props) {
    return openedCheckouts
      .unread(orderId)
      .filter(({ lastWord }) => lastWord === 'failed' || !hasFailuresOnly)
      .map(({ paymentId, amount, lastWord }) => (
        <NoticeStrip
          key={paymentId}
          kind={lastWord === 'paid' ? 'created' : 'failed'}
          text={getPaymentNews(amount, ...standingTexts[lastWord])}
          id="payment_news"
        />
      ))
  }
}

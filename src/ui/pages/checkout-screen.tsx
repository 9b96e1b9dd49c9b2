import { createRef } from 'preact'
import type { GatewayPayment } from '../../backend/payments/live-payment'
import { newCheckout, type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import type { PayingPage } from '../../backend/payments/payment-turn'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { checkoutPage } from '../../navigation/checkout-page'
import { pageStack } from '../../navigation/page-stack'
import { Checkout, type CheckoutEnd, type CheckoutOptions } from '../../platform/payment-gateway'
import { getString } from '../../texts/localization'
import { BaseScreen } from './base-screen'
import { WebFrame } from './web-frame'

/** The gateway's own page. Back asks it to end the checkout, and the page says how that went. */
class CheckoutScreen extends BaseScreen<{ options: CheckoutOptions }> {
  private readonly place = createRef<HTMLDivElement>()
  private readonly checkout = new Checkout(
    this.props.options,
    () => this.place.current?.querySelector('iframe')?.contentWindow,
  )

  override componentDidMount() {
    super.componentDidMount()
    void this.checkout.end.then((end) => this.context?.close(end))
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.checkout.stop()
  }

  override onBackPressedManual() {
    this.checkout.cancel()
  }

  override getPageName() {
    return getString('makePayment')
  }

  override getBody() {
    return (
      <div ref={this.place} class="size-full">
        <WebFrame address={Checkout.address} title={getString('makePayment')} allowed="payment" />
      </div>
    )
  }
}

const didNotOpen: CheckoutEnd = { kind: 'failed', reason: '' }

/**
 * Lets the trader pay what the back end has opened at the gateway: for an order, or credit that he pays back. The
 * checkout comes back with its end, to be settled. Nothing does when its page was closed before: then nobody knows.
 */
export async function payAtGateway(
  payment: GatewayPayment,
  what: Pick<OpenedCheckout, 'orderId' | 'amount' | 'alikeBefore'>,
  wait: PayingPage['wait'],
): Promise<OpenedCheckout | undefined> {
  const { paymentId, gatewayOrderId, gatewayKey } = payment
  const checkout = newCheckout({ ...what, paymentId, gatewayOrderId })
  const payer = UserProfileSingleton.getUserBasicInfo()
  const options = { ...what, gatewayOrderId, gatewayKey, userName: payer?.firstName, userPhone: payer?.username }
  if (!(await wait(openedCheckouts.begin(checkout)))) return undefined
  const isComplete = paymentId && gatewayOrderId && gatewayKey
  const open = () => pageStack.open<CheckoutEnd>(<CheckoutScreen options={options} />, { name: checkoutPage })
  const end = isComplete ? await open().closed : didNotOpen
  if (!end) return undefined
  const ended = openedCheckouts.end(checkout, end)
  await wait(openedCheckouts.untilSafe())
  return ended
}

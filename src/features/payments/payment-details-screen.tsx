/*
 * Fetches one payment and shows it, with a skeleton until it is there. The tool bar and the body
 * both read the controller's details, so the title and the receipt actions appear together with
 * the content. If the first fetch fails, the controller emits a reason, and the screen tells it
 * and closes.
 */
import { showToast } from '../../core/messages'
import type { PaymentDetailsProps } from '../../navigation/payment-intents'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { OrderDetailShimmer } from '../../ui/skeletons/order-details-shimmer'
import { PaymentDetailsController } from './payment-details-controller'
import { PaymentDetailsView } from './payment-details-view'
import { ReceiptToolBarActions } from './receipt-actions'

/** One payment: between whom, how it stands, its receipt, and the order for which it was made. */
export class PaymentDetailsScreen extends BaseScreen<PaymentDetailsProps> {
  /**
   * Relies on the base constructor having set the props, as fields are initialised right after it.
   */
  private readonly controller = new PaymentDetailsController(this.props)

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(this.controller.failed.listen(this.leave))
  }

  /**
   * An arrow function keeps its "this" when handed to listen. It runs only while nothing is shown
   * yet: the controller stays silent about a failed reload once it has details.
   */
  private readonly leave = (reason: string) => {
    showToast(reason, { showAsSnackBar: false })
    this.context?.close()
  }

  override onScreenReady() {
    void this.controller.details.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getToolBar() {
    // The first value is the signal and the second its content, which is empty until the payment
    // arrives; hence the optional chaining.
    const payment = this.controller.details.value.value?.payment
    return (
      <ToolBar
        title={payment?.id}
        onBack={this.performBack}
        actions={payment && <ReceiptToolBarActions payment={payment} />}
      />
    )
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller.details} skeleton={<OrderDetailShimmer />}>
        {(details) => <PaymentDetailsView {...details} />}
      </LoadStateView>
    )
  }
}

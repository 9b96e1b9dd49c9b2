/*
 * Takes the weight and unit for an order on a post, shows the rate and the total, and leads on to
 * the confirmation. The controller made here is passed to ConfirmOrderDetailsScreen, so both pages
 * work on the same input and the same post. The confirmation answers through two callbacks:
 * showOrder once the order is created, leaveUnsure when the trader goes back while it may exist.
 * This form stays below it on the page stack meanwhile, and therefore does the closing for both.
 */
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import type { PostOrderProps } from '../../navigation/market-intents'
import { createdOrderIntent, tellOrderCreated } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { colorStatusBar } from '../../platform/status-bar'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { CommodityDetails } from '../../ui/cards/commodity-details'
import { DividerLine } from '../../ui/cards/divider'
import { decimalNumberUpTo } from '../../ui/fields/number-formatters'
import { TextField } from '../../ui/fields/text-field'
import { UnitChips } from '../../ui/fields/unit-chips'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ConfirmOrderDetailsScreen } from './confirm-order-details-screen'
import { OrderRate } from './order-facts'
import { PostCommodity } from './post-commodity'
import { PostOrderController } from './post-order-controller'

const formatters = decimalNumberUpTo(12)

/** How much a trader orders on a managed client's post, and what that costs. */
export class AddOrderFormScreen extends BaseScreen<PostOrderProps> {
  private readonly controller = new PostOrderController(this.props)
  /**
   * Worded for the events. It is taken once from the post the screen was opened with.
   */
  private readonly isClientManaged = this.props.post.isManagedClient ? 'Yes' : 'No'

  override onScreenReady() {
    colorStatusBar()
    // Not awaited, so the form can be filled in while the controller loads.
    void this.controller.load()
    sendGlobalEvent('app_ds_feed_order_screen', 'PAGE_LOAD', { managed_client: this.isClientManaged })
  }

  /**
   * The controller is left here and not when the confirmation closes, because the trader may come
   * back from there to change the weight. The super call keeps the base screen's own clean-up.
   */
  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.leave()
  }

  /**
   * Finds the confirmation by its place above this form, so it has to run while this form is still
   * on the stack.
   */
  private closeConfirmation() {
    pageStack.remove(pageStack.getAbove(this.context!))
  }

  /**
   * The confirmation goes first: a page opened by the intent could otherwise be the one that
   * getAbove finds.
   */
  private readonly showOrder = ({ orderId, orderNumber }: CreatedOrder) => {
    this.closeConfirmation()
    createdOrderIntent(orderId, orderNumber)
    tellOrderCreated()
  }

  /** The order may exist, and nothing of it can be changed here any more. */
  private readonly leaveUnsure = () => {
    // In this order, since the confirmation can't be looked up from a form that has already
    // closed.
    this.closeConfirmation()
    this.context?.close()
  }

  /**
   * An exceeded limit ends the step with a message that names it: no event is sent and no page
   * opened. Otherwise the event carries the kilograms and the total as they stand at the tap.
   */
  private readonly goOn = () => {
    const { controller } = this
    const limit = controller.getExceededLimit()
    if (limit) return showToast(fill(getString('add_weight_up_to'), limit))
    sendGlobalEvent('app_ds_feed_order_submit', 'CLICK', {
      managed_client: this.isClientManaged,
      commodity_name: this.props.post.commodityName,
      quantity: controller.getKilograms(),
      amount: String(controller.total.peek()),
    })
    return pageStack.open(
      <ConfirmOrderDetailsScreen controller={controller} onCreated={this.showOrder} onLeave={this.leaveUnsure} />,
    )
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviDetails')} onBack={this.performBack} />
  }

  private weight() {
    const { weight, weightUnit, units } = this.controller
    return (
      <div class="px-4 pt-5">
        <TextField
          id="et_total_weight"
          controller={weight}
          labelText={getString('total_weight')}
          inputMode="decimal"
          enterKeyHint="done"
          inputFormatters={formatters}
          autoFocus
        />
        <UnitChips
          units={units.value}
          chosen={weightUnit.value}
          onChoose={({ id }) => {
            // Written straight into the controller's signal, from which the chips read their
            // choice back.
            weightUnit.value = id
          }}
          getId={() => 'select_qty_unit'}
          nameId="tv_qty_unit"
        />
      </div>
    )
  }

  /**
   * Uses the controller's post and not the one in the props, because a changed rate is handed to
   * the controller while the confirmation is open.
   */
  private price() {
    const { post, total } = this.controller
    return (
      <dl class="flex flex-col gap-3 bg-green-soft p-4 text-ink *:flex *:flex-wrap *:items-baseline *:justify-between *:gap-x-4">
        <div>
          <dt class="subTitle1_16ptRegular" data-testid="tv_buying_rate">
            {getString('buyingRate')}
          </dt>
          <dd class="subTitle1_16ptMedium">
            <OrderRate post={post.value} />
          </dd>
        </div>
        <div>
          <dt class="subTitle1_16ptRegular" data-testid="tv_total_zorvi_amount">
            {getString('totalZorviAmount')}:
          </dt>
          <dd class="h4_20ptBold text-green-dark" data-testid="tv_total_zorvi_amount_value">
            {getFormattedAmountWithRupeeSymbol(total.value)}
          </dd>
        </div>
      </dl>
    )
  }

  override getBody() {
    const post = this.controller.post.value
    return (
      <>
        <p class="subTitle1_16ptRegular px-4 pt-4 text-ink-soft">{getString('pleaseFillZorviInfo')}</p>
        {this.weight()}
        {this.price()}
        <DividerLine thickness={8} />
        <PostCommodity post={post} />
        <CommodityDetails html={post.htmlData} class="p-4" />
      </>
    )
  }

  /**
   * Being complete is enough to enable the button; the limit is checked in goOn, where a message
   * can explain it.
   */
  override getBottomBar() {
    return <ContinueButton isEnabled={this.controller.isComplete.value} onTap={this.goOn} />
  }
}

/*
 * Shows an order once more, takes its photos and records it. A tap runs confirm, which checks the
 * photos and the rate and then calls send; send creates the order through the controller and
 * either reports it to onCreated or tells why it was refused. The controller's state steers the
 * page: once it is no longer 'new', the photos are locked, the button offers another try and going
 * back calls onLeave. The controller comes from the form below and outlives this page.
 */
import { isSameRate } from '../../backend/market/rate-changes-model'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CommodityDetails } from '../../ui/cards/commodity-details'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { DividerLine } from '../../ui/cards/divider'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { checkArrival } from '../../ui/photos/add-file'
import { PhotoPicker } from '../../ui/photos/photo-picker'
import { OrderPrice, OrderRoute, PostOwnerCard } from './order-facts'
import { PostCommodity } from './post-commodity'
import type { PostOrderController } from './post-order-controller'
import { openRateChanges } from './rate-changes-sheet'
import { fetchRate } from './start-post-order'

interface Props {
  controller: PostOrderController
  onCreated: (order: CreatedOrder) => unknown
  /** The trader goes back although the order may exist. */
  onLeave: () => unknown
}

const notices = { failed: 'orderNotSaved', unsure: 'orderMayBeSaved', created: 'OrderAdded' } as const

/** The last step of an order on a post: all of it once more, its photos, and the one tap that records it. */
export class ConfirmOrderDetailsScreen extends BaseScreen<Props> {
  private get isClientManaged() {
    return this.props.controller.post.peek().isManagedClient ? 'Yes' : 'No'
  }

  override onScreenReady() {
    // Because the controller outlives this page, what watchEqual returns is tied to the page's own
    // end.
    this.untilGone(this.props.controller.watchEqual())
    sendGlobalEvent('app_ds_feed_order_confirm_screen', 'PAGE_LOAD', { managed_client: this.isClientManaged })
  }

  /**
   * While the state is 'new' the trader returns to the form and can still change it. After that
   * onLeave decides, since an order may exist that the form no longer matches.
   */
  override onBackPressed() {
    if (this.props.controller.state.peek() === 'new') super.onBackPressed()
    else this.props.onLeave()
  }

  /** Whether the order costs what he has read, or he agrees to what it costs now. */
  private async checkRate() {
    const { controller } = this.props
    const post = controller.post.peek()
    const rate = await fetchRate(post)
    // Two cases in one line: an undefined rate gives false and stops the order, an unchanged one
    // gives true without asking.
    if (!rate || isSameRate(post, rate)) return rate !== undefined
    const isAgreed = await openRateChanges({ post, rate, newTotal: controller.getTotal(rate) })
    // Taken over even when he declines, so the controller goes on with the present rate: read at
    // 20 and now 22, it holds 22 either way.
    controller.takeRate(rate)
    // Only a plain true counts as consent, not a sheet that was closed without an answer.
    // Completeness is checked again because the new rate has just been taken.
    return isAgreed === true && controller.isComplete.peek()
  }

  private readonly confirm = async () => {
    const { controller } = this.props
    sendGlobalEvent('app_ds_feed_order_confirm_submit', 'CLICK', { managed_client: this.isClientManaged })
    sendGlobalEvent('app_ds_feed_order_add_photos_submit', 'CLICK', {
      managed_client: this.isClientManaged,
      count: String(controller.photos.files.peek().length),
    })
    // What may exist already goes out again as it was.
    const isSettled = controller.notice.peek() === 'unsure'
    // The photos come first, so no rate is fetched while they hold the order up. An unsure order
    // skips the rate check, which could otherwise change what is sent again.
    if (checkArrival(controller.photos) && (isSettled || (await this.checkRate()))) await this.send()
  }

  /**
   * A missing outcome is treated like a refusal. The event here counts created orders, while those
   * in confirm count taps; onCreated comes last because it takes this page off the stack.
   */
  private async send() {
    const { controller, onCreated } = this.props
    const outcome = await changeWithLoader(controller.createOrder())
    if (outcome?.status === 'done') {
      sendGlobalEvent('app_orders_confirm_submit', 'CLICK', {
        managed_client: this.isClientManaged,
        post_id: controller.post.peek().postId,
      })
      onCreated(outcome.value)
    } else tellRefusal(outcome)
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('confirmOrderDetails')} onBack={this.performBack} />
        <CreationStrip notice={this.props.controller.notice.value} texts={notices} id="order_state" />
      </>
    )
  }

  /**
   * The disabled fieldset locks the form controls inside the photo picker, because photos belong
   * to what may already be recorded. min-w-0 lifts a fieldset's default minimum width, so wide
   * content can't stretch the page.
   */
  override getBody() {
    const { controller } = this.props
    const post = controller.post.value
    return (
      <>
        <PostOwnerCard controller={controller} />
        <DividerLine thickness={8} />
        <OrderPrice controller={controller} />
        <fieldset
          disabled={controller.state.value !== 'new'}
          class="min-w-0 border-line border-t py-4 disabled:opacity-60"
        >
          <PhotoPicker
            list={controller.photos}
            screen="ds_feed_order"
            fromScreen="CONFIRM_ORDER_DETAILS"
            isManagedClient={post.isManagedClient}
          />
        </fieldset>
        <DividerLine thickness={8} />
        <PostCommodity post={post} />
        <OrderRoute controller={controller} />
        <CommodityDetails html={post.htmlData} class="p-4" />
      </>
    )
  }

  override getBottomBar() {
    const { state, isComplete } = this.props.controller
    return (
      <BottomButton
        id="btn_confirm_order"
        title={getString(state.value === 'new' ? 'confirm_order' : 'try_again')}
        isEnabled={isComplete.value}
        isBinding
        onTap={this.confirm}
      />
    )
  }
}

import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { isSameRate } from '../../backend/market/rate-changes-model'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { getSides } from '../../backend/orders/order-sides'
import { getAddressInBrackets } from '../../backend/records/district'
import { getRatings } from '../../backend/records/user-agent-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getPartyRole } from '../../core/app-preferences'
import { showSnackBar, showToast } from '../../core/messages'
import { getFormattedAmount, toAmount } from '../../core/money'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { DividerLine } from '../../ui/cards/divider'
import { NewTag } from '../../ui/cards/option-card'
import { RatedPhoto } from '../../ui/cards/rating'
import { RouteMarker } from '../../ui/cards/route-marker'
import { UserDetailCard } from '../../ui/cards/user-detail-card'
import { TimelineView } from '../../ui/lists/timeline-view'
import { withLoader } from '../../ui/overlays/loader'
import { openRateChanges } from '../../ui/overlays/rate-changes-sheet'
import { fetchRate } from '../../ui/overlays/start-post-order'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { retryUpload } from '../../ui/photos/add-file'
import { PhotoPicker } from '../../ui/photos/photo-picker'
import { CommodityDetails, PostCommodity } from './post-commodity'
import type { PostOrderController } from './post-order-controller'

interface Props {
  controller: PostOrderController
  onCreated: (order: CreatedOrder) => unknown
  /** The trader goes back although the order may exist. */
  onLeave: () => unknown
}

const notices = { failed: 'orderNotSaved', unsure: 'orderMayBeSaved', created: 'OrderAdded' } as const

/** "Nashik (Maharashtra)" */
const getPlace = ({ district, state }: DSListItemModel) => (state ? `${district} (${state})` : district)

/** The last step of an order on a post: all of it once more, its photos, and the one tap that records it. */
export class ConfirmOrderDetailsScreen extends BaseScreen<Props> {
  private stopWatching?: () => void

  private get isClientManaged() {
    return this.props.controller.post.peek().isManagedClient ? 'Yes' : 'No'
  }

  override onScreenReady() {
    this.stopWatching = this.props.controller.watchEqualOrders()
    sendGlobalEvent('app_ds_feed_order_confirm_screen', 'PAGE_LOAD', { managed_client: this.isClientManaged })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.stopWatching?.()
  }

  override onBackPressed() {
    if (this.props.controller.state.peek() === 'new') super.onBackPressed()
    else this.props.onLeave()
  }

  /** Whether all photos are stored. Those that didn't arrive go on their way again. */
  private checkPhotos() {
    const { photos } = this.props.controller
    const missing = photos.files.peek().filter(({ state }) => state !== 'stored')
    if (missing.length === 0) return true
    showSnackBar(getString('wait_until_photo_added_toast'))
    for (const photo of missing) if (photo.state === 'failed') void retryUpload(photos, photo)
    return false
  }

  /** Whether the order costs what he has read, or he agrees to what it costs now. */
  private async checkRate() {
    const { controller } = this.props
    const post = controller.post.peek()
    const rate = await fetchRate(post)
    if (!rate || isSameRate(post, rate)) return rate !== undefined
    const isAgreed = await openRateChanges({ post, rate, newTotal: controller.getTotal(rate) })
    controller.takeRate(rate)
    return isAgreed === true && controller.isComplete.peek()
  }

  private readonly confirm = async () => {
    const { controller } = this.props
    const facts = { managed_client: this.isClientManaged }
    sendGlobalEvent('app_ds_feed_order_confirm_submit', 'CLICK', { ...facts })
    sendGlobalEvent('app_ds_feed_order_add_photos_submit', 'CLICK', {
      ...facts,
      count: String(controller.photos.files.peek().length),
    })
    // What may exist already goes out again as it was.
    const isSettled = controller.notice.peek() === 'unsure'
    if (this.checkPhotos() && (isSettled || (await this.checkRate()))) await this.send()
  }

  private async send() {
    const { controller, onCreated } = this.props
    const outcome = await withLoader(controller.createOrder())
    if (outcome?.status === 'done') {
      sendGlobalEvent('app_orders_confirm_submit', 'CLICK', {
        managed_client: this.isClientManaged,
        post_id: controller.post.peek().postId,
      })
      onCreated(outcome.value)
      // Whatever else has happened is said above the order.
    } else if (outcome?.status === 'offline') showToast(getString('noInternetMessage'))
    else if (outcome?.status === 'refused' && outcome.message) showToast(outcome.message)
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('confirmOrderDetails')} onBack={this.performBack} />
        <CreationStrip notice={this.props.controller.notice.value} texts={notices} id="order_state" />
      </>
    )
  }

  private counterparty(post: DSListItemModel) {
    const { role } = this.props.controller
    return (
      <UserDetailCard
        name={post.organisation}
        location={getPlace(post)}
        commodities={post.commodityName}
        photo={
          <RatedPhoto
            imageUrl={post.userProfileImage}
            rating={post.owner ? getRatings(post.owner, role) : '--'}
            role={getPartyRole(role)}
          />
        }
      />
    )
  }

  private price({ currencySymbol, minPrice, rateUnit }: DSListItemModel) {
    const { total, weight, weightUnit, isRateNew } = this.props.controller
    return (
      <dl class="grid grid-cols-2 gap-4 p-4 text-ink">
        <div>
          <dt class="caption12ptRegular text-ink-soft" data-testid="tv_buying_rate">
            {getString('buyingRate')}
            {isRateNew.value && <NewTag />}
          </dt>
          <dd class="subTitle1_16ptMedium mt-1">
            <span data-testid="tv_min_price">
              {currencySymbol || '₹'}
              {getFormattedAmount(minPrice)}/
            </span>
            <span data-testid="tv_qty_unit">{feedStore.unitName(rateUnit)}</span>
          </dd>
        </div>
        <div class="text-right">
          <dt class="caption12ptRegular text-ink-soft" data-testid="tv_total_weight">
            {getString('total_weight')}
          </dt>
          <dd class="subTitle1_16ptMedium mt-1">
            <span data-testid="tv_weight">{toAmount(weight.value)?.toFixed()} </span>
            <span data-testid="tv_unit">{feedStore.unitName(weightUnit.value)}</span>
          </dd>
        </div>
        <div class="col-span-2 flex flex-wrap items-baseline justify-between gap-x-4 rounded bg-green-soft px-4 py-3">
          <dt class="subTitle1_16ptRegular" data-testid="tv_total_zorvi_amount">
            {getString('totalZorviAmount')}
          </dt>
          <dd class="h4_20ptBold text-green-dark" data-testid="tv_total_zorvi_amount_value">
            ₹ {getFormattedAmount(total.value)}
          </dd>
        </div>
      </dl>
    )
  }

  private route(post: DSListItemModel) {
    const home = UserProfileSingleton.userData.value?.district
    const { la: source, ca: destination } = getSides(home ? getAddressInBrackets(home) : '', getPlace(post))
    return (
      <div class="pb-4">
        <TimelineView
          type="TOP"
          icon={<RouteMarker isSource />}
          header={getString('sourceLocation')}
          text={source}
          lineColor="bg-blue-bright"
        />
        <TimelineView
          type="BOTTOM"
          icon={<RouteMarker />}
          header={getString('destinationLocation')}
          text={destination}
          lineColor="bg-blue-bright"
        />
      </div>
    )
  }

  override getBody() {
    const { post: order, photos, state } = this.props.controller
    const post = order.value
    return (
      <>
        {this.counterparty(post)}
        <DividerLine thickness={8} />
        {this.price(post)}
        <fieldset disabled={state.value !== 'new'} class="min-w-0 border-line border-t py-4 disabled:opacity-60">
          <PhotoPicker
            list={photos}
            screen="ds_feed_order"
            fromScreen="CONFIRM_ORDER_DETAILS"
            isManagedClient={post.isManagedClient}
          />
        </fieldset>
        <DividerLine thickness={8} />
        <PostCommodity post={post} />
        {this.route(post)}
        <CommodityDetails post={post} />
      </>
    )
  }

  override getBottomBar() {
    const { state, isComplete } = this.props.controller
    return (
      <BottomButton
        id="btn_confirm_order"
        title={getString(state.value === 'new' ? 'confirm_order' : 'try_again').toUpperCase()}
        isEnabled={isComplete.value}
        isBinding
        onTap={this.confirm}
      />
    )
  }
}

import { Share2 } from 'lucide-preact'
import { getBillUrl, type Order } from '../../backend/orders/order'
import { getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { addPhotoPickerIntent, type OrderDetailsProps } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { playNegativeSound } from '../../platform/haptics'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonNude } from '../../ui/button'
import { DividerLine } from '../../ui/divider'
import { finishSharing } from '../../ui/finish-sharing'
import { LoadStateView } from '../../ui/load-state-view'
import { withLoader } from '../../ui/loader'
import { OrderDetailShimmer } from '../../ui/order-detail-shimmer'
import { PaymentListWidget } from '../../ui/payment-list-widget'
import { ImagePickerModuleNew } from '../../ui/photos/image-picker-module-new'
import { ProgressRing } from '../../ui/progress-bar'
import { shareDrawing } from '../../ui/share-drawing'
import { ToolBar } from '../../ui/tool-bar'
import { EZorviBlock } from './ezorvi-block'
import { showFailure } from './failure'
import { LogisticBookingsWidget } from './logistic-bookings-widget'
import { CommodityBlock, CommodityDetailBlock, CommodityRateBlock } from './order-commodity-block'
import { getWayBack, OrderDetailBloc } from './order-detail-bloc'
import { CounterpartyCard, OrderStatusBanner, UpdatedOnStrip } from './order-head'
import { PaymentBlock, ZorviAmountLabel } from './payment-block'
import { openRejectOrderBottomSheet } from './reject-order-bottom-sheet'
import { ShareDetail } from './share-detail'
import { ViewActivity } from './view-activity'
import { WithdrawalBlock } from './withdrawal-block'

/** One order, with all that the trader can do about it. */
export class OrderDetailsScreen extends BaseState<OrderDetailsProps, { isSharing: boolean }> {
  override state = { isSharing: false }
  private readonly bloc = new OrderDetailBloc(this.props)
  private stopHearing?: () => void

  override componentDidMount() {
    super.componentDidMount()
    this.stopHearing = this.bloc.gone.listen((message) => {
      if (message) showToast(message, { showAsSnackBar: false })
      else showToast(getString('somethingWentWrong'))
      this.context?.close(true)
    })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.stopHearing?.()
  }

  override onScreenReady() {
    this.bloc.open()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private readonly share = async (order: Order) => {
    sendGlobalEvent('app_orders_details_share', 'CLICK')
    this.setState({ isSharing: true })
    await finishSharing(shareDrawing(<ShareDetail order={order} />))
    this.setState({ isSharing: false })
  }

  private readonly withdraw = async (order: Order) => {
    const status = getWayBack(order)
    const isCancel = status === 'cancelled'
    sendGlobalEvent('app_orders_cancel', 'CLICK', { role: getUserRoleEnum(), action: isCancel ? 'cancel' : 'reject' })
    const answer = await openRejectOrderBottomSheet(isCancel)
    if (!answer) return
    sendGlobalEvent('app_order_cancel_action', 'CLICK', { action: answer, order_id: order.orderId })
    const outcome = answer === 'yes' ? await this.bloc.withdrawal.run(order) : undefined
    if (!outcome) return
    if (outcome.status !== 'done') return showFailure(outcome)
    playNegativeSound()
    this.context?.close(true)
    showToast(getString(isCancel ? 'cancelThisOrderSuccess' : 'rejectThisOrderSuccess'))
  }

  private readonly addPhotos = async ({ isMQOrder }: Order, room: number) => {
    const { waitingImages, attachment } = this.bloc
    const images = await addPhotoPickerIntent({ screen: 'order_detail', images: waitingImages, maximum: room })
    if (!images?.length) return
    const outcome = await withLoader(attachment.run(images))
    if (outcome?.status === 'done')
      sendGlobalEvent(isMQOrder ? 'app_ds_feed_order_add_photos_submit' : 'app_orders_zorvi_photo_submit', 'CLICK', {
        count: String(images.length),
        ...(isMQOrder && { managed_client: 'Yes' }),
      })
    else if (outcome) showFailure(outcome, 'somethingWentWrong')
  }

  private readonly viewActivity = (order: Order) => {
    sendGlobalEvent('app_orders_details_view_activity', 'CLICK')
    pageStack.open(<ViewActivity order={order} />)
  }

  override getToolBar() {
    const order = this.bloc.order.value.value
    const { isSharing } = this.state
    const orderNumber = order?.orderNumber ?? this.props.orderNumber ?? -1
    return (
      <ToolBar
        title={`${getString('order')} #${orderNumber === -1 ? '' : orderNumber}`}
        onBack={this.performBack}
        actions={
          order && (
            <ButtonNude
              id="share_order"
              title={getString('shareLabel')}
              icon={isSharing ? <ProgressRing class="size-5 border-2" /> : <Share2 size={20} strokeWidth={1.5} />}
              iconSide="right"
              size="medium"
              isEnabled={!isSharing}
              onTap={() => this.share(order)}
              class="shrink-0 text-white/72"
            />
          )
        }
      />
    )
  }

  private photos(order: Order) {
    const { isMQOrder, status } = order
    const images = this.bloc.images.value
    return (
      <div class="mt-4">
        <ImagePickerModuleNew
          // Begins anew with what has just been added, so that it is in sight.
          key={images.length}
          images={images}
          addPhotoEvent={isMQOrder ? 'app_ds_feed_order_add_photos' : 'app_orders_zorvi_photo_screen'}
          openPhotoEvent="app_orders_details_zorvi_photo_open"
          closePhotoEvent="app_orders_details_zorvi_photo_close"
          screen="order_detail"
          isManagedClient={isMQOrder}
          onAdd={(room) => this.addPhotos(order, room)}
          notAllowedCallback={
            isMQOrder && status === 'rejected' ? () => showToast(getString('addPhotoRejected')) : undefined
          }
          viewActivityCallback={images.length > 0 ? () => this.viewActivity(order) : undefined}
        />
      </div>
    )
  }

  private amounts(order: Order) {
    if (!order.isMQOrder || order.status === 'approved') return <PaymentBlock order={order} bloc={this.bloc} />
    return getUserRoleEnum() === 'ca' && <ZorviAmountLabel amount={order.totalAmount} />
  }

  private readonly getBody = (order: Order) => {
    const { isMQOrder, logisticBookings, relatedPayments } = order
    const billUrl = getBillUrl(order)
    return (
      <div class="pb-6">
        <UpdatedOnStrip order={order} />
        <CounterpartyCard order={order} />
        {logisticBookings ? (
          <LogisticBookingsWidget orderNumber={order.orderNumber} truck={logisticBookings} />
        ) : (
          <div class="h-1" />
        )}
        {isMQOrder && order.status && <OrderStatusBanner order={order} />}
        <CommodityBlock order={order} />
        {isMQOrder && (
          <>
            <DividerLine />
            <CommodityDetailBlock order={order} />
            <CommodityRateBlock order={order} />
          </>
        )}
        {this.amounts(order)}
        {this.photos(order)}
        {billUrl && <EZorviBlock address={billUrl} />}
        {relatedPayments.length > 0 && (
          <section class="mt-6" data-testid="payment_history">
            <h2 class="subTitle1_16ptBold px-4 pb-3 text-ink">{getString('paymentHistory')}</h2>
            {relatedPayments.map((payment) => (
              <PaymentListWidget key={payment.paymentId} payment={payment} />
            ))}
          </section>
        )}
        {order.rejectionAllowed && (
          <WithdrawalBlock
            order={order}
            isBusy={this.bloc.withdrawal.isBusy.value}
            onTap={() => this.withdraw(order)}
          />
        )}
      </div>
    )
  }

  override getBuildWidget() {
    return (
      <LoadStateView source={this.bloc.order} skeleton={<OrderDetailShimmer />}>
        {this.getBody}
      </LoadStateView>
    )
  }
}

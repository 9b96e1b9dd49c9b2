import { effect, signal } from '@preact/signals'
import { getBillUrl, getOrderNumber, isBalancePending, type Order } from '../../backend/orders/order'
import { isWithdrawn } from '../../backend/orders/order-standing'
import { getWayBack } from '../../backend/orders/order-withdrawal'
import { openedCheckouts } from '../../backend/payments/opened-checkouts'
import { mayBePaid } from '../../backend/payments/payment-creation'
import { addNewPaymentEvent } from '../../backend/payments/payment-events'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { getWayTo, homeTabWanted, isFormOpen } from '../../navigation/home-intents'
import { addPhotoPickerIntent, type OrderDetailsProps } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { payForOrder } from '../../navigation/payment-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import { playNegativeSound } from '../../platform/haptics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { DividerLine } from '../../ui/cards/divider'
import { PaymentRow } from '../../ui/cards/payment-row'
import { ShareButton } from '../../ui/cards/share-button'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { tellWhenRead } from '../../ui/lists/tell-when-read'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { RecordPhotos } from '../../ui/photos/record-photos'
import { OrderDetailShimmer } from '../../ui/skeletons/order-details-shimmer'
import { EZorviSection } from './ezorvi-section'
import { CommodityDetailSection, CommodityRateSection, CommoditySection } from './order-commodity-section'
import { OrderDetailsController } from './order-details-controller'
import { CounterpartyCard, OrderStatusBanner, UpdatedOnStrip } from './order-head'
import { PaymentSection, ZorviAmountLabel } from './payment-section'
import { openRejectOrderSheet } from './reject-order-sheet'
import { ShareDetail } from './share-detail'
import { TruckBookingsSection } from './truck-bookings-section'
import { ViewActivity } from './view-activity'
import { WithdrawalSection } from './withdrawal-section'

/** One order, with all that the trader can do about it. */
export class OrderDetailsScreen extends BaseScreen<OrderDetailsProps> {
  private readonly controller = new OrderDetailsController(this.props)
  private readonly isPayButtonSeen = signal(false)

  override componentDidMount() {
    super.componentDidMount()
    const { gone, hidden, paymentWanted, followNews } = this.controller
    this.untilGone(
      gone.listen(this.leave),
      hidden.listen(this.showAmongOrders),
      paymentWanted.listen(this.payAtOnce),
      followNews(),
      // Once he has read that, the phone forgets it, and the order may not know of it yet.
      effect(() => {
        if (openedCheckouts.havePaid(this.props.orderId)) this.controller.isPaid.value = true
      }),
    )
  }

  override onScreenReady() {
    this.controller.open()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private readonly leave = (message: string) => {
    showToast(message || getString('someWentWrong'), { showAsSnackBar: false })
    this.context?.close()
  }

  /** What lies above, such as the question how he likes the app, stays open. */
  private readonly showAmongOrders = () => {
    const above = pageStack.getAbove(this.context!)
    pageStack.remove(getWayTo(this.context).filter((page) => !above.includes(page)))
    if (!isFormOpen()) homeTabWanted.emit('orders')
    showToast(getString('OrderAdded'))
  }

  /** He may have begun something else before the order was there, or gone back. */
  private readonly payAtOnce = (order: Order) => {
    if (this.context) whenInFront(this.context, () => this.pay(order))
  }

  private readonly pay = async (order: Order) => {
    if (AppPreferences.isManagedClient) {
      sendGlobalEvent('app_add_new_payment', 'CLICK', { screen: 'order_detail' })
      return openManagedClientCallSheet()
    }
    addNewPaymentEvent('order_details', 'confirm_payment_amount', 'order_detail')
    const end = await payForOrder({ source: 'order_detail', order, sourcePage: 'order_details' })
    if (end === 'paid') this.controller.isPaid.value = true
  }

  private readonly withdraw = async (order: Order) => {
    const status = getWayBack(order)
    const isCancel = status === 'cancelled'
    sendGlobalEvent('app_orders_cancel', 'CLICK', { role: getUserRoleEnum(), action: isCancel ? 'cancel' : 'reject' })
    const answer = await openRejectOrderSheet(isCancel)
    if (!answer) return
    sendGlobalEvent('app_order_cancel_action', 'CLICK', { action: answer, order_id: order.orderId })
    const outcome = answer === 'yes' ? await this.controller.withdrawal.run(order) : undefined
    if (!outcome) return
    if (outcome.status !== 'done') return tellFailure(outcome, 'noInternetConnection')
    playNegativeSound()
    this.context?.close()
    showToast(getString(isCancel ? 'cancelThisOrderSuccess' : 'rejectThisOrderSuccess'))
  }

  private readonly addPhotos = async ({ isMQOrder }: Order, room: number) => {
    const { getWaiting, attachment } = this.controller
    const images = await addPhotoPickerIntent({ screen: 'order_detail', images: getWaiting(), maximum: room })
    if (!images) return
    const outcome = await changeWithLoader(attachment.run(images))
    if (outcome?.status === 'done')
      sendGlobalEvent(isMQOrder ? 'app_ds_feed_order_add_photos_submit' : 'app_orders_zorvi_photo_submit', 'CLICK', {
        count: String(images.length),
        ...(isMQOrder && { managed_client: 'Yes' }),
      })
    else tellFailure(outcome, 'noInternetConnection')
  }

  private readonly viewActivity = (order: Order) => {
    sendGlobalEvent('app_orders_details_view_activity', 'CLICK')
    pageStack.open(<ViewActivity order={order} />)
  }

  override getToolBar() {
    const order = this.controller.order.value.value
    const orderNumber = order?.orderNumber ?? this.props.orderNumber ?? -1
    return (
      <ToolBar
        title={`${getString('order')} ${getOrderNumber({ orderNumber }) || '#'}`}
        onBack={this.performBack}
        actions={
          order && (
            <ShareButton
              id="share_order"
              title={getString('shareLabel')}
              drawing={<ShareDetail order={order} />}
              onTap={() => sendGlobalEvent('app_orders_details_share', 'CLICK')}
            />
          )
        }
      />
    )
  }

  private photos(order: Order) {
    const { isMQOrder, status } = order
    const images = this.controller.images.value
    return (
      <div class="mt-4">
        <RecordPhotos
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
    const { isMQOrder, status, totalAmount } = order
    if (isMQOrder ? status === 'approved' : !isWithdrawn(order))
      return (
        <PaymentSection
          order={order}
          controller={this.controller}
          onPay={() => this.pay(order)}
          onSight={(isSeen) => {
            this.isPayButtonSeen.value = isSeen
          }}
        />
      )
    return (!isMQOrder || getUserRoleEnum() === 'ca') && <ZorviAmountLabel amount={totalAmount} />
  }

  private readonly drawOrder = (order: Order) => {
    const { isMQOrder, logisticBookings, relatedPayments } = order
    const billUrl = getBillUrl(order)
    return (
      <div class="pb-24">
        <UpdatedOnStrip order={order} />
        <CounterpartyCard order={order} />
        {logisticBookings ? (
          <TruckBookingsSection orderNumber={order.orderNumber} truck={logisticBookings} />
        ) : (
          <div class="h-1" />
        )}
        {(isMQOrder ? order.status : isWithdrawn(order)) && <OrderStatusBanner order={order} />}
        <CommoditySection order={order} />
        {isMQOrder && (
          <>
            <DividerLine />
            <CommodityDetailSection order={order} />
            <CommodityRateSection order={order} />
          </>
        )}
        {this.amounts(order)}
        {this.photos(order)}
        {billUrl && <EZorviSection address={billUrl} />}
        {relatedPayments.length > 0 && (
          <section class="mt-6" data-testid="payment_history">
            <h2 class="subTitle1_16ptBold px-4 pb-3 text-ink">{getString('paymentHistory')}</h2>
            {relatedPayments.map((payment) => (
              <div key={payment.rowId} ref={tellWhenRead(this.controller.order, payment.rowId)} class="contents">
                <PaymentRow payment={payment} />
              </div>
            ))}
          </section>
        )}
        {order.rejectionAllowed && !this.controller.isPaid.value && !mayBePaid(order.orderId) && (
          <WithdrawalSection
            order={order}
            isBusy={this.controller.withdrawal.isBusy.value}
            onTap={() => this.withdraw(order)}
          />
        )}
      </div>
    )
  }

  /** Stands in for the button of the payment section while that is out of sight. */
  override getFloatingActionButton() {
    const order = this.controller.order.value.value
    const isDue = order && !order.isMQOrder && getUserRoleEnum() === 'ca' && isBalancePending(order)
    return (
      isDue &&
      !this.isPayButtonSeen.value && <FloatingButton title={getString('makePayment')} onTap={() => this.pay(order)} />
    )
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller.order} skeleton={<OrderDetailShimmer />}>
        {this.drawOrder}
      </LoadStateView>
    )
  }
}

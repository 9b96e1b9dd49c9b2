/*
 * Shows the trader's orders in a paged list under month headings, with ways to open, pay, sort and
 * create. The controller holds the rows, the total and the date order; the tab reads these signals
 * to draw itself and passes taps on to the controller or to a navigation intent. The first load
 * starts in onScreenReady, and later visits arrive through shownAgain, which marks the list as
 * expired instead of emptying it. News from other pages changes the rows in between.
 */
import { ArrowDownWideNarrow, ArrowUpNarrowWide, ClipboardList } from 'lucide-preact'
import { isBalancePending, type Order } from '../../backend/orders/order'
import { getCounterPartyUser, getOrderMonth } from '../../backend/orders/order-sides'
import { addNewPaymentEvent } from '../../backend/payments/payment-events'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import type { HomeTabProps } from '../../navigation/home-intents'
import { createOrderIntent, orderDetailsIntent } from '../../navigation/order-intents'
import { payForOrder } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { RoundButton, TextButton } from '../../ui/buttons/button'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { Pressable } from '../../ui/buttons/pressable'
import { OrderCard } from '../../ui/cards/order-card'
import { EmptyView } from '../../ui/lists/empty-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EmptyOrders } from '../../ui/pictures/empty-orders'
import { OrderRowShimmer } from '../../ui/skeletons/order-row-shimmer'
import { OrderListController } from './order-list-controller'

/** A buyer pays from the list. For a managed client on either side, customer care does it. */
const canBePaid = (order: Order) =>
  getUserRoleEnum() === 'ca' &&
  !AppPreferences.isManagedClient &&
  getCounterPartyUser(order)?.isManagedClient === false &&
  isBalancePending(order)

/** The tab with all orders of a trader, month by month. */
export class OrdersTab extends BaseScreen<HomeTabProps> {
  protected override readonly ownsPage = false
  /**
   * Made once per tab, so the loaded pages and the chosen date order last as long as the tab
   * itself.
   */
  private readonly controller = new OrderListController()

  override componentDidMount() {
    super.componentDidMount()
    const { shownAgain } = this.props
    // Both calls return a way to stop, which untilGone takes over. Without that, a tab that is
    // gone would go on hearing of visits and orders.
    this.untilGone(shownAgain.listen(this.startAgain), this.controller.follow())
  }

  override onScreenReady() {
    // Not awaited: PagedListView draws from the list itself, which knows how its loading stands.
    void this.controller.orders.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /** Each visit brings what is new. The list stands until that is there. */
  private readonly startAgain = () => {
    this.controller.orders.expire()
    // Only then does the tab lie in front, where it can be scrolled.
    requestAnimationFrame(() => this.scrollToTop())
  }

  private readonly createOrder = () => {
    // Sent before the managed case is split off, so the tap is counted whichever way it leads.
    sendGlobalEvent('app_add_new_order', 'CLICK', { screen: 'orders' })
    // A managed client doesn't create orders himself: he gets the call sheet, and the intent below
    // isn't reached.
    if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
    return createOrderIntent('orders')
  }

  private readonly turnRound = () => {
    this.controller.turnRound()
    // The controller has begun again at page 1 in the other order, so the old scroll position
    // would point at nothing meaningful.
    this.scrollToTop()
  }

  private readonly openOrder = (order: Order) => {
    const { orderId, orderNumber } = order
    sendGlobalEvent('app_orders_select', 'CLICK', { screen: 'orders', order_id: orderId })
    // The order from the row goes along with its id, so the details page is handed what the list
    // already knows.
    return orderDetailsIntent(orderId, { orderNumber, order })
  }

  /**
   * Doesn't ask canBePaid again. The condition holds because drawRow leaves the button out for
   * orders that can't be paid here.
   */
  private readonly pay = (order: Order) => {
    addNewPaymentEvent('order_list', 'confirm_payment_amount', 'order_list')
    return payForOrder({ source: 'order_list', order, sourcePage: 'order_list' })
  }

  private readonly drawRow = (order: Order) => {
    // This one value decides both the title given to the card and whether the round button is
    // drawn, so the two can't disagree. The button lies beside the Pressable, not within it, so
    // that a tap on it pays without opening the order as well. The row's index is read with peek,
    // which takes the position without subscribing to the rows.
    const buttonTitle = canBePaid(order) ? getString('labelPay').toUpperCase() : undefined
    return (
      <div class="relative mb-2">
        <Pressable class="block w-full" id={`order_${order.orderNumber}`} onTap={() => this.openOrder(order)}>
          <OrderCard
            order={order}
            index={this.controller.orders.rows.peek().indexOf(order)}
            buttonTitle={buttonTitle}
          />
        </Pressable>
        {buttonTitle && (
          <RoundButton
            id={`pay_${order.orderNumber}`}
            size="medium"
            title={buttonTitle}
            label={`${buttonTitle} #${order.orderNumber}`}
            onTap={() => this.pay(order)}
            class="absolute! right-4 bottom-5 border border-green-dark bg-white text-green-dark shadow-none!"
          />
        )}
      </div>
    )
  }

  override getToolBar() {
    const { orders, dateOrder } = this.controller
    // A total of 0 is turned into undefined below, so that the title stands without a count
    // instead of with a zero.
    const count = orders.total.value
    // The arrow shows the order in force, not the one a tap would bring: 'asc' points up, 'desc'
    // down.
    const Icon = dateOrder.value === 'asc' ? ArrowUpNarrowWide : ArrowDownWideNarrow
    return (
      <ToolBar
        leading={<ClipboardList size={24} strokeWidth={1.5} class="mr-1 ml-3 shrink-0" />}
        title={getString('orders')}
        titleCount={count || undefined}
        actions={
          isOnline.value && (
            <TextButton
              title={getString('labelSortByDate')}
              icon={<Icon size={20} strokeWidth={1.5} class="shrink-0" />}
              iconSide="right"
              size="medium"
              class="shrink-0 text-white/72"
              id="sort_by_date"
              onTap={this.turnRound}
            />
          )
        }
      />
    )
  }

  override getBody() {
    return (
      <PagedListView
        list={this.controller.orders}
        skeleton={<OrderRowShimmer />}
        headingOf={getOrderMonth}
        class="pb-20"
        empty={
          <EmptyView
            picture={<EmptyOrders />}
            message={getString('textEmptyOrders')}
            text={getString('textCreateNewOrder')}
            onTap={this.createOrder}
            video={AppPreferences.enableEmptyStateFeature ? UserConfigSingleton.getOrderEmptyConfig() : undefined}
          />
        }
      >
        {this.drawRow}
      </PagedListView>
    )
  }

  override getFloatingActionButton() {
    // With no orders the empty view already has its own button for createOrder, so this one waits
    // for a total above 0. It also goes away while there is no connection.
    const hasOrders = this.controller.orders.total.value > 0
    return hasOrders && isOnline.value && <FloatingButton title={getString('addOrder')} onTap={this.createOrder} />
  }
}

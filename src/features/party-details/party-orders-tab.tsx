/*
 * Shows the orders with one counterparty as a paged list inside a tab. One history holds the rows
 * and their direction; the header and the list view share it, so a tap on the header reloads the
 * very list below it. PartyTab calls follow on mounting, which ties the list to order news and to
 * the telling of seen orders.
 */
import type { Order } from '../../backend/orders/order'
import { tellSeenOrders } from '../../backend/orders/order-creation'
import { getOrdersWithCounterparty } from '../../backend/orders/order-graph-repo'
import { followNews } from '../../backend/orders/order-news'
import { getUserRoleEnum } from '../../core/app-preferences'
import { whenSeen } from '../../core/loading/when-seen'
import { orderDetailsIntent } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { OrderCard } from '../../ui/cards/order-card'
import { EmptyView } from '../../ui/lists/empty-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { EmptyOrders } from '../../ui/pictures/empty-orders'
import { OrderRowShimmer } from '../../ui/skeletons/order-row-shimmer'
import { addOrder } from './dealings'
import { PartyHistory } from './party-history'
import { PartyTab } from './party-tab'
import { SortHeader } from './sort-header'

/** What the trader has bought from a counterparty, or sold to him. */
export class PartyOrdersTab extends PartyTab {
  /**
   * Bound to the userId that the tab was made with: another party in later props wouldn't change
   * whose orders are loaded.
   */
  private readonly history = new PartyHistory(this.props.party.userId, {
    name: 'orders',
    getPage: getOrdersWithCounterparty,
    keyOf: ({ orderId }: Order) => orderId,
  })

  override follow() {
    const { list } = this.history
    // PartyTab hands these to untilGone. A listener started here but left out of the array would
    // not be stopped with the tab.
    return [followNews(list), whenSeen(list, tellSeenOrders)]
  }

  override onScreenReady() {
    void this.history.list.reload()
  }

  private readonly openOrder = (order: Order) => {
    const { orderId, orderNumber } = order
    // Names the other side, not the trader's own: a 'ca' reports 'loaders', an 'la' reports
    // 'buyers'.
    const screen = getUserRoleEnum() === 'ca' ? 'loaders' : 'buyers'
    sendGlobalEvent('app_orders_select', 'CLICK', { screen, order_id: orderId })
    return orderDetailsIntent(orderId, { orderNumber, order })
  }

  private readonly drawOrder = (order: Order) => (
    <Pressable class="mb-2 block w-full" id={`order_${order.orderNumber}`} onTap={() => this.openOrder(order)}>
      <OrderCard order={order} index={0} showsCounterparty={false} />
    </Pressable>
  )

  override getBody() {
    // Read at each drawing, so the name in the empty text follows the props.
    const { party } = this.props
    return (
      <PagedListView
        list={this.history.list}
        skeleton={<OrderRowShimmer />}
        header={<SortHeader history={this.history} one="order" many="orders" />}
        empty={
          <EmptyView
            picture={<EmptyOrders />}
            message={fill(getString('order_empty'), party.firstName)}
            text={getString('addOrder')}
            onTap={() => addOrder(party, 'bottom')}
          />
        }
      >
        {this.drawOrder}
      </PagedListView>
    )
  }
}

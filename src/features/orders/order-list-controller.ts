import { signal } from '@preact/signals'
import type { Order } from '../../backend/orders/order'
import { tellSeenOrders } from '../../backend/orders/order-creation'
import { type DateOrder, getOrderList } from '../../backend/orders/order-graph-repo'
import { followNews } from '../../backend/orders/order-news'
import { getOrderMonth } from '../../backend/orders/order-sides'
import { keepGrouped } from '../../core/loading/grouped-list'
import { PagedList } from '../../core/loading/paged-list'
import { whenSeen } from '../../core/loading/when-seen'
import { sendGlobalEvent } from '../../platform/analytics'

/** All that the trader has bought or sold, newest first until he turns it round. */
export class OrderListController {
  readonly dateOrder = signal<DateOrder>('desc')
  readonly orders = new PagedList((page, rowsBefore) => getOrderList(page, rowsBefore, this.dateOrder.peek()), {
    firstPage: 1,
    keyOf: ({ orderId }: Order) => orderId,
    holds: 'order',
  })

  constructor() {
    keepGrouped(this.orders, getOrderMonth)
    whenSeen(this.orders, tellSeenOrders)
  }

  /** From then on the list is told what becomes of its orders on other pages. Returns the way to stop. */
  readonly follow = () => followNews(this.orders)

  readonly turnRound = () => {
    this.dateOrder.value = this.dateOrder.peek() === 'desc' ? 'asc' : 'desc'
    void this.orders.reload()
    sendGlobalEvent('app_orders_sort', 'CLICK', { sortby_date: this.dateOrder.peek() })
  }
}

import { signal } from '@preact/signals'
import type { Order } from '../../backend/orders/order'
import { type DateOrder, getOrderList } from '../../backend/orders/order-graph-repo'
import { getOrderMonth } from '../../backend/orders/order-sides'
import { keepGrouped } from '../../core/grouped-list'
import { PagedList } from '../../core/paged-list'
import { sendGlobalEvent } from '../../platform/analytics'

/** All that the trader has bought or sold, newest first until he turns it round. */
export class OrderListController {
  readonly dateOrder = signal<DateOrder>('desc')
  readonly orders = new PagedList((page) => getOrderList(page, this.dateOrder.peek()), {
    firstPage: 1,
    keyOf: ({ orderId }: Order) => orderId,
  })

  constructor() {
    keepGrouped(this.orders, getOrderMonth)
  }

  readonly turnRound = () => {
    this.dateOrder.value = this.dateOrder.peek() === 'desc' ? 'asc' : 'desc'
    void this.orders.reload()
    sendGlobalEvent('app_orders_sort', 'CLICK', { sortby_date: this.dateOrder.peek() })
  }
}

import { effect, signal } from '@preact/signals'
import type { Order } from '../../backend/orders/order'
import { type DateOrder, getOrderList } from '../../backend/orders/order-graph-repo'
import { getOrderMonth } from '../../backend/orders/order-sides'
import { PagedList } from '../../core/paged-list'
import { sendGlobalEvent } from '../../platform/analytics'

/** Orders of one month stand together, where the first of them is. */
export function groupByMonth(orders: readonly Order[]): readonly Order[] {
  const months = new Map<string, Order[]>()
  for (const order of orders) {
    const month = getOrderMonth(order)
    const group = months.get(month)
    if (group) group.push(order)
    else months.set(month, [order])
  }
  const grouped = [...months.values()].flat()
  return grouped.some((order, index) => order !== orders[index]) ? grouped : orders
}

/** All that the trader has bought or sold, newest first until he turns it round. */
export class OrderListController {
  readonly dateOrder = signal<DateOrder>('desc')
  readonly orders = new PagedList((page) => getOrderList(page, this.dateOrder.peek()), {
    firstPage: 1,
    keyOf: ({ orderId }: Order) => orderId,
  })

  constructor() {
    effect(() => {
      const rows = this.orders.rows.value
      const grouped = groupByMonth(rows)
      if (grouped !== rows) this.orders.change(() => grouped)
    })
  }

  readonly turnRound = () => {
    this.dateOrder.value = this.dateOrder.peek() === 'desc' ? 'asc' : 'desc'
    void this.orders.reload()
    sendGlobalEvent('app_orders_sort', 'CLICK', { sortby_date: this.dateOrder.peek() })
  }
}

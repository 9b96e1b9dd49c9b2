/*
 * Runs the order list controller against a mocked getOrderList and checks three things: how pages
 * are merged and turned round, how news about single orders changes rows already loaded, and when
 * the list asks the server again. News reaches a list only between follow() and the stop function
 * it returns.
 */
import { expect, test, vi } from 'vitest'
import { type Order, readOrder } from '../../backend/orders/order'
import { getOrderList } from '../../backend/orders/order-graph-repo'
import { orderNews } from '../../backend/orders/order-news'
import { done } from '../../core/outcome'
import { OrderListController } from './order-list-controller'

vi.mock('../../backend/orders/order-graph-repo', () => ({ getOrderList: vi.fn() }))
vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

const dated = (order_id: string, dispatch_date: string) => readOrder({ order_id, dispatch_date })

test('orders of a month stand together, also those of a later page; turned round, the list starts anew', async () => {
  const pages = [
    [dated('a', '2024-03-20'), dated('b', '2024-02-10')],
    [dated('c', '2024-03-01'), dated('b', '2024-02-10')],
  ]
  // Pages count from 1, so page 1 is pages[0]. The total is 3 for four rows because 'b' comes on
  // both pages.
  vi.mocked(getOrderList).mockImplementation(async (page) =>
    done({ rows: pages[page - 1]!, total: 3, isLast: page === 2 }),
  )
  const { orders, turnRound } = new OrderListController()
  const ids = () => orders.rows.value.map(({ orderId }: Order) => orderId)
  await orders.reload()
  await orders.loadMore()
  // 'c' is of March and moves up behind 'a', ahead of February's 'b', which is kept once.
  expect([ids(), orders.total.value]).toEqual([['a', 'c', 'b'], 3])
  turnRound()
  expect(ids()).toEqual([])
  // Nothing is awaited after turnRound: the rows must be gone and page 1 asked for, with no rows
  // before it, in the same step.
  expect(vi.mocked(getOrderList).mock.lastCall).toEqual([1, 0, 'asc'])
})

test('the list shows what has become of an order on its own page', async () => {
  const la = { user_id: '7' }
  const rows = ['a', 'b', 'c'].map((order_id) =>
    readOrder({ order_id, total_amount: '900', unsettled_amount: '900', la }),
  )
  vi.mocked(getOrderList).mockResolvedValue(done({ rows, total: 3, isLast: true }))
  const { orders, follow } = new OrderListController()
  await orders.reload()
  const stop = follow()
  // It names neither total nor la, so the row must keep its '900' and user '7' while balance and
  // image count change.
  const paid = readOrder({ order_id: 'a', unsettled_amount: '0', images: [{ url: 'slip.jpg' }] })
  orderNews.emit({ orderId: 'a', order: paid })
  // News without an order takes the row out and lowers the total from 3 to 2.
  orderNews.emit({ orderId: 'b' })
  orderNews.emit({ orderId: 'elsewhere' })
  stop()
  // After stop() the same kind of news must leave 'c' standing.
  orderNews.emit({ orderId: 'c' })
  expect([orders.rows.value, orders.total.value]).toMatchObject([
    [{ orderId: 'a', balanceAmount: '0', totalAmount: '900', imageCount: 1, la: { userId: '7' } }, { orderId: 'c' }],
    2,
  ])
})

test('where somebody else has paid, and the order no longer says what is due, the list is asked again', async () => {
  const row = readOrder({ order_id: 'a', total_amount: '900', unsettled_amount: '900' })
  const rest = readOrder({ order_id: 'a', total_amount: '900', unsettled_amount: '400' })
  vi.mocked(getOrderList).mockResolvedValue(done({ rows: [row], total: 1, isLast: true }))
  const { orders, follow } = new OrderListController()
  await orders.reload()
  const stop = follow()
  vi.mocked(getOrderList).mockResolvedValue(done({ rows: [rest], total: 1, isLast: true }))
  // It names a payment of 500 but no unsettled amount, so the row's old 900 can't stand and
  // becomes blank until the server says 400.
  const order = readOrder({ order_id: 'a', related_payments: [{ mode: 'cash', amount: '500' }] })
  orderNews.emit({ orderId: 'a', order })
  stop()
  expect(orders.rows.value).toMatchObject([{ balanceAmount: '' }])
  orders.keepCurrent()
  await vi.waitFor(() => expect(orders.rows.value).toMatchObject([{ balanceAmount: '400' }]))
})

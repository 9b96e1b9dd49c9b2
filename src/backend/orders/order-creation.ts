import type { WhenRead } from '../../core/loading/when-seen'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { done, type Outcome } from '../../core/outcome'
import { mayBe, mayBeAmount } from '../records/may-be'
import { findRows } from '../records/pages'
import { createOrder, type OrderSource } from '../rest-client/orders'
import type { Order } from './order'
import { OrderImageAppender } from './order-detail-repository'
import { getOrdersWithCounterparty } from './order-graph-repo'
import { type CreatedOrder, type OrderPostModel, type OrderWish, orderPostBody } from './order-post-model'
import { getOwnDate } from './order-sides'

/** All orders that the trader has sent, whichever way he records them, until he knows what became of them. */
export const orderWishes = new WishBook<OrderWish>('order')

/** A row that doesn't say who has recorded it may be the trader's own. */
const dayOf = (order: Order, { creatorRole }: OrderWish) =>
  getOwnDate(order.creatorRole ? order : { ...order, creatorRole }) || order.orderDate

/** Whether an order may be the one that was sent. A row of a list names the commodity without its id. */
const looksLike = (wish: OrderWish) => (order: Order) =>
  mayBe(order.creatorRole, wish.creatorRole) &&
  mayBe(dayOf(order, wish), wish.date) &&
  (!order.commodity?.id || String(order.commodity.id) === wish.commodityId) &&
  (!order.ca || order.ca.userId === wish.caId) &&
  (!order.la || order.la.userId === wish.laId) &&
  mayBeAmount(order.totalAmount, wish.totalAmount)

/** Looks among the orders with the counterparty, the latest day first, until they are older than the wish. */
export function findEqualOrders(wish: OrderWish): Promise<Outcome<readonly CreatedOrder[]>> {
  const counterpartyId = wish.creatorRole === 'ca' ? wish.laId : wish.caId
  const which = { counterpartyId, role: wish.creatorRole, sortType: 'descending' } as const
  return findRows(
    (page, rowsBefore) => getOrdersWithCounterparty({ ...which, page }, rowsBefore),
    looksLike(wish),
    (order) => dayOf(order, wish) !== '' && dayOf(order, wish) < wish.date,
  )
}

/** Hand it to `whenSeen` with each list of orders that he is shown: one that he has sent and reads there is settled. */
export const tellSeenOrders = (orders: readonly Order[], whenRead?: WhenRead) =>
  orderWishes.see((wish) => orders.filter(looksLike(wish)).map(({ orderId }) => orderId), whenRead)

interface Options {
  source: OrderSource
  /** The addresses of the files that are stored, and are attached once the order is there. */
  getImageUrls?: () => readonly string[]
  /** What goes out with the order beside the wish itself. */
  getBill?: () => Pick<OrderPostModel, 'pdfUrl' | 'ezorviType'>
}

/** Creates one order and attaches its files, each once. */
export function createOrderCreation({ source, getImageUrls = () => [], getBill }: Options) {
  let appender: OrderImageAppender | undefined
  return new Creation<OrderWish, CreatedOrder>(
    {
      service: 'APP',
      create: (wish, key) => createOrder(orderPostBody({ ...wish, ...getBill?.() }), source, key),
      list: findEqualOrders,
      isPaged: true,
      idOf: ({ orderId }) => orderId,
      adds: 'order',
      complete: async ({ orderId }) => {
        const urls = getImageUrls()
        appender ??= new OrderImageAppender(orderId)
        return urls.length > 0 ? appender.updateImages(urls) : done(undefined)
      },
    },
    orderWishes,
  )
}

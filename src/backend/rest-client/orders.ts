import { consent, data } from '../envelopes'
import { readOrderDetail } from '../orders/order'
import { readCreatedOrder } from '../orders/order-post-model'
import { get, type Id, path, post, put } from '../rest'

/** Where a trader was when he began an order. */
export type OrderSource =
  | 'home'
  | 'orders'
  | 'dsfeed'
  | 'global_pool_top'
  | 'global_pool_bottom'
  | 'my_agents_top'
  | 'my_agents_bottom'
  | 'ezorvi'

export const createOrder = post(
  'APP',
  (order: object, source: OrderSource, changeKey?: string) => ({
    path: '/v2/order/create/new',
    query: { source },
    body: order,
    changeKey,
  }),
  data(readCreatedOrder),
)

export const getOrderDetail = get(
  'APP',
  (id: Id) => ({ path: path`/order/details/${id}`, asked: { order_id: id } }),
  data(readOrderDetail),
)

export const appendOrderImage = put(
  'APP',
  (id: Id, images: object, changeKey?: string) => ({
    path: path`/order/append/images/${id}`,
    body: images,
    changeKey,
  }),
  consent,
)

export const cancelOrder = put(
  'APP',
  (id: Id, status: 'cancelled' | 'rejected', changeKey?: string) => ({
    path: path`/v2/order/cancel/order/${id}`,
    body: { status },
    changeKey,
  }),
  consent,
)

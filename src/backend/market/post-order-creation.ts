import { Creation } from '../../core/creation'
import { findEqualOrders, type OrderWish, orderWishes } from '../orders/order-creation'
import type { CreatedOrder } from '../orders/order-post-model'
import { getCreateOrderDateKey } from '../orders/order-sides'
import { createOrder } from '../rest-client/orders'

/** An order on a managed client's post: so much of what he buys or sells, at the rate of the day. */
export interface PostOrderWish extends OrderWish {
  postId: string
  quantity: string
  quantityUnit: string
  rate: string
  rateUnit: string
}

const postOrderBody = (order: PostOrderWish, images: readonly string[]) => ({
  ca_id: order.caId,
  la_id: order.laId,
  commodity: order.commodityId,
  creator_role: order.creatorRole,
  [getCreateOrderDateKey(order.creatorRole)]: order.date,
  total_amount: order.totalAmount,
  images,
  image_count: images.length,
  order_id: '',
  post_id: order.postId,
  quantity: Number(order.quantity),
  quantity_unit: order.quantityUnit,
  buying_rate: Number(order.rate),
  buying_rate_unit: order.rateUnit,
})

/** Creates one order on a post, with the photos that are stored. */
export const createPostOrderCreation = (getImageUrls: () => readonly string[]) =>
  new Creation<PostOrderWish, CreatedOrder>(
    {
      service: 'APP',
      create: (wish, key) => createOrder(postOrderBody(wish, getImageUrls()), 'dsfeed', key),
      list: findEqualOrders,
      idOf: ({ orderId }) => orderId,
    },
    orderWishes,
  )

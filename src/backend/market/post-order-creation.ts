import { Creation } from '../../core/once/creation'
import { findEqualOrders, orderWishes } from '../orders/order-creation'
import { type CreatedOrder, type OrderWish, orderBody } from '../orders/order-post-model'
import { createOrder } from '../rest-client/orders'

/** An order on a managed client's post: so much of what he buys or sells, at the rate of the day. */
export interface PostOrderWish extends OrderWish {
  postId: string
  quantity: string
  quantityUnit: string
  rate: string
  rateUnit: string
}

const bodyOf = (order: PostOrderWish, images: readonly string[]) => ({
  ...orderBody(order),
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
      create: (wish, key) => createOrder(bodyOf(wish, getImageUrls()), 'dsfeed', key),
      list: findEqualOrders,
      isPaged: true,
      idOf: ({ orderId }) => orderId,
      adds: 'order',
    },
    orderWishes,
  )

/** Orders for as much of the same post on the same day, of which nobody could say so far whether they exist. */
export const getPostOrdersInDoubt = (wish: PostOrderWish): readonly PostOrderWish[] => {
  const sameIn = ['postId', 'quantity', 'quantityUnit', 'date'] as const
  return (orderWishes.getInDoubt(wish) as readonly PostOrderWish[]).filter((earlier) =>
    sameIn.every((name) => earlier[name] === wish[name]),
  )
}

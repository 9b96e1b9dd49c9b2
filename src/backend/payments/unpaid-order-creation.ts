import { Creation } from '../../core/once/creation'
import { mapOutcome } from '../../core/outcome'
import type { Order } from '../orders/order'
import { findEqualOrders, orderWishes } from '../orders/order-creation'
import { type CreatedOrder, type OrderWish, paidOrderBody } from '../orders/order-post-model'
import { createPaidOrder, getOrderDetails, type NewPaidOrder } from './payment-graph-repo'

/** An order that is paid at once. It goes to another service than other orders, and so under a key of its own. */
export interface UnpaidOrderWish extends OrderWish {
  isPaidAtOnce: true
}

export type CreatedUnpaidOrder = Pick<CreatedOrder, 'orderId'>

interface Options {
  /** What goes out with the order beside the wish itself. */
  getRest: () => Pick<NewPaidOrder, 'images' | 'source_district_id' | 'target_district_id'>
  onRead: (order: Order) => unknown
}

/** Creates the order for which a trader is about to pay, once, and reads how the back end has it. */
export const createUnpaidOrderCreation = ({ getRest, onRead }: Options) =>
  new Creation<UnpaidOrderWish, CreatedUnpaidOrder>(
    {
      service: 'GRAPHQL',
      create: async (wish, key) =>
        mapOutcome(await createPaidOrder({ ...paidOrderBody(wish), ...getRest() }, key), (orderId) => ({ orderId })),
      list: findEqualOrders,
      isPaged: true,
      idOf: ({ orderId }) => orderId,
      adds: 'order',
      complete: async ({ orderId }) => mapOutcome(await getOrderDetails(orderId), onRead),
    },
    orderWishes,
  )

import type { RoleEnum } from '../../core/app-preferences'
import { recordReader, text, whole } from '../records/fields'
import { getCreateOrderDateKey } from './order-sides'

/**
 * An order that a trader wants. The bill from which it was made is no part of the wish. Leave a new field out
 * (`undefined`) while it is empty: phones find what is in doubt by the wish's text, and after an update would send it a
 * second time.
 */
export interface OrderWish {
  caId: string
  laId: string
  commodityId: string
  creatorRole: RoleEnum
  /** yyyy-MM-dd */
  date: string
  /** Whole rupees, digits only. */
  totalAmount: string
  /** The post on which it was ordered. */
  postId?: string | undefined
}

/** A new order with the bill from which it was made, and of which kind that is. */
export interface OrderPostModel extends OrderWish {
  pdfUrl?: string
  ezorviType?: string
}

/** What every new order says, whatever else goes out with it. */
export const orderBody = (order: OrderWish) => ({
  ca_id: order.caId,
  la_id: order.laId,
  commodity: order.commodityId,
  creator_role: order.creatorRole,
  [getCreateOrderDateKey(order.creatorRole)]: order.date,
  total_amount: order.totalAmount,
})

/** The same in the words of the service that takes an order which is paid at once. */
export const paidOrderBody = (order: OrderWish) => ({
  total_amount: Number(order.totalAmount),
  commodity_id: Number(order.commodityId),
  ca_uid: order.caId,
  la_uid: order.laId,
  order_date: order.date,
  creator_role: order.creatorRole,
})

/** An order that is only recorded. */
export const orderPostBody = ({ postId, pdfUrl, ezorviType, ...order }: OrderPostModel) => ({
  ...orderBody(order),
  ezorvi_link: pdfUrl ?? null,
  logistics: null,
  ezorvi_type: ezorviType ?? null,
  ...(postId !== undefined && { post_id: postId }),
})

/** How the back end calls the order that it has just created. */
export const readCreatedOrder = recordReader({ orderId: text('order_id'), orderNumber: whole('id') })

export type CreatedOrder = ReturnType<typeof readCreatedOrder>

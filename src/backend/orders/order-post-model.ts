import type { RoleEnum } from '../../core/app-preferences'
import { recordReader, text, whole } from '../records/fields'
import { getCreateOrderDateKey } from './order-sides'

/** A new order, as it is sent. */
export interface OrderPostModel {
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
  /** The bill from which it was made, and of which kind that is. */
  pdfUrl?: string
  ezorviType?: string
}

export const orderPostBody = ({ postId, ...order }: OrderPostModel) => ({
  ca_id: order.caId,
  la_id: order.laId,
  commodity: order.commodityId,
  creator_role: order.creatorRole,
  [getCreateOrderDateKey(order.creatorRole)]: order.date,
  total_amount: order.totalAmount,
  ezorvi_link: order.pdfUrl ?? null,
  logistics: null,
  ezorvi_type: order.ezorviType ?? null,
  ...(postId !== undefined && { post_id: postId }),
})

/** How the back end calls the order that it has just created. */
export const readCreatedOrder = recordReader({ orderId: text('order_id'), orderNumber: whole('id') })

export type CreatedOrder = ReturnType<typeof readCreatedOrder>

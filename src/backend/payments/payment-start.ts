import { after } from '../../core/after'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { mergeOrders, type Order } from '../orders/order'
import { lookUpOrder } from '../orders/order-news'
import type { OrderConfig } from './order-config'

/** After so long without an answer, he goes on with the order as he has read it. */
const untilKnown = 5000

/**
 * The order as it stands now: the other side may have recorded a payment since he was shown it. Where nobody can tell, it
 * is as he has read it.
 */
export async function readBeforePayment(order: Order): Promise<Outcome<Order>> {
  const asRead = after(untilKnown).then(() => done(order))
  const outcome = await Promise.race([lookUpOrder(order.orderId), asRead])
  const isKnown = outcome.status === 'done' || outcome.status === 'refused' || outcome.status === 'ended'
  return isKnown ? mapOutcome(outcome, (answer) => mergeOrders(order, answer)) : done(order)
}

/**
 * Whether a payment begins with the list of unpaid orders, or with a new order. Where their number isn't told, the list
 * shows whether there are any.
 */
export const hasUnpaidOrders = ({ unsettledOrderCount }: OrderConfig) => unsettledOrderCount !== 0

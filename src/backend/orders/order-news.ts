import { Happening } from '../../core/happening'
import { changesInSight, hasChangedSince, now } from '../../core/loading/changes'
import type { PagedList } from '../../core/loading/paged-list'
import type { Outcome } from '../../core/outcome'
import { getOrderDetail } from '../rest-client/orders'
import { isBalanceUnknown, mergeOrders, type Order } from './order'

interface OrderNews {
  orderId: string
  /** Absent when the order no longer exists. */
  order?: Order
}

/** What the trader has just been told of one order. */
export const orderNews = new Happening<OrderNews>()

/** The back end's code for an order that isn't there. */
const noSuchOrder = 90

export const isGone = (outcome: Outcome<unknown>) => outcome.status === 'refused' && outcome.code === noSuchOrder

/**
 * Asks how an order stands. Every place that shows the order hears of it too, unless the trader has changed something
 * since: the answer may not know of that, and what he has in sight is asked for again.
 */
export async function lookUpOrder(orderId: string): Promise<Outcome<Order>> {
  const since = now()
  const outcome = await getOrderDetail(orderId)
  if (outcome.status !== 'done' && !isGone(outcome)) return outcome
  // Not `showChange`, which would count as a change: two late answers would renew each other for ever.
  if (hasChangedSince(since)) changesInSight.value++
  else orderNews.emit(outcome.status === 'done' ? { orderId, order: outcome.value } : { orderId })
  return outcome
}

/** Keeps a list of orders true to what he learns of them on other pages. Returns the way to stop. */
export const followNews = (list: PagedList<Order>) =>
  orderNews.listen(({ orderId, order }) => {
    list.changeRow(orderId, order && ((row) => mergeOrders(row, order)))
    // Where the order doesn't say what is due, the list does.
    if (list.rows.peek().some((row) => row.orderId === orderId && isBalanceUnknown(row))) list.expire()
  })

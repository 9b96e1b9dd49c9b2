/*
 * Takes an order back by cancelling or rejecting it, and tells a doubtful result from a certain
 * one. withdrawOrder picks the word with getWayBack and runs the request through a Creation, to
 * which it hands findWithdrawn as the means to learn from the order whether it worked. Only a
 * withdrawal that is done is announced through orderNews.
 */
import { getPartyRole } from '../../core/app-preferences'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { cancelOrder } from '../rest-client/orders'
import { changeOrder, type Order } from './order'
import { isGone, lookUpOrder, orderNews } from './order-news'

/** Whoever recorded an order cancels it, the other one rejects it. */
export function getWayBack({ rejectionType, creatorRole }: Order) {
  if (rejectionType) return rejectionType === 'rejected' ? 'rejected' : 'cancelled'
  // getPartyRole names the other side: for a buyer ("ca") an order recorded by "la" is rejected,
  // his own is cancelled.
  return creatorRole === getPartyRole() ? 'rejected' : 'cancelled'
}

interface Withdrawal {
  orderId: string
  status: ReturnType<typeof getWayBack>
}

/** The order itself tells whether it has been withdrawn. */
async function findWithdrawn({ orderId, status }: Withdrawal): Promise<Outcome<string[]>> {
  const look = await lookUpOrder(orderId)
  // An order that is gone counts as withdrawn; the empty list below means that it still stands
  // with another status.
  if (isGone(look)) return done([orderId])
  return mapOutcome(look, (order) => (order.status === status ? [orderId] : []))
}

const withdrawals = new WishBook<Withdrawal>('order_withdrawal')

/** Cancels or rejects an order, once; `unanswered` while nobody knows whether that was done. */
export async function withdrawOrder(order: Order): Promise<Outcome<string>> {
  const { orderId } = order
  const status = getWayBack(order)
  const withdrawal = new Creation<Withdrawal, string>(
    {
      service: 'APP',
      create: async (_, key) => mapOutcome(await cancelOrder(orderId, status, key), () => orderId),
      list: findWithdrawn,
      idOf: (id) => id,
      isUnique: true,
    },
    withdrawals,
  )
  const outcome = await withdrawal.run({ orderId, status })
  if (outcome.status === 'done') orderNews.emit({ orderId, order: changeOrder(order, { status }) })
  // "ended" is passed on even when the state is unsure; any other outcome gives way to the doubt,
  // or the caller would take a failure for certain.
  const isInDoubt = withdrawal.state.peek() === 'unsure' && outcome.status !== 'ended'
  return isInDoubt ? { status: 'unanswered' } : outcome
}

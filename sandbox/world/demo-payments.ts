import { dayLength } from '../../src/core/day-length'
import { dayOf, demoSpan } from './days'
import { slipAddress } from './slip-address'
import { hasPartIn, isPayback, type Order, type Payment, sidesOf, type Trader, type World } from './world'

type Way = Pick<Payment, 'type' | 'mode' | 'state'>

const way = (type: Way['type'], mode: Way['mode'], state: Way['state'] = 'successful'): Way => ({ type, mode, state })

/** How one payment after the other is made. In the last way a buyer pays back what he has used of his credit. */
const ways: readonly Way[] = [
  way('record', 'bank'),
  way('live', 'bank'),
  way('record', 'cash'),
  way('zorvi_credit', 'zorvi'),
  way('record', 'upi'),
  way('live', 'bank', 'refunded'),
  way('record', 'cheque'),
  way('live', 'bank', 'in_progress'),
  way('live', 'zorvi'),
]

interface Plan extends Way {
  order: Order | undefined
  paidAt: number
}

/** Money for the older orders, the oldest first: some are paid at once, others in parts. */
function planPayments(trader: Trader, orders: readonly Order[], count: number): Plan[] {
  const older = orders.slice(0, Math.ceil(orders.length * 0.75))
  const waysOfTrader = trader.role === 'la' ? ways.slice(0, -1) : ways
  return Array.from({ length: Math.max(count, 0) }, (_, index) => {
    const made = waysOfTrader[index % waysOfTrader.length]!
    // Only the latest can still be under way.
    if (made.state === 'in_progress' && index + waysOfTrader.length >= count)
      return { ...made, order: orders.at(-2), paidAt: Date.now() - dayLength }
    const round = Math.floor(index / older.length)
    // Each round begins one order later: the second part of a payment comes in another way than the first.
    const order = isPayback(made) ? undefined : older[(index + round) % older.length]
    const paidAt = order
      ? order.createdAt + (3 + (index % 5) + round * 9) * dayLength
      : Date.now() - demoSpan * (1 - (index + 1) / count)
    const state = made.state === 'in_progress' ? 'successful' : made.state
    return { ...made, state, order, paidAt: Math.min(paidAt, Date.now()) }
  })
}

/** What a buyer has bought by credit and not paid back. */
const creditUsedBy = (world: World, { id }: Trader) =>
  world.payments
    .filter(({ caId, mode }) => caId === id && mode === 'zorvi')
    .reduce((sum, payment) => sum + (isPayback(payment) ? -payment.amount : payment.amount), 0)

export function addPayments(world: World, trader: Trader, partners: readonly Trader[], count: number) {
  const orders = partners
    .flatMap((party) => world.ordersOf(trader).filter((order) => hasPartIn(party, order)))
    .sort((one, other) => one.createdAt - other.createdAt)
  const plans = planPayments(trader, orders, count)
  for (const [index, { order, paidAt, type, mode, state }] of plans.entries()) {
    const due = order ? world.unsettledAmount(order) : 0
    const isLastPart = !plans.slice(index + 1).some((later) => later.order === order)
    const part = isLastPart ? due : Math.min(due, Math.ceil((due * 0.6) / 1000) * 1000)
    const givenBack = isPayback({ type, mode }) ? Math.floor(creditUsedBy(world, trader) / 2000) * 1000 : 0
    const id = world.nextId()
    world.payments.push({
      id: String(id),
      displayId: `ZP${id}`,
      ...sidesOf(trader, partners[index % partners.length]!),
      ...(isPayback({ type, mode }) && { laId: '' }),
      amount: givenBack || 5000 + index * 100,
      ...(order && part > 0 && { orderId: order.id, caId: order.caId, laId: order.laId, amount: part }),
      date: dayOf(paidAt),
      createdAt: paidAt,
      ...{ type, mode, state },
      receipts: type === 'record' && index % 4 === 0 ? [slipAddress('receipt', id)] : [],
    })
  }
}

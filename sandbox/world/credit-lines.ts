import { demoTraders } from './demo'
import { isPayback, kept, type Trader, type World } from './world'

/** What the operator lends to whom, in whole rupees. One of the demo's buyers has a credit line. */
const limits = kept((world) => new Map([[world.traderWithMobile(demoTraders[0]!.mobile)?.id, 1_000_000]]))

export const openCreditLine = (world: World, { id }: Trader, limit: number) => void limits(world).set(id, limit)

export const hasCreditLine = (world: World, { id }: Trader) => limits(world).has(id)

/** What a buyer has used of his credit and not paid back, and what he can still use. */
export function creditOf(world: World, buyerId: string) {
  const total = limits(world).get(buyerId) ?? 0
  const balance = world.payments
    .filter(({ caId, mode, state }) => caId === buyerId && mode === 'zorvi' && state === 'successful')
    .reduce((sum, payment) => sum + (isPayback(payment) ? -payment.amount : payment.amount), 0)
  const used = Math.max(balance, 0)
  return { total, used, left: Math.max(total - used, 0), advance: Math.max(-balance, 0) }
}

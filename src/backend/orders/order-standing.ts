import { type Amount, toAmount } from '../../core/money'
import type { TextKey } from '../../texts/localization'

/** How an order, its truck or a payment stands, as a pill says it. */
export interface Standing {
  text: TextKey
  kind: 'good' | 'waiting' | 'bad'
}

const standings: Readonly<Record<string, Standing>> = {
  approved: { text: 'approved', kind: 'good' },
  pending: { text: 'pending', kind: 'waiting' },
  rejected: { text: 'label_rejected', kind: 'bad' },
  cancelled: { text: 'label_cancelled', kind: 'bad' },
}

/** By the status of an order or of its truck. An order has no status where nobody has to agree to it. */
export const getOrderStanding = (status: string) => (Object.hasOwn(standings, status) ? standings[status] : undefined)

/** A truck with any other status has been cancelled. Nothing for one without a status. */
export const getTruckStanding = (status: string): Standing | undefined =>
  getOrderStanding(status) ?? (status ? { text: 'label_cancelled', kind: 'bad' } : undefined)

interface Deal {
  status: string
  total: string
  /** As the back end reckons: below zero when more was paid than the order costs. */
  unsettled: string
}

/** The buyer or the supplier has called the order off. */
export const isWithdrawn = ({ status }: Pick<Deal, 'status'>) => status === 'cancelled' || status === 'rejected'

/** An amount of an order: 0 when the order is withdrawn or the amount below zero, "" when it isn't known. */
const unlessWithdrawn = (deal: Deal, amount: Amount) =>
  isWithdrawn(deal) || toAmount(amount)?.lt(0) ? '0' : String(amount ?? '')

export const getPendingAmount = (deal: Deal) => unlessWithdrawn(deal, deal.unsettled)

export function getPaidAmount(deal: Deal) {
  const [total, unsettled] = [toAmount(deal.total), toAmount(deal.unsettled)]
  return unlessWithdrawn(deal, unsettled && total?.minus(unsettled))
}

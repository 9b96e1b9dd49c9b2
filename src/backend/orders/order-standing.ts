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

/** By the status of an order or of its truck. Orders have none where nobody has to agree. */
export const getOrderStanding = (status: string) => (Object.hasOwn(standings, status) ? standings[status] : undefined)

/** A truck that stands in none of these ways has been cancelled. None where nothing is said of it. */
export const getTruckStanding = (status: string): Standing | undefined =>
  getOrderStanding(status) ?? (status ? { text: 'label_cancelled', kind: 'bad' } : undefined)

interface Deal {
  status: string
  total: string
  /** As the back end reckons: below zero when more was paid than the order costs. */
  unsettled: string
}

/** One of the two has called it off. */
export const isWithdrawn = ({ status }: Pick<Deal, 'status'>) => status === 'cancelled' || status === 'rejected'

/** Of a withdrawn order nothing is paid and nothing is due; nowhere is it less than nothing. "" where nobody knows. */
const unlessWithdrawn = (deal: Deal, amount: Amount) =>
  isWithdrawn(deal) || toAmount(amount)?.lt(0) ? '0' : String(amount ?? '')

export const getPendingAmount = (deal: Deal) => unlessWithdrawn(deal, deal.unsettled)

export function getPaidAmount(deal: Deal) {
  const [total, unsettled] = [toAmount(deal.total), toAmount(deal.unsettled)]
  return unlessWithdrawn(deal, unsettled && total?.minus(unsettled))
}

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
}

/** By the status of an order or of its truck. Orders have none where nobody has to agree. */
export const getOrderStanding = (status: string) => (Object.hasOwn(standings, status) ? standings[status] : undefined)

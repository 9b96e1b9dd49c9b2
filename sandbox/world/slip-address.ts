import { createHmac } from 'node:crypto'
import { gatewayKey } from '../settings'

export type SlipKind = 'weighing' | 'bill' | 'receipt' | 'transport' | 'identity'

/** The photo of a paper lies where nobody finds it without its address. It goes with the order, payment, … of that id. */
export function slipAddress(kind: SlipKind, id: string | number) {
  const key = createHmac('sha256', gatewayKey).update(`${kind} ${id}`).digest('hex').slice(0, 16)
  return `/pages/slips/${kind}-${id}-${key}.svg`
}

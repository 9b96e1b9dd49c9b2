import type { LotItem } from '../../backend/e-bill/lot-item'
import { toKilograms, unitPricePerKg } from '../../core/money'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'

/** Tells of a lot that is on the bill now, in kilograms whatever its units are. */
export function sendLotEvent({ lotName, packets, weight, weightUnit, rate, priceUnit }: LotItem, draft: EZorviDraft) {
  const kilogram = draft.setup.config.units.find(({ id }) => id === 3)?.value ?? ''
  sendEZorviEvent('app_ezorvi_lot_add_lot_submit', 'CLICK', {
    lot_name: lotName,
    no_of_packets: String(packets),
    weight: `${toKilograms(weight, String(weightUnit.id))} ${kilogram}`,
    rate: `${unitPricePerKg(String(priceUnit.id), rate)}/${kilogram}`,
  })
}

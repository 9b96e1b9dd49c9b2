import type { LotItem } from '../../backend/e-bill/lot-item'
import type { UnitModel } from '../../backend/records/dash-board-config-model'
import { toKilograms, unitPricePerKg } from '../../core/money'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'

const kilogram = 3

/** Tonnes and quintals are told in kilograms; a bag counts as one, whatever it holds. */
const getToldUnit = ({ id }: UnitModel) => String(id === 1 || id === 2 ? id : kilogram)

/** Tells of a lot that is on the bill now. */
export function sendLotEvent({ lotName, packets, weight, weightUnit, rate, priceUnit }: LotItem, draft: EZorviDraft) {
  const unitName = draft.setup.config.units.find(({ id }) => id === kilogram)?.value ?? ''
  sendEZorviEvent('app_ezorvi_lot_add_lot_submit', 'CLICK', {
    lot_name: lotName,
    no_of_packets: String(packets),
    weight: `${toKilograms(weight, getToldUnit(weightUnit))} ${unitName}`,
    rate: `${unitPricePerKg(getToldUnit(priceUnit), rate)}/${unitName}`,
  })
}

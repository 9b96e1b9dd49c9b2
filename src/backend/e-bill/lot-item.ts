import { getTotalAmount } from '../../core/money'
import type { UnitModel } from '../records/dash-board-config-model'

/** Goods that are sold together, at one rate. */
export interface LotItem {
  /** "" where the commodity's name will do. */
  readonly lotName: string
  readonly packets: number
  /** Of all packets together. */
  readonly weight: number
  readonly weightUnit: UnitModel
  /** Rupees for one `priceUnit`. */
  readonly rate: number
  readonly priceUnit: UnitModel
}

/** What a lot costs, in whole rupees. */
export const getLotTotal = ({ weight, weightUnit, rate, priceUnit }: Omit<LotItem, 'lotName' | 'packets'>) =>
  getTotalAmount({ weight, weightUnit: String(weightUnit.id) }, { rate, rateUnit: String(priceUnit.id) }) ?? 0

import { batch, computed, type ReadonlySignal, signal } from '@preact/signals'
import type { EZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { getLotTotal, type LotItem } from '../../backend/e-bill/lot-item'
import type { UnitModel } from '../../backend/records/dash-board-config-model'
import { toAmount, withDecimal } from '../../core/money'
import { getString } from '../../texts/localization'
import { getNumber, getPlainText } from '../../ui/fields/field-rules'
import { getLimitText } from './limit-text'

export const lotFieldNames = ['lotName', 'packets', 'weight', 'rate'] as const
export type LotFieldName = (typeof lotFieldNames)[number]

type Limits = Pick<EZorviDynamicDataModel, 'maxLotNameLength' | 'maxPackets'>

const isAllowed: Readonly<Record<LotFieldName, (lot: LotItem, limits: Limits) => boolean>> = {
  lotName: ({ lotName }, { maxLotNameLength }) => getPlainText(lotName).length <= maxLotNameLength,
  packets: ({ packets }, { maxPackets }) => packets >= 1 && packets <= maxPackets,
  weight: ({ weight }) => weight >= 1,
  rate: ({ rate }) => rate > 0,
}

/** Weights are whole here: whoever sees "12." has typed 12.5, and doesn't mean 12. */
export const isCutOff = (weight: string) => weight.endsWith('.')

const makeFields = <Value>(initial: Value) => ({
  lotName: signal(initial),
  packets: signal(initial),
  weight: signal(initial),
  rate: signal(initial),
})

/** In these the first lot begins, where the back end knows them. */
const usualUnits = { weight: 2, price: 3 }

const findUnit = (units: readonly UnitModel[], wanted: number) => units.find(({ id }) => id === wanted) ?? units[0]!

/** One lot as it stands in the fields: a new one, or one that is being corrected. */
export class LotForm {
  readonly texts = makeFields('')
  readonly errors = makeFields<string | undefined>(undefined)
  readonly weightUnit
  readonly priceUnit
  readonly hasChosenUnit = signal(false)

  constructor(
    readonly config: EZorviDynamicDataModel,
    /** Those on the bill so far. */
    private readonly lots: ReadonlySignal<readonly LotItem[]>,
    lot?: LotItem,
  ) {
    const { weightUnit, priceUnit } = lot ?? this.getFirstUnits()
    this.weightUnit = signal(weightUnit)
    this.priceUnit = signal(priceUnit)
    if (!lot) return
    for (const name of lotFieldNames) this.texts[name].value = String(lot[name])
    this.texts.rate.value = withDecimal(lot.rate) ?? ''
  }

  /** A further lot is weighed and priced like the one before. */
  private getFirstUnits(): Pick<LotItem, 'weightUnit' | 'priceUnit'> {
    const { units } = this.config
    return (
      this.lots.peek().at(-1) ?? {
        weightUnit: findUnit(units, usualUnits.weight),
        priceUnit: findUnit(units, usualUnits.price),
      }
    )
  }

  /** While nothing is typed or chosen here, the lot before may still be corrected. Returns the way to stop following it. */
  readonly follow = () =>
    this.lots.subscribe(() => {
      const isUntouched = !this.hasChosenUnit.peek() && lotFieldNames.every((name) => this.texts[name].peek() === '')
      if (isUntouched) this.takeFirstUnits()
    })

  private takeFirstUnits() {
    const { weightUnit, priceUnit } = this.getFirstUnits()
    this.weightUnit.value = weightUnit
    this.priceUnit.value = priceUnit
  }

  readonly choose = (name: 'weightUnit' | 'priceUnit', unit: UnitModel) => {
    this.hasChosenUnit.value = true
    this[name].value = unit
  }

  readonly lot = computed(
    (): LotItem => ({
      lotName: this.texts.lotName.value.trim(),
      packets: getNumber(this.texts.packets.value),
      weight: getNumber(this.texts.weight.value),
      weightUnit: this.weightUnit.value,
      rate: getNumber(this.texts.rate.value),
      priceUnit: this.priceUnit.value,
    }),
  )

  readonly total = computed(() => getLotTotal(this.lot.value))

  private readonly faults = computed(() => {
    const isWeightCutOff = isCutOff(this.texts.weight.value)
    return lotFieldNames.filter(
      (name) => !isAllowed[name](this.lot.value, this.config) || (name === 'weight' && isWeightCutOff),
    )
  })

  readonly isComplete = computed(() => this.faults.value.length === 0)

  /** A name alone is no lot. */
  readonly isEmpty = computed(() => {
    const { packets, weight, rate } = this.texts
    return [packets, weight, rate].every(({ value }) => value === '' || toAmount(value)?.eq(0))
  })

  /** What a field says of a text that won't do. */
  readonly getError = (name: LotFieldName) => {
    const { lotNameError, maxLotNameLength, packetError, maxPackets } = this.config
    switch (name) {
      case 'lotName':
        return lotNameError || getLimitText(maxLotNameLength)
      case 'packets':
        return packetError || getLimitText(maxPackets)
      case 'weight':
        return getString('invalid_weight')
      case 'rate':
        return getString('invalid_rate')
    }
  }

  /** Says beside the fields what is wrong with them, or beside the first alone. */
  readonly showFaults = ({ onlyFirst = false } = {}) =>
    batch(() => {
      const faults = this.faults.peek()
      for (const name of onlyFirst ? faults.slice(0, 1) : faults) this.errors[name].value = this.getError(name)
      const hasNoPackets = this.errors.packets.peek() && this.lot.peek().packets < 1
      if (hasNoPackets && !this.config.packetError) this.errors.packets.value = getString('add_number_of_packet')
    })

  readonly clear = () =>
    batch(() => {
      for (const name of lotFieldNames) {
        this.texts[name].value = ''
        this.errors[name].value = undefined
      }
      this.hasChosenUnit.value = false
      this.takeFirstUnits()
    })
}

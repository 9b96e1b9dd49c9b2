import { computed, signal } from '@preact/signals'
import { type CommodityPickerModel, getCommodityName } from './records/commodity-picker-model'

/** The commodities that a trader has marked, in the order in which he did. */
export class CommodityChoice {
  readonly selectedCommodities = signal<readonly CommodityPickerModel[]>([])
  readonly selectedIds = computed<ReadonlySet<number>>(
    () => new Set(this.selectedCommodities.value.map(({ id }) => id)),
  )

  constructor(
    preSelected: readonly CommodityPickerModel[] = [],
    readonly isSingleSelection = false,
  ) {
    this.selectedCommodities.value = [...new Map(preSelected.map((commodity) => [commodity.id, commodity])).values()]
  }

  /** Marks or unmarks it; where only one can be chosen, it takes the place of the one before. */
  readonly select = (commodity: CommodityPickerModel) => {
    const others = this.selectedCommodities.peek().filter(({ id }) => id !== commodity.id)
    const isMarked = this.selectedIds.peek().has(commodity.id)
    if (this.isSingleSelection) this.selectedCommodities.value = [commodity]
    else this.selectedCommodities.value = isMarked ? others : [...others, commodity]
  }

  /** The names of the chosen commodities, as analytics events list them. */
  get names() {
    return (
      this.selectedCommodities
        .peek()
        .map((commodity) => getCommodityName(commodity))
        .join(', ') || 'null'
    )
  }
}

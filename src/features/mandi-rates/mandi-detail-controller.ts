import { computed, signal } from '@preact/signals'
import { getPriceTrend } from '../../backend/rest-client/mandi-rates'
import { Loadable } from '../../core/loading/loadable'
import type { MandiDetailProps } from '../../navigation/mandi-intents'
import { getChartDays } from './chart-points'

/** A week of prices in one mandi, and the day at which the trader looks. */
export class MandiDetailController {
  /** The newest day first. */
  readonly rates = new Loadable(() => getPriceTrend(this.opener.mandi.market, this.opener.commodity.defaultName))
  readonly chartDays = computed(() => getChartDays(this.rates.value.value ?? []))
  /** What it costs now: as the list of mandis has named it, until there is something newer. */
  readonly latest = computed(() => {
    const { mandi } = this.opener
    const newest = this.chartDays.value.at(-1)
    return newest && newest.arrivalDate >= mandi.arrivalDate ? newest : mandi
  })
  private readonly chosen = signal('')
  /** The newest, until he picks another, and once that is too old for the chart. */
  readonly selected = computed(() => {
    const days = this.chartDays.value.map(({ arrivalDate }) => arrivalDate)
    return days.includes(this.chosen.value) ? days.indexOf(this.chosen.value) : days.length - 1
  })

  constructor(private readonly opener: MandiDetailProps) {}

  readonly select = (index: number) => {
    this.chosen.value = this.chartDays.peek()[index]?.arrivalDate ?? ''
  }
}

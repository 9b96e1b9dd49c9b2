import { computed, signal } from '@preact/signals'
import type { Mandi } from '../../backend/mandi-rates/mandi'
import type { DayRate } from '../../backend/mandi-rates/price-trend'
import { getPriceTrend } from '../../backend/rest-client/mandi-rates'
import { Loadable } from '../../core/loading/loadable'
import type { MandiDetailProps } from '../../navigation/mandi-intents'
import { getChartDays } from './chart-points'
import { getPrice, getPriceRange } from './rate-wording'

/** A day and its prices as he reads them. */
const nameRate = (rate: DayRate | Mandi) => `${rate.arrivalDate} ${getPrice(rate.modalPrice)} ${getPriceRange(rate)}`

/** A week of prices in one mandi, and the day at which the trader looks. */
export class MandiDetailController {
  /** The newest day first. */
  readonly rates = new Loadable(() => getPriceTrend(this.opener.mandi.market, this.opener.commodity.defaultName))
  readonly chartDays = computed(() => getChartDays(this.rates.value.value ?? []))
  /**
   * What it costs now: as the list of mandis has named it, until there is something newer. The mandi may quote a second
   * variety, and its trend knows only one: that of this price if it has the same on the same day.
   */
  readonly latest = computed(() => {
    const { mandi } = this.opener
    const days = this.chartDays.value
    return days.some((day) => nameRate(day) === nameRate(mandi)) ? days.at(-1)! : mandi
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

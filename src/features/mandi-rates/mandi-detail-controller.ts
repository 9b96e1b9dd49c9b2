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
  private readonly chosen = signal<number | undefined>(undefined)
  /** The newest, until he picks another. */
  readonly selected = computed(() => this.chosen.value ?? this.chartDays.value.length - 1)

  constructor(private readonly opener: MandiDetailProps) {}

  readonly select = (index: number) => {
    this.chosen.value = index
  }
}

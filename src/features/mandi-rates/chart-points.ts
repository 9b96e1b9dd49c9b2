import type { DayRate } from '../../backend/mandi-rates/price-trend'
import { toAmount } from '../../core/money'

/** A quarter of the highest price, up to the first number, gives the second as the chart's step. */
const steps: readonly [upTo: number, step: number][] = [
  [99, 100],
  [500, 500],
  [999, 1000],
  [2499, 2500],
  [4999, 5000],
  [9999, 10_000],
  [99_999, 100_000],
  [999_999, 1_000_000],
  [9_999_999, 10_000_000],
]

/** What one of the chart's four steps stands for, in rupees. */
export function getChartStep(highestPrice: number) {
  const quarter = Math.trunc(highestPrice / 4)
  return steps.find(([upTo]) => quarter <= upTo)?.[1] ?? quarter
}

/** A day with its prices in steps of the chart. */
export interface ChartDay extends DayRate {
  day: Date
  steps: { max: number; min: number; modal: number }
}

/** The days from the oldest to the newest. One whose date or prices can't be read would mislead, and is left out. */
export function getChartDays(rates: readonly DayRate[]): ChartDay[] {
  const days = rates.flatMap((rate) => {
    const [max, min, modal] = [rate.maxPrice, rate.minPrice, rate.modalPrice].map((price) =>
      toAmount(price)?.toNumber(),
    )
    if (!rate.day || max === undefined || min === undefined || modal === undefined) return []
    return [{ ...rate, day: rate.day, prices: { max, min, modal } }]
  })
  const step = getChartStep(Math.max(...days.map(({ prices }) => prices.max)))
  return days
    .map(({ prices: { max, min, modal }, ...day }) => ({
      ...day,
      steps: { max: max / step, min: min / step, modal: modal / step },
    }))
    .sort((one, other) => one.day.getTime() - other.day.getTime())
}

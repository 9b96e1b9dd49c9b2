/*
 * Lists the days of a price trend in the order in which they are given, each with its modal price,
 * its range and an arrow. Unlike the chart, it keeps a day whose date cannot be read and shows
 * that date as it came.
 */
import { TrendingDown, TrendingUp } from 'lucide-preact'
import type { DayRate } from '../../backend/mandi-rates/price-trend'
import { getString } from '../../texts/localization'
import { DividerDottedLine } from '../../ui/cards/divider'
import { getPrice, getPriceRange, nameDay } from './rate-wording'

/**
 * There are two directions only: a day that is not marked as falling gets the green rising arrow,
 * even if it names no trend.
 */
const DailyRate = ({ rate }: { rate: DayRate }) => {
  // The capital letter matters, as JSX takes a lower-case name for an HTML element.
  const Trend = rate.isFalling ? TrendingDown : TrendingUp
  return (
    <div class="flex items-center gap-x-3 tight:flex-wrap py-3">
      <span class="body2_14ptRegular min-w-0 flex-1 tight:basis-full text-ink">
        {rate.day ? nameDay(rate.day, 'todayRate', 'yesterdayRate') : rate.arrivalDate}
      </span>
      <span class="tight:flex-1 not-tight:text-right">
        <span class="subTitle1_16ptBold block text-ink">{getPrice(rate.modalPrice)}</span>
        <span class="caption12ptRegular block text-ink-soft">{getPriceRange(rate)}</span>
      </span>
      <Trend size={24} strokeWidth={1.5} class={`shrink-0 ${rate.isFalling ? 'text-red' : 'text-green'}`} />
    </div>
  )
}

/** What the commodity cost on each day, the newest first. */
export const DailyRates = ({ rates }: { rates: readonly DayRate[] }) => (
  <section class="mt-4 bg-white p-4">
    <p class="caption12ptMedium flex justify-between pb-3 text-ink-soft">
      <span>{getString('date')}</span>
      <span>{getString('rateQuintal')}</span>
    </p>
    <ul>
      {rates.map((rate, index) => (
        <li key={index}>
          <DividerDottedLine />
          <DailyRate rate={rate} />
        </li>
      ))}
    </ul>
  </section>
)

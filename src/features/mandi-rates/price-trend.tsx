import { getString } from '../../texts/localization'
import type { MandiDetailController } from './mandi-detail-controller'
import { PriceChart } from './price-chart'
import { getPrice, nameDay } from './rate-wording'

const columns = [
  { title: 'maximum', price: 'maxPrice', dot: 'bg-green' },
  { title: 'minimum', price: 'minPrice', dot: 'bg-red' },
  { title: 'actual', price: 'modalPrice', dot: 'bg-blue' },
] as const

interface Props {
  title: string
  controller: MandiDetailController
}

/** The chart of the week, and above it the prices of the day that is picked on it. */
export const PriceTrend = ({ title, controller: { chartDays, selected, select } }: Props) => {
  const days = chartDays.value
  const day = days[selected.value]
  if (!day) return null
  const name = nameDay(day.day, 'today', 'yesterday')
  const prices = columns.map((column) => `${getString(column.title)} ${getPrice(day[column.price])}`)
  return (
    <section class="mt-4 bg-white p-4">
      <h2 class="subTitle1_16ptBold text-ink">{title}</h2>
      <div class="my-4 rounded-lg bg-ground p-3">
        <p class="subTitle2_14ptMedium text-ink">{name}</p>
        <dl class="mt-2 flex flex-wrap justify-between gap-x-4 gap-y-2">
          {columns.map(({ title, price, dot }) => (
            <div key={price}>
              <dt class="caption12ptRegular flex items-center gap-1.5 text-ink-soft">
                <span class={`size-2 rounded-full ${dot}`} />
                {getString(title)}
              </dt>
              <dd class="subTitle1_16ptBold text-ink">{getPrice(day[price])}</dd>
            </div>
          ))}
        </dl>
      </div>
      <PriceChart
        title={title}
        days={days}
        selected={selected.value}
        onSelect={select}
        description={`${name}: ${prices.join(', ')}`}
      />
    </section>
  )
}

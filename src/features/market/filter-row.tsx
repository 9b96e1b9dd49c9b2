import { CircleX, Funnel } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { CountBadge } from '../../ui/cards/count-badge'
import type { MarketFeedController } from './market-feed-controller'

interface Props {
  controller: MarketFeedController
  onFilter: () => unknown
  onClear: () => unknown
}

const look = 'min-w-0 border border-line-strong bg-white text-ink shadow-none!'

/** How many posts there are, or how many filters narrow them, and the ways to change that. */
export const FilterRow = ({ controller: { kind, posts, filterCount }, onFilter, onClear }: Props) => {
  const count = filterCount.value
  const title = count > 0 ? `${count} ${getString(count === 1 ? 'filter' : 'filters')}` : getString('applyFilter')
  return (
    <div
      class={`flex items-center gap-3 bg-white px-4 py-2 ${count > 0 ? 'flex-wrap justify-center' : 'justify-between'}`}
      data-testid="view_apply_filter_row"
    >
      {count === 0 && (
        <p class="subTitle2_14ptBold min-w-0 flex-1 text-ink">
          <span data-testid="tv_relevant_buyer_supplier">
            {getString(kind === 'DEMAND' ? 'relevantBuyers' : 'relevantSuppliers')}
          </span>
          {posts.rows.value.length > 0 && (
            <span data-testid="tv_relevant_buyer_supplier_count"> ({posts.total.value})</span>
          )}
        </p>
      )}
      <span class="relative flex shrink-0">
        <RoundButton
          id="btn_apply_filter"
          size="medium"
          title={title}
          icon={<Funnel size={16} strokeWidth={1.5} class="shrink-0" />}
          iconSide="right"
          onTap={onFilter}
          class={look}
        />
        {count > 0 && (
          <span class="pointer-events-none absolute -top-1 -right-1" data-testid="btn_filter_count">
            <CountBadge count={count} color="bg-red" />
          </span>
        )}
      </span>
      {count > 0 && (
        <RoundButton
          id="btn_clear_filter"
          size="medium"
          title={getString('clearAllFilter')}
          icon={<CircleX size={16} strokeWidth={1.5} class="shrink-0" />}
          iconSide="right"
          onTap={onClear}
          class={`max-w-max grow basis-[min-content] ${look}`}
        />
      )}
    </div>
  )
}

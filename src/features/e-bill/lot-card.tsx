import { X } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getLotTotal, type LotItem } from '../../backend/e-bill/lot-item'
import { getFormattedAmount, getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'

interface Props {
  lot: LotItem
  /** The title of a lot that has no name. */
  commodityName: string
  /** What can be done with it, at its foot. */
  children?: ComponentChildren
}

interface FigureProps {
  label: string
  unit?: string
  class?: string
  children: ComponentChildren
}

const Figure = ({ label, unit, class: look = '', children }: FigureProps) => (
  <div class={`min-w-0 ${look}`}>
    <dt class="caption12ptRegular text-ink-soft">
      {label}
      {unit && <span class="block">{unit}</span>}
    </dt>
    <dd class="subTitle2_14ptMedium mt-1 wrap-anywhere text-ink">{children}</dd>
  </div>
)

/** A lot with its figures. */
export const LotCard = ({ lot, commodityName, children }: Props) => (
  <div class="rounded-lg border border-line-strong bg-white p-4" data-testid="lot">
    <div class="flex items-baseline justify-between gap-4">
      <h2 class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{lot.lotName || commodityName}</h2>
      <p class="body2_14ptRegular shrink-0 text-ink-soft">
        {getFormattedAmount(lot.packets)} {getString(lot.packets === 1 ? 'packet' : 'packets')}
      </p>
    </div>
    <dl class="mt-3 flex items-end justify-between gap-2">
      <Figure label={getString('total_weight')} unit={fill(getString('inQuantity'), lot.weightUnit.value)}>
        {getFormattedAmount(lot.weight)}
      </Figure>
      <X size={14} class="mb-1 shrink-0 text-ink-faint" aria-hidden="true" />
      <Figure label={getString('rate')} unit={`(₹/${lot.priceUnit.value})`}>
        {getFormattedAmountWithRupeeSymbol(lot.rate)}
      </Figure>
      <Figure label={getString('total')} class="not-tight:text-right">
        {getFormattedAmountWithRupeeSymbol(getLotTotal(lot))}
      </Figure>
    </dl>
    {children}
  </div>
)

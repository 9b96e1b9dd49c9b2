/*
 * Draws a commodity in two sizes: as a large head above a list, and as a compact title for the
 * tool bar. Both show the name and picture at once and add the price range when the summary has
 * come. The head also takes children, which it places first in its relatively positioned box, so
 * that they can be laid out against it.
 */
import { MapPin } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import type { MandiSummary } from '../../backend/mandi-rates/mandi'
import type { RatedCommodity } from '../../navigation/mandi-intents'
import { getString } from '../../texts/localization'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { getPriceRange } from './rate-wording'

/**
 * Both sizes take the same two values, so the title can stand in for the head. In the head, a
 * mandi count of 0 is written as "--".
 */
interface Props {
  /**
   * Its name and picture are drawn without waiting for the summary.
   */
  commodity: RatedCommodity
  /** Nothing until it has come. */
  summary: MandiSummary | undefined
}

/** The commodity whose mandis are listed below. */
export const CommodityHead = ({ commodity, summary, children }: Props & { children: ComponentChildren }) => (
  <div class="relative flex min-h-30 items-center gap-4 bg-primary px-4 pb-4 text-white">
    {children}
    <span class="rounded-full bg-white p-1">
      <CommodityPicture isCircular imageUrl={commodity.imageUrl} size={72} />
    </span>
    <div class="min-w-0 flex-1">
      <p class="h4_20ptBold wrap-anywhere">{commodity.commodityName}</p>
      {summary && (
        <>
          <p class="caption12ptRegular mt-0.5 flex flex-wrap items-center gap-x-3">
            <span class="flex items-center gap-1">
              <MapPin size={14} strokeWidth={1.5} />
              {summary.mandiCount || '--'} {getString('mandis')}
            </span>
            {getString('rateQuintal')}
          </p>
          <p class="subTitle2_14ptBold mt-1">{getPriceRange(summary)}</p>
        </>
      )}
    </div>
  </div>
)

/** The same in the tool bar, once the head has been scrolled away. */
export const CommodityTitle = ({ commodity, summary }: Props) => (
  <span class="flex items-center gap-3">
    <span class="rounded-full bg-white p-0.5">
      <CommodityPicture isCircular imageUrl={commodity.imageUrl} size={32} />
    </span>
    <span class="min-w-0">
      <span class="subTitle2_14ptBold block truncate">{commodity.commodityName}</span>
      <span class="caption12ptRegular block truncate">{summary && getPriceRange(summary)}</span>
    </span>
  </span>
)

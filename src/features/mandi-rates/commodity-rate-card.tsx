/*
 * Draws one commodity as a row to tap, with its picture, name, number of mandis, unit and price
 * range. It keeps no state: what it shows comes from the given rate, and the tap is left to the
 * caller.
 */
import { MapPin } from 'lucide-preact'
import type { CommodityRate } from '../../backend/mandi-rates/commodity-rates'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { getPriceRange } from './rate-wording'

interface Props {
  /**
   * Its id becomes part of the row's own id, as in commodity_rate_2 for the id 2.
   */
  rate: CommodityRate
  /**
   * Gets no rate as an argument, so the caller has to bind it, as with a closure for each row.
   */
  onTap: () => unknown
}

/** A commodity and between which prices it is sold today. */
export const CommodityRateCard = ({ rate, onTap }: Props) => (
  <Pressable
    id={`commodity_rate_${rate.id}`}
    onTap={onTap}
    class="flex w-full items-center gap-4 border-line border-b bg-white px-4 py-3 text-left"
  >
    <CommodityPicture isCircular imageUrl={rate.imageUrl} size={64} />
    <span class="min-w-0 flex-1">
      <span class="subTitle1_16ptMedium block wrap-anywhere text-ink">{rate.commodityName}</span>
      <span class="caption12ptRegular mt-0.5 flex flex-wrap items-center gap-x-3 text-ink-soft">
        <span class="flex items-center gap-1">
          <MapPin size={14} strokeWidth={1.5} class="shrink-0 text-berry" />
          {rate.mandiCount} {getString('mandis')}
        </span>
        <span>{fill(getString('ratePerUnitModified'), rate.rateUnit)}</span>
      </span>
      <span class="body2_14ptBold mt-1 block text-green-dark">{getPriceRange(rate)}</span>
    </span>
  </Pressable>
)

import { Car, MapPin } from 'lucide-preact'
import type { Mandi } from '../../backend/mandi-rates/mandi'
import { getDay } from '../../core/dates'
import { currentLanguage, getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { getPrice, getPriceRange, writeOut } from './rate-wording'

/** "Rate on 05 March 2026"; all other languages put the date first. */
function getRateDate({ arrivalDate }: Mandi) {
  const day = getDay(arrivalDate)
  const words = [getString('rateOn'), day ? writeOut(day) : arrivalDate]
  return (currentLanguage.value === 'en' ? words : words.reverse()).join(' ')
}

/** A mandi, what a commodity costs there, and how far it is. */
export const MandiCard = ({ mandi, onTap }: { mandi: Mandi; onTap: () => unknown }) => (
  <Pressable id="mandi_rate" onTap={onTap} class="block w-full border-line border-b bg-white px-4 py-3 text-left">
    <span class="flex items-start gap-3">
      <span class="flex size-8 shrink-0 items-center justify-center rounded-full bg-blue-soft text-blue">
        <MapPin size={18} strokeWidth={1.5} />
      </span>
      <span class="min-w-0 flex-1">
        <span class="subTitle1_16ptMedium block wrap-anywhere text-ink">{mandi.market}</span>
        <span class="caption12ptRegular mt-0.5 block text-ink-soft">{getRateDate(mandi)}</span>
      </span>
      <span class="shrink-0 text-right">
        <span class="h4_20ptBold text-ink">{getPrice(mandi.modalPrice)}</span>
        <span class="caption12ptRegular text-ink-soft">/{mandi.rateUnit}</span>
      </span>
    </span>
    <span class="caption12ptMedium mt-1.5 flex flex-wrap justify-between gap-x-3 pl-11 text-ink-soft">
      {getPriceRange(mandi)}
      {mandi.distance && (
        <span class="flex items-center gap-1">
          <Car size={16} strokeWidth={1.5} />
          {mandi.distance} {mandi.distanceUnit}
        </span>
      )}
    </span>
  </Pressable>
)

/*
 * Draws a mandi as a row to tap, with the market, the price for a unit, its date, the distance and
 * the price range. Distance is a component of its own whose look comes from outside, so the page
 * of a single mandi can show it as a badge. The rows keep no state and leave the tap to the
 * caller.
 */
import { Car, MapPin } from 'lucide-preact'
import type { Mandi } from '../../backend/mandi-rates/mandi'
import { getDay } from '../../core/dates'
import { currentLanguage, getString } from '../../texts/localization'
import { writeDay } from '../../texts/written-days'
import { Pressable } from '../../ui/buttons/pressable'
import { getPrice, getPriceRange } from './rate-wording'

/** "Rate on 05 March 2026"; all other languages put the date first. */
function getRateDate({ arrivalDate }: Mandi) {
  // Without a readable day, the date is shown as it came.
  const day = getDay(arrivalDate)
  const words = [getString('rateOn'), day ? writeDay(day) : arrivalDate]
  // Reading the signal while the card is drawn ties the card to the language, so a switch puts the
  // two parts in the right order again. The reversal works in place, but on an array made anew at
  // each call.
  return (currentLanguage.value === 'en' ? words : words.reverse()).join(' ')
}

/** How far it is to a mandi; nothing where nobody knows. */
export const Distance = ({ mandi, class: look }: { mandi: Mandi; class: string }) =>
  mandi.distance && (
    <span class={`flex shrink-0 items-center gap-1 ${look}`}>
      <Car size={16} strokeWidth={1.5} />
      {mandi.distance} {mandi.distanceUnit}
    </span>
  )

/** A mandi, what a commodity costs there, and how far it is. */
export const MandiCard = ({ mandi, onTap }: { mandi: Mandi; onTap: () => unknown }) => (
  <Pressable
    id="mandi_rate"
    onTap={onTap}
    class="flex w-full items-start gap-3 border-line border-b bg-white px-4 py-3 text-left"
  >
    <span class="flex size-8 shrink-0 items-center justify-center rounded-full bg-blue-soft text-blue">
      <MapPin size={18} strokeWidth={1.5} />
    </span>
    <span class="caption12ptRegular min-w-0 flex-1 text-ink-soft">
      <span class="flex items-baseline justify-between gap-3">
        <span class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{mandi.market}</span>
        <span class="shrink-0">
          <span class="h4_20ptBold text-ink">{getPrice(mandi.modalPrice)}</span>/{mandi.rateUnit}
        </span>
      </span>
      <span class="mt-0.5 flex items-center justify-between gap-3">
        {getRateDate(mandi)}
        <Distance mandi={mandi} class="" />
      </span>
      <span class="caption12ptMedium mt-1 block text-ink">{getPriceRange(mandi)}</span>
    </span>
  </Pressable>
)

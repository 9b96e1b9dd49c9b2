import type { Signal } from '@preact/signals'
import { Star } from 'lucide-preact'

const stars = [1, 2, 3, 4, 5]

/** Five stars; once some are given, one at least stays. They follow every tap, however quick. */
export const StarBar = ({ rating }: { rating: Signal<number> }) => (
  <div class="flex justify-center gap-1">
    {stars.map((star) => (
      <button
        key={star}
        type="button"
        class="touch-target rounded-full"
        aria-label={`${star}/${stars.length}`}
        aria-pressed={star <= rating.value}
        data-testid={`rating${star - 1}`}
        onClick={() => {
          rating.value = star
        }}
      >
        <Star size={40} strokeWidth={1} class={star <= rating.value ? 'fill-sun text-sun' : 'fill-line text-line'} />
      </button>
    ))}
  </div>
)

import { Star } from 'lucide-preact'
import { PersonPicture } from '../pictures/person-picture'

/** A trader's rating, as the records show it. */
export const Rating = ({ rating, class: look = '' }: { rating: string; class?: string }) => (
  <span
    class={`inline-flex rounded-full bg-linear-to-r from-amber to-amber-dark p-px ${look}`}
    data-testid="view_ratings"
  >
    <span class="flex items-center gap-1.5 rounded-full bg-white py-1 pr-3 pl-1.5">
      <Star size={12} class="fill-amber text-amber" />
      <span class="caption12ptBold text-ink" data-testid="tv_rating_value">
        {rating}
      </span>
    </span>
  </span>
)

interface Props {
  imageUrl: string | null | undefined
  rating: string
  /** Whose picture stands in for a missing one. */
  role?: 'ca' | 'la'
  size?: number
}

/** A trader's photo with his rating on its lower edge. */
export const RatedPhoto = ({ imageUrl, rating, role = 'ca', size = 96 }: Props) => (
  <span class="relative inline-flex shrink-0 justify-center pb-2">
    <PersonPicture id="iv_user_profile" imageUrl={imageUrl} role={role} size={size} class="shadow-sm shadow-shadow" />
    <Rating rating={rating} class="absolute bottom-0" />
  </span>
)

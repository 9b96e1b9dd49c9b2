/** A trader is rated apart for what he buys and for what he supplies. */
interface Rated {
  role: string
  caRating: string
  laRating: string
}

/** "--" until somebody has rated him. */
export const showRating = (rating: string) => (Number(rating) ? rating : '--')

export const getOwnRating = ({ role, caRating, laRating }: Rated) => (role === 'ca' ? caRating : laRating)

/** A trader's rating in his own role. */
export const getDisplayRating = (trader: Rated) => showRating(getOwnRating(trader))

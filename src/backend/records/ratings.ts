import type { RoleEnum } from '../../core/app-preferences'

/** A trader is rated apart for what he buys and for what he supplies. */
interface Rated {
  caRating: string
  laRating: string
}

const shown = (rating: string) => (Number(rating) ? rating : '--')

export const getOwnRating = (trader: Rated & { role: string }) =>
  trader.role === 'ca' ? trader.caRating : trader.laRating

/** A trader's rating in his own role; "--" until somebody has rated him. */
export const getDisplayRating = (trader: Rated & { role: string }) => shown(getOwnRating(trader))

/** A counterparty's rating as the viewer meets him: a buyer sees how he supplies. */
export const getRatings = (party: Rated, viewer: RoleEnum) => shown(viewer === 'ca' ? party.laRating : party.caRating)

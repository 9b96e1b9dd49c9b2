import { Happening } from '../../core/happening'

/** The trader has published a post, or contacted the owner of one: the counts of both are out of date. */
export const ownMarketChanged = new Happening()

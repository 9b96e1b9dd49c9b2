import { Happening } from '../../core/happening'

/** The trader has contacted or published a post: how many there are of each is known anew. */
export const ownMarketChanged = new Happening()

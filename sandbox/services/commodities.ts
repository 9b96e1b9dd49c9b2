/*
 * Answers searches in the fixed list of commodities, either grouped under categories or as a flat
 * list of ids and names. Both routes filter with the same matching and differ only in the shape
 * they return.
 */
import { done, type SandboxService } from '../service'
import { commodities as all, type Commodity, commodityItem } from '../world/commodities'
import { isCalled, nameIn } from '../world/name-map'

const matching = (text?: string): Commodity[] => all.filter((commodity) => isCalled(commodity, text))

/** The commodities under their categories; a category of which there is none is left out. */
function byCategory(found: readonly Commodity[]) {
  // A Set keeps the order of first appearance, so categories follow the order of the commodities
  // found.
  const names = new Set(found.map(({ category }) => category))
  return [...names].map((name) => {
    const items = found.filter(({ category }) => category === name).map(commodityItem)
    // Each name was taken from a commodity in found, so there is at least one item.
    return { category_name: items[0]!.category_name, commodities: items }
  })
}

export const commodities: SandboxService = {
  signedIn: {
    'GET USER_SERVICE /commodity/master': ({ query }) => done(byCategory(matching(query.search))),
    'GET USER_SERVICE /commodity': ({ query }) =>
      done({
        items: matching(query.q).map((item) => ({ id: item.id, name: nameIn(item, query.lang) })),
      }),
  },
}

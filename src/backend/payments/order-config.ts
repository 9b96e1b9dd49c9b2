import { getMapCheckedString, type JsonMap, parseJsonMap } from '../../core/json-readers'
import { recordReader, rows, text, toldWhole, whole } from '../records/fields'

/** A commodity that is offered without a search, because the trader deals in it. */
const readFavouriteCommodities = recordReader({ id: whole('id'), name: text('name'), url: text('url') })

export type FavouriteCommodities = ReturnType<typeof readFavouriteCommodities>

/** The list comes as a text. */
const readFavourites = (map: JsonMap) =>
  rows(
    'list',
    readFavouriteCommodities,
  )(parseJsonMap(`{"list":${getMapCheckedString(map, 'favourite_commodities', '[]')}}`) ?? {})

export type OrderConfig = ReturnType<typeof readOrderConfig>

/** What a new payment starts with: whether there are unpaid orders, and which commodities a new one may be for. */
export const readOrderConfig = recordReader({
  /** For so many orders something is still to be paid, if the back end tells it. */
  unsettledOrderCount: toldWhole('unsettled_order_count'),
  favouriteCommodities: readFavourites,
})

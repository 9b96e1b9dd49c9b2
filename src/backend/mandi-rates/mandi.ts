import { inside, recordReader, rows, text, whole } from '../records/fields'

/** A mandi that quotes a commodity, and what it costs there. */
export type Mandi = ReturnType<typeof readMandi>

const readMandi = recordReader({
  /** This and the other names are in the trader's language. */
  market: inside('expected_lang', text('market')),
  district: inside('expected_lang', text('district')),
  state: inside('expected_lang', text('state')),
  commodity: inside('expected_lang', text('commodity')),
  minPrice: text('min_price'),
  maxPrice: text('max_price'),
  /** What most of the goods were sold for. */
  modalPrice: text('modal_price'),
  rateUnit: inside('expected_lang', text('weight_unit')),
  /** yyyy-MM-dd */
  arrivalDate: text('arrival_date'),
  distance: text('distance'),
  distanceUnit: text('distance_unit'),
})

/** An order in which the back end can list the mandis. */
export type MandiSorting = ReturnType<typeof readSorting>

const readSorting = recordReader({ name: text('name'), field: text('field'), type: text('type') })

/** What is the same on every page: how many mandis quote the commodity in all, between which prices. */
export type MandiSummary = Omit<ReturnType<typeof readMandiPage>, 'count' | 'results'>

export const readMandiPage = recordReader({
  results: rows('data', readMandi),
  /** How many the search has found. */
  count: whole('count'),
  mandiCount: text('total_mandis'),
  minPrice: text('min_price'),
  maxPrice: text('max_price'),
  sortings: rows('sorting_fields', readSorting),
})

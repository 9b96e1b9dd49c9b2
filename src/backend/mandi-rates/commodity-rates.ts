import { inside, recordReader, rows, text, whole } from '../records/fields'

const readCommodityRate = recordReader({
  id: text('id'),
  /** In the trader's language. */
  commodityName: inside('expected_lang', text('name')),
  /** By this name the mandis that quote it are asked for. */
  defaultName: text('name'),
  imageUrl: text('image_url'),
  mandiCount: text('total_mandis', '--'),
  minPrice: text('min_price'),
  maxPrice: text('max_price'),
  /** What the prices are for, such as a quintal. */
  rateUnit: inside('expected_lang', text('weight_unit')),
})

/** What a commodity costs today, over all mandis that quote it. */
export type CommodityRate = ReturnType<typeof readCommodityRate> & {
  /** The trader deals in it. */
  isOwn: boolean
}

const readLists = recordReader({
  count: whole('total_commodities'),
  own: rows('user_commodities', (row): CommodityRate => ({ ...readCommodityRate(row), isOwn: true })),
  others: rows('data', (row): CommodityRate => ({ ...readCommodityRate(row), isOwn: false })),
})

/** One page. The trader's own commodities come with the first, before all others. */
export const readCommodityRates = (result: Parameters<typeof readLists>[0]) => {
  const { count, own, others } = readLists(result)
  return { count, results: [...own, ...others] }
}

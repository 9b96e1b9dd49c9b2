import type { JsonMap } from '../../core/json-readers'
import { inside, recordReader, rows, text, whole } from './fields'
import { getDisplayName, readLocalizedString } from './localized-string'

const readCommodity = recordReader({
  id: whole('id'),
  categoryMap: inside('category_name', readLocalizedString),
  commodityMap: inside('commodity_name', readLocalizedString),
  imageUrl: text('url'),
})

/** A commodity, wherever one is shown or chosen; its id alone says which it is. */
export type CommodityPickerModel = ReturnType<typeof readCommodity>

/** None without an id: nobody could order it. */
export function readCommodityPickerModel(map: JsonMap): CommodityPickerModel | undefined {
  const commodity = readCommodity(map)
  return commodity.id === 0 ? undefined : commodity
}

/** The same in the words of the back end. */
export const writeCommodity = ({ id, categoryMap, commodityMap, imageUrl }: CommodityPickerModel) => ({
  id,
  category_name: categoryMap,
  commodity_name: commodityMap,
  url: imageUrl,
})

export const getCommodityName = (commodity: CommodityPickerModel, languageCode?: string) =>
  getDisplayName(commodity.commodityMap, languageCode)

export type CommodityPickerMapModel = ReturnType<typeof readCommodityPickerMapModel>

/** A category of the commodity master with what belongs to it. */
export const readCommodityPickerMapModel = recordReader({
  categoryMap: inside('category_name', readLocalizedString),
  commodities: rows('commodities', readCommodityPickerModel),
})

export const getCategoryName = ({ categoryMap }: Pick<CommodityPickerMapModel, 'categoryMap'>) =>
  getDisplayName(categoryMap)

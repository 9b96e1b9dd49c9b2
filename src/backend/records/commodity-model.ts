import { recordReader, rows, text } from './fields'

export type CommodityModel = ReturnType<typeof readCommodityModel>

/** A commodity that a search has found. */
const readCommodityModel = recordReader({ id: text('id'), name: text('name') })

export const readCommodityResponseModel = rows('items', readCommodityModel)

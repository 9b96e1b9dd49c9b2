import { recordError } from '../core/crash-records'
import { parseJsonMap } from '../core/json-readers'
import { isExpired, longAgo, now } from '../core/loading/changes'
import { DatabaseHelper } from './database/database-helper'
import type { CommodityPickerModel } from './records/commodity-picker-model'
import { readLocalizedString } from './records/localized-string'
import { getAllCommodities } from './rest-client/commodities'

interface CommodityRow {
  commodityColId: number
  commodityColCategoryMap: string
  commodityColCommodityMap: string
  commodityColImageUrl: string
}

const insert = `
  INSERT INTO all_commodities_table
    (commodityColId, commodityColCategoryMap, commodityColCommodityMap, commodityColImageUrl)
  VALUES (?, ?, ?, ?)`

const readNames = (json: string) => readLocalizedString(parseJsonMap(json) ?? {})

/** The trader can do nothing about a broken copy, so it is only recorded. The end of his session breaks nothing. */
function report(error: unknown) {
  if (!(error instanceof Error && error.name === 'AbortError')) recordError(error)
}

/** Every commodity, from the copy on this phone; none where there is no copy yet or it can't be read. */
export async function getCommoditiesList(): Promise<CommodityPickerModel[]> {
  const rows = await DatabaseHelper.query<CommodityRow>(
    'SELECT * FROM all_commodities_table ORDER BY commodityColAutoId',
  ).catch(report)
  return (rows ?? []).map((row) => ({
    id: row.commodityColId,
    categoryMap: readNames(row.commodityColCategoryMap),
    commodityMap: readNames(row.commodityColCommodityMap),
    imageUrl: row.commodityColImageUrl,
  }))
}

/** When the present copy was asked for, if one has come since the app was opened. */
let latest = longAgo

async function replaceCommodities() {
  const since = now()
  const outcome = await getAllCommodities()
  if (outcome.status !== 'done') return
  const commodities = outcome.value.flatMap((category) => category.commodities)
  const isBroken = commodities.length === 0 && outcome.value.length > 0
  if (isBroken) return
  const rows = commodities.map(({ id, categoryMap, commodityMap, imageUrl }) => [
    id,
    JSON.stringify(categoryMap),
    JSON.stringify(commodityMap),
    imageUrl,
  ])
  await DatabaseHelper.transaction([{ sql: 'DELETE FROM all_commodities_table' }, { sql: insert, rows }])
  latest = since
}

let refreshing: Promise<void> | undefined

/** Brings the copy up to date. Until the new commodities are there, and when they don't come, the old ones stay. */
export function refreshCommoditiesList(): Promise<void> {
  refreshing ??= replaceCommodities()
    .catch(report)
    .finally(() => {
      refreshing = undefined
    })
  return refreshing
}

/** The same, but only when the copy is older than half an hour: no change of the trader's concerns it. */
export const keepCommoditiesCurrent = () => void (isExpired(latest) && refreshCommoditiesList())

import { isExpired, longAgo, now } from '../core/changes'
import { recordError } from '../core/crash-records'
import { parseJsonMap } from '../core/json-readers'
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

/** Nobody waits for the copy, so nobody could do anything about a broken one. The end of a session breaks nothing. */
function report(error: unknown) {
  if (!(error instanceof Error && error.name === 'AbortError')) recordError(error)
}

/** Every commodity, without a request; none where the phone has no copy yet or can't read it. */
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

/** When the copy was last asked for, since the app was opened. */
let latest = longAgo

async function replaceCommodities() {
  const since = now()
  const outcome = await getAllCommodities('')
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

/** The same for whoever comes back to it. He changes nothing in it himself. */
export const keepCommoditiesCurrent = () => void (isExpired(latest) && refreshCommoditiesList())

import { getMapCheckedString, parseJsonMap } from '../core/json-readers'
import { mandiCommodityListIntent, mandiListIntent } from './mandi-intents'

/** Without a readable commodity the trader gets the rates of all. */
function openRatesOfCommodity(id: string) {
  const { commodity_id, ...names } = parseJsonMap(id) ?? {}
  const isReadable = Object.values(names).every((name) => name == null || typeof name === 'string')
  const defaultName = getMapCheckedString(names, 'commodity_default_name')
  if (!isReadable || !defaultName) return mandiCommodityListIntent()
  const commodity = {
    id: String(commodity_id ?? ''),
    commodityName: getMapCheckedString(names, 'commodity_name', defaultName),
    defaultName,
    imageUrl: getMapCheckedString(names, 'image_url'),
  }
  mandiListIntent({ commodity, source: getMapCheckedString(names, 'source') || undefined })
}

/** What each name opens that a link, a notification, a card or a banner may carry, with the id beside it. */
export const linkedScreens: Readonly<Record<string, (id: string) => unknown>> = {
  mandi_mandiwise_rate: mandiCommodityListIntent,
  mandi_commoditywise_rate: openRatesOfCommodity,
}

/** A name that nobody knows opens nothing. */
export function openDeepLink(screenName: string, id = '') {
  if (Object.hasOwn(linkedScreens, screenName)) linkedScreens[screenName]?.(id)
}

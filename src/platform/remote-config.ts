import { computed, signal } from '@preact/signals'
import { AppPreferences } from '../core/app-preferences'
import { getMapCheckedString, getMapCheckedTruth, type JsonMap, parseJsonMap } from '../core/json-readers'
import { askProvider } from './providers'

const defaults = {
  remind_via_whatsapp: false,
  refer_via_whatsapp: false,
  post_sell_commodities_in_between: false,
  payments_list_with_share: false,
  use_network_cache_images: false,
  dsfeed_default_filter_applied: true,
  mandi_rate_banners_config: '',
}

type RemoteKey = keyof typeof defaults

let values: JsonMap = defaults

const textOf = (key: RemoteKey) => getMapCheckedString(values, key, String(defaults[key]))
const flagOf = (key: RemoteKey) => getMapCheckedTruth(values, key, defaults[key] === true)

const maintenanceText = signal(AppPreferences.maintenanceNotice)

/** The operator's notice that the app is closed for a while, also from an earlier run; nothing when it is open. */
export const maintenanceNotice = computed(() => {
  const notice = parseJsonMap(maintenanceText.value)
  return getMapCheckedTruth(notice, 'active', false) ? notice : undefined
})

/**
 * Fetches what the operator has set for all phones, and keeps it in the preferences. Asked at every start, so that a
 * maintenance page goes as soon as the work is over. Without an answer it is false, and the settings of earlier runs
 * stay.
 */
export async function fetchRemoteConfig(): Promise<boolean> {
  const fetched = await askProvider('remote-config', 10_000)
  if (!fetched) return false
  values = fetched
  maintenanceText.value = getMapCheckedString(fetched, 'app_maintenance')
  AppPreferences.maintenanceNotice = maintenanceText.value
  AppPreferences.remindViaWhatsApp = String(flagOf('remind_via_whatsapp'))
  AppPreferences.referViaWhatsApp = String(flagOf('refer_via_whatsapp'))
  AppPreferences.postSellCommodityInBetween = String(flagOf('post_sell_commodities_in_between'))
  AppPreferences.paymentsListWithShare = String(flagOf('payments_list_with_share'))
  AppPreferences.useNetworkCacheImages = flagOf('use_network_cache_images')
  AppPreferences.dsFeedFilterAB = flagOf('dsfeed_default_filter_applied')
  AppPreferences.mandiRateBannersConfig = textOf('mandi_rate_banners_config')
  return true
}

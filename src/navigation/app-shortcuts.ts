import { effect } from '@preact/signals'
import { UserConfigSingleton } from '../backend/records/user-config-singleton'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { leaveNote } from '../platform/worker-notes'
import { getString, type TextKey } from '../texts/localization'

type Shortcut = [title: TextKey, screenName: string]

/** What the operator may offer at the app's icon, by the name that his configuration has for it. */
const getShortcuts = (role: string): Readonly<Record<string, Shortcut>> => ({
  mandi_rates: ['shortcut_mandi_rate', 'mandi_mandiwise_rate'],
  market: [role === 'ca' ? 'label_buy' : 'label_sell', 'ds_feed'],
  create_ezorvi: ['shortcut_create_ezorvi', 'ezorvi_create'],
  add_party: ['shortcut_add_party', 'counter_party'],
  add_order: ['shortcut_add_order', 'create_order'],
  add_payment: ['shortcut_add_payment', 'create_payment'],
  truck_booking: ['shortcut_truck_booking', 'logistics_booking'],
})

/** The shortcuts as the app's manifest lists them. Their addresses tell the events which one was tapped. */
export function listShortcuts(types: readonly unknown[], role: string) {
  const known = new Map(Object.entries(getShortcuts(role)))
  return types.flatMap((type) => {
    const [title, screenName] = known.get(String(type)) ?? []
    if (!title || !screenName) return []
    const url = `/?${new URLSearchParams({ screenName, shortcut: String(type) })}`
    return [{ name: getString(title), url, icons: [{ src: `/shortcuts/${type}.png`, sizes: '192x192' }] }]
  })
}

/** Keeps the shortcuts at the app's icon in the trader's role and language. Returns the way to stop. */
export const keepShortcuts = () =>
  effect(() => {
    const chosen = UserConfigSingleton.userData.value?.appShortCuts ?? AppPreferences.appShortCuts ?? '["market"]'
    const role = UserProfileSingleton.userData.value?.role ?? AppPreferences.userRole
    void leaveNote('shortcuts', listShortcuts(JSON.parse(chosen), role))
  })

import { signal } from '@preact/signals'
import { type DeepLinkModel, readDeepLinkModel } from '../backend/records/deep-link-model'
import { AppPreferences } from '../core/app-preferences'
import { getMapCheckedString, type JsonMap, parseJsonMap } from '../core/json-readers'
import { signedOut } from '../core/session'
import { sendGlobalEvent } from '../platform/analytics'
import { readAttributionSession } from '../platform/attribution'

/** Links that sign a trader in by themselves. */
const loginLinks = ['link_login', 'auto_login']

export const isLoginLink = ({ screenName }: DeepLinkModel) => loginLinks.includes(screenName ?? '')

/** Reads what the attribution service reports of the link that opened the app; nothing when that is none of its own. */
export function parseBranchLink(payload: JsonMap): DeepLinkModel | undefined {
  if (payload['+clicked_branch_link'] !== true) return undefined
  const screenName =
    getMapCheckedString(payload, '$android_deeplink_path') || getMapCheckedString(payload, 'screenName')
  const id = getMapCheckedString(payload, '$id') || getMapCheckedString(payload, 'id')
  const acquisitionSource = getMapCheckedString(payload, '~channel')
  if (acquisitionSource) AppPreferences.acquisitionSource = acquisitionSource
  return readDeepLinkModel(
    loginLinks.includes(screenName)
      ? { link: getMapCheckedString(payload, '~referring_link'), screenName }
      : { screenName, id, acquisitionSource },
  )
}

/** Notifications and the shortcuts at the app's icon are links too, and say so for the events. */
function tellTap({ screenName: screen = '', id: payload = '', notification, shortcut }: Record<string, string>) {
  if (notification !== undefined)
    sendGlobalEvent('app_notification_click', 'CLICK', { screen, payload, id: notification })
  if (shortcut) sendGlobalEvent('app_shortcut_clicked', 'PAGE_LOAD', { shortcut_type: shortcut })
}

/** What an address asks for that has brought the trader here. */
export function readLink(address: string): DeepLinkModel | undefined {
  tellTap(Object.fromEntries(new URL(address, location.href).searchParams))
  return parseBranchLink(readAttributionSession(address))
}

function restoreLinks(): readonly DeepLinkModel[] {
  const stored = parseJsonMap(AppPreferences.deepLinkObject)
  return stored ? [readDeepLinkModel(stored)] : []
}

/** The links that wait for the home screen. A trader may have to register before. */
export const waitingLinks = signal(restoreLinks())

/** Only the newest link is kept for the next start. */
waitingLinks.subscribe((links) => {
  const newest = links.at(-1)
  AppPreferences.deepLinkObject = newest ? JSON.stringify(newest) : ''
})

signedOut.listen(() => {
  waitingLinks.value = []
})

/** Has the home screen follow an address, if it names a screen. */
export function keepLink(address: string) {
  const link = readLink(address)
  if (link?.screenName) waitingLinks.value = [...waitingLinks.peek(), link]
}

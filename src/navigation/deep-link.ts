import { type DeepLinkModel, readDeepLinkModel } from '../backend/records/deep-link-model'
import { AppPreferences } from '../core/app-preferences'
import { getMapCheckedString, type JsonMap, parseJsonMap } from '../core/json-readers'

/** Links that sign a trader in by themselves. */
const loginLinks = ['link_login', 'auto_login']

export const isLoginLink = ({ screenName }: DeepLinkModel) => loginLinks.includes(screenName ?? '')

/** Reads what the attribution service reports of the link that opened the app; nothing when it names no screen. */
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

/** The link that waits for the home screen; one that can't be read is dropped. */
export function readWaitingLink(): DeepLinkModel | undefined {
  const stored = AppPreferences.deepLinkObject
  const link = parseJsonMap(stored)
  if (stored && !link) AppPreferences.deepLinkObject = ''
  return link && readDeepLinkModel(link)
}

import { AppPreferences } from '../core/app-preferences'
import { preferencesStore } from '../core/preferences-store'

/** What newer browsers tell of the phone beside the text that they all send. */
interface UserAgentData {
  getHighEntropyValues(hints: readonly string[]): Promise<{ model?: string; platformVersion?: string }>
}

const getUserAgentData = () => (navigator as Navigator & { userAgentData?: UserAgentData }).userAgentData

/** Nothing where the browser keeps to its text, or the trader has told it to. */
const askBrowser = (data?: UserAgentData) =>
  data?.getHighEntropyValues(['model', 'platformVersion']).catch(() => undefined)

const isApplePhone = (agent: string) => /iPhone|iPad|iPod/.test(agent)

/** The kind of phone, as the back end names it. A desktop counts as "android". */
export const platform: 'android' | 'ios' = isApplePhone(navigator.userAgent) ? 'ios' : 'android'

/** The system's own number for each version of Android; from 13 on it is the version and 20. */
const apiLevels: Readonly<Record<number, number>> = { 5: 21, 6: 23, 7: 24, 8: 26, 9: 28, 10: 29, 11: 30, 12: 31 }

function apiLevel(androidVersion: string | undefined): string {
  const version = Number.parseInt(androidVersion ?? '', 10)
  return version ? String(apiLevels[version] ?? version + 20) : ''
}

/** Model and system version, read from what the browser says of itself. */
export async function describeDevice(agent: string, data?: UserAgentData): Promise<{ name: string; version: string }> {
  if (isApplePhone(agent)) {
    const version = /OS (\d+(?:_\d+)*)/.exec(agent)?.[1]?.replaceAll('_', '.') ?? ''
    return { name: /iPhone|iPad|iPod/.exec(agent)![0], version }
  }
  const told = await askBrowser(data)
  const [, androidVersion, model = ''] = /Android (\d+)[^;)]*(?:; ([^;)]+))?/.exec(agent) ?? []
  return {
    name: told?.model || model.replace(/ Build\/.*/, ''),
    version: androidVersion ? apiLevel(told?.platformVersion || androidVersion) : '',
  }
}

/** "13" for Android 13, where the headers of a request carry the system's own number for it. */
export async function getSystemRelease(): Promise<string> {
  if (platform === 'ios') return AppPreferences.systemVersion
  const told = await askBrowser(getUserAgentData())
  return told?.platformVersion || (/Android ([\d.]+)/.exec(navigator.userAgent)?.[1] ?? '')
}

/** Not one of the preferences that a logout clears: the phone stays the same one. */
const storedKey = 'deviceId'

function ownDeviceId(): string {
  const kept = preferencesStore.get(storedKey)
  const id = AppPreferences.uuid || (typeof kept === 'string' && kept) || crypto.randomUUID()
  preferencesStore.set(storedKey, id)
  return id
}

/** Records what is known of the phone, for the requests that name it. Gives its id. */
export async function getDeviceInfo(): Promise<string> {
  const id = ownDeviceId()
  AppPreferences.uuid = id
  AppPreferences.packageName = location.hostname
  const { name, version } = await describeDevice(navigator.userAgent, getUserAgentData())
  AppPreferences.deviceName = name
  AppPreferences.systemVersion = version
  return id
}

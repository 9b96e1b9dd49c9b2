import { AppPreferences } from './app-preferences'
import { isJsonMap, type JsonMap, parseJsonMap } from './json-readers'

/** The replies that the next start shows before any request has been answered. */
export type DocumentKey = 'userConfigDataKeyGet' | 'userSelfDataKeyGet' | 'homeApiKeyGet'

const keys: DocumentKey[] = ['userConfigDataKeyGet', 'userSelfDataKeyGet', 'homeApiKeyGet']

/** Each document lies beside the id of the trader it belongs to, and nobody else is shown it. */
export function writeDocument(key: DocumentKey, document: JsonMap) {
  try {
    localStorage.setItem(key, JSON.stringify({ user: AppPreferences.userId, document }))
  } catch {
    // Without room on the phone the next start asks the back end.
  }
}

export function readDocument(key: DocumentKey): JsonMap {
  const stored = parseJsonMap(localStorage.getItem(key))
  return stored?.user === AppPreferences.userId && isJsonMap(stored.document) ? stored.document : {}
}

export function clearDocuments() {
  for (const key of keys) localStorage.removeItem(key)
}

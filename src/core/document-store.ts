import { AppPreferences } from './app-preferences'
import { isJsonMap, type JsonMap, parseJsonMap } from './json-readers'

const keys = ['userConfigDataKeyGet', 'userSelfDataKeyGet', 'homeApiKeyGet', 'ordersInDoubt'] as const

/** What the next start has to know before any request has been answered: mostly the replies that it shows. */
export type DocumentKey = (typeof keys)[number]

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

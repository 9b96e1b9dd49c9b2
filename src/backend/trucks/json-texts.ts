import { isJsonMap, type JsonMap } from '../../core/json-readers'

/** What lies in a member that is sent as a JSON text, or as a text within a text. Nothing where it can't be read. */
export function parsed(map: JsonMap, key: string): unknown {
  let value = map[key]
  try {
    while (typeof value === 'string') value = JSON.parse(value)
  } catch {
    return undefined
  }
  return value
}

export function parsedMap(map: JsonMap, key: string): JsonMap {
  const value = parsed(map, key)
  return isJsonMap(value) ? value : {}
}

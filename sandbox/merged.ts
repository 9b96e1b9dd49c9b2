import { isJsonMap, type JsonMap } from '../src/core/json-readers'

/** Objects are merged key by key at every depth; anything else is replaced. */
export function merged(base: unknown, change: unknown): unknown {
  if (!isJsonMap(base) || !isJsonMap(change)) return change
  const keys = new Set([...Object.keys(base), ...Object.keys(change)])
  return Object.fromEntries(
    [...keys].map((key) => [key, Object.hasOwn(change, key) ? merged(base[key], change[key]) : base[key]]),
  )
}

export const mergedMap = (base: JsonMap, change: JsonMap) => merged(base, change) as JsonMap

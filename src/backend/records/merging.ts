import { isJsonMap, type JsonMap } from '../../core/json-readers'
import { askedWhen, hasChangedSince, type Moment } from '../../core/loading/changes'
import type { Field } from './fields'

/** Null, an empty text and an empty object name nothing. False, 0 and an empty list do. */
const isNamed = (value: unknown) =>
  value !== undefined && value !== null && value !== '' && !(isJsonMap(value) && Object.keys(value).length === 0)

const isId = (key: string) => key === 'id' || key.endsWith('_id')

/** Two objects that bear different ids are two things, such as the place where he was and the one where he is now. */
const areOne = (earlier: JsonMap, later: JsonMap) =>
  Object.keys(later).every(
    (key) => !isId(key) || !isNamed(later[key]) || !isNamed(earlier[key]) || `${later[key]}` === `${earlier[key]}`,
  )

const mergeValues = (earlier: unknown, later: unknown): unknown => {
  if (!isNamed(later)) return earlier ?? later
  return isJsonMap(earlier) && isJsonMap(later) && areOne(earlier, later) ? mergeDocuments(earlier, later) : later
}

/**
 * Two answers about the same thing, as they were sent: what the later, smaller one doesn't name stays as the earlier one
 * had it. Give `forgotten` the keys whose earlier values may be old, because he has changed something since.
 */
export function mergeDocuments(earlier: JsonMap, later: JsonMap, forgotten: readonly string[] = []): JsonMap {
  const merged: Record<string, unknown> = { ...earlier }
  for (const key of forgotten) delete merged[key]
  for (const [key, value] of Object.entries(later)) merged[key] = mergeValues(merged[key], value)
  return merged
}

interface Source {
  document: JsonMap
  since: Moment
}

/**
 * Makes a reader whose records remember what was sent for them, so that two can be merged. `changeable` are the keys of
 * what he can change, such as amounts: unless the later answer names them, they are unknown after a change. Somebody else
 * may have changed them too: `findBelied` gives those against whose earlier values the later answer speaks.
 */
export function mergingReader<Row extends object>(
  read: Field<Row>,
  changeable: readonly string[] = [],
  findBelied: (earlier: JsonMap, later: JsonMap) => readonly string[] = () => [],
) {
  const sources = new WeakMap<Row, Source>()
  const readFrom = (document: JsonMap, since: Moment) => {
    const row = read(document)
    sources.set(row, { document, since })
    return row
  }
  return {
    read: (document: JsonMap) => readFrom(document, askedWhen()),
    /** What both have named, the later one where they differ. */
    merge(earlier: Row | undefined, later: Row): Row {
      const [old, latest] = [earlier && sources.get(earlier), sources.get(later)]
      if (!old || !latest || old === latest) return later
      const changed = hasChangedSince(old.since) ? changeable : []
      const forgotten = [...changed, ...findBelied(old.document, latest.document)]
      return readFrom(mergeDocuments(old.document, latest.document, forgotten), latest.since)
    },
    /** The record with a change in the words of the back end. A copy made by hand would forget what was sent. */
    change(row: Row, change: JsonMap): Row {
      const source = sources.get(row)
      return source ? readFrom({ ...source.document, ...change }, source.since) : row
    },
  }
}

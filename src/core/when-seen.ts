import { effect, untracked } from '@preact/signals'
import { hasChangedSince, type Moment, now } from './changes'
import type { Loading, RowToRead } from './loading'

/** Whoever is told of a list calls it for each row that says something only once the trader has read it. */
export type WhenRead = (...row: RowToRead) => unknown

/**
 * Tells what has come as soon as he sees it. What came out of his sight, and before his last change, he sees only until
 * something newer is there. Returns the way to stop.
 */
export function whenSeen<Value>(source: Loading<Value>, tell: (value: Value, whenRead: WhenRead) => unknown) {
  let latest: { value: Value; since: Moment; isTold: boolean } | undefined
  return effect(() => {
    const value = source.value.value
    const isSeen = source.isInSight.value
    if (!latest || latest.value !== value) latest = { value, since: now(), isTold: false }
    if (latest.isTold || !isSeen || hasChangedSince(latest.since)) return
    latest.isTold = true
    untracked(() => {
      const rows: RowToRead[] = []
      tell(value, (...row) => rows.push(row))
      // A long list hears of it only where there is something to read.
      if (rows.length + source.rowsToRead.peek().length > 0) source.rowsToRead.value = rows
    })
  })
}

import { effect, untracked } from '@preact/signals'
import { hasChangedSince } from './changes'
import type { Loading, RowToRead } from './loading'

/** Runs `learn` once the trader has read the row of that id, which may stand below the edge of his window. */
export type WhenRead = (...row: RowToRead) => unknown

/**
 * Calls `tell` with each value of the source as soon as the trader sees it. One from before his last change is passed
 * over: a newer one is about to replace it. Returns the way to stop.
 */
export function whenSeen<Value>(source: Loading<Value>, tell: (value: Value, whenRead: WhenRead) => unknown) {
  let told: Value | undefined
  return effect(() => {
    const value = source.value.value
    if (!source.isInSight.value || value === told || hasChangedSince(source.valueSince)) return
    told = value
    untracked(() => {
      const rows: RowToRead[] = []
      tell(value, (...row) => rows.push(row))
      // Every row listens to this, so it changes only where there is something to read, or was.
      if (rows.length + source.rowsToRead.peek().length > 0) source.rowsToRead.value = rows
    })
  })
}

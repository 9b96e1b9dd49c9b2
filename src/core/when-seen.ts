import { effect, untracked } from '@preact/signals'
import { hasChangedSince, type Moment, now } from './changes'
import type { Loading } from './loading'

/**
 * Tells what has come as soon as he sees it. What came out of his sight, and before his last change, he sees only until
 * something newer is there. Returns the way to stop.
 */
export function whenSeen<Value>({ value: signal, isInSight }: Loading<Value>, tell: (value: Value) => unknown) {
  let latest: { value: Value; since: Moment; isTold: boolean } | undefined
  return effect(() => {
    const value = signal.value
    const isSeen = isInSight.value
    if (!latest || latest.value !== value) latest = { value, since: now(), isTold: false }
    if (latest.isTold || !isSeen || hasChangedSince(latest.since)) return
    latest.isTold = true
    untracked(() => tell(value))
  })
}

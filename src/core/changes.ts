import { signal } from '@preact/signals'

/** What he adds to lists of. After that they stand at their beginning, where he looks for it. */
export type Addition = 'order' | 'payment' | 'party' | 'truck' | 'post'

/** When something was asked for: after which of his changes, and at what time. */
export interface Moment {
  readonly change: number
  readonly time: number
}

/** What he sees was asked for no longer ago. */
const lifetime = 30 * 60_000

/** They are counted: a phone's clock may be set anew between two of them. */
let lastChange = 0
const lastAdditions = new Map<Addition, number>()

/** He has the app open in another window too, and this one is told of his changes there. */
const place = 'changed'
globalThis.window?.addEventListener('storage', ({ key }) => {
  if (key === place) lastChange++
})

/** A change has ended, however it did: what was asked for before may not show it. */
export function endChange(added?: Addition) {
  lastChange++
  if (added) lastAdditions.set(added, lastChange)
  try {
    localStorage.setItem(place, `${Date.now()} ${lastChange}`)
  } catch {
    // Only the other window stays as it is.
  }
}

export const now = (): Moment => ({ change: lastChange, time: Date.now() })

export const longAgo: Moment = { change: -1, time: 0 }

export const hasChangedSince = ({ change }: Moment) => change < lastChange

export const isExpired = ({ time }: Moment) => Math.abs(Date.now() - time) > lifetime

export const isOutdated = (moment: Moment) => hasChangedSince(moment) || isExpired(moment)

export const hasAddedSince = ({ change }: Moment, kind: Addition) => (lastAdditions.get(kind) ?? 0) > change

/** How often something has changed under his eyes. */
export const changesInSight = signal(0)

/**
 * Call it when a change ends after its page was closed, or shows beside the part of the page that has made it: what is
 * in sight then is brought up to date at once. All else is, as soon as it comes into sight.
 */
export function showChange(added?: Addition) {
  endChange(added)
  changesInSight.value++
}

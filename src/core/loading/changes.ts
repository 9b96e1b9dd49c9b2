import { signal } from '@preact/signals'
import { after } from '../after'
import { Happening } from '../happening'

/** What a trader can add. The lists of its kind then start over: he looks for it at their beginning. */
export type Addition = 'order' | 'payment' | 'party' | 'truck' | 'post'

/** When something was asked for: after which of his changes, and at what time. */
export interface Moment {
  readonly change: number
  readonly time: number
}

/** What is older than this is asked for again when it comes into sight. */
const lifetime = 30 * 60_000

/** Changes are counted, not timed: the phone's clock may be set anew between two of them. */
let lastChange = 0
const lastAdditions = new Map<Addition, number>()

/** Written after each change, so that the other windows in which he has the app open hear of it. */
const place = 'changed'
globalThis.window?.addEventListener('storage', ({ key }) => {
  if (key === place) lastChange++
})

/** Call it when a request that changes something has ended, well or not: what was asked for before may not show it. */
export function endChange(added?: Addition) {
  lastChange++
  if (added) lastAdditions.set(added, lastChange)
  try {
    localStorage.setItem(place, `${Date.now()} ${lastChange}`)
  } catch {
    // Only his other windows don't hear of it.
  }
}

export const now = (): Moment => ({ change: lastChange, time: Date.now() })

export const longAgo: Moment = { change: -1, time: 0 }

let answerSince: Moment | undefined

/** Reads an answer, whose records remember when it was asked for. */
export function readAnswer<Answer>(since: Moment, read: () => Answer): Answer {
  answerSince = since
  try {
    return read()
  } finally {
    answerSince = undefined
  }
}

/** When the answer was asked for that is being read. */
export const askedWhen = () => answerSince ?? now()

export const hasChangedSince = ({ change }: Moment) => change < lastChange

export const isExpired = ({ time }: Moment) => Math.abs(Date.now() - time) > lifetime

export const isOutdated = (moment: Moment) => hasChangedSince(moment) || isExpired(moment)

export const hasAddedSince = ({ change }: Moment, kind: Addition) => (lastAdditions.get(kind) ?? 0) > change

/** Whoever shows something of that kind asks for it at once, and puts in here when it is there. */
export const additions = new Happening<{ added: Addition | undefined; answers: Promise<unknown>[] }>()

/**
 * Call it instead of `endChange` while the loader of his tap still stands: the pages to which he comes back know of what
 * he has added then, unless their answers take longer than a second.
 */
export function endAddition(added?: Addition) {
  endChange(added)
  const answers: Promise<unknown>[] = []
  additions.emit({ added, answers })
  return Promise.race([Promise.all(answers), after(1000)])
}

/** Counts up when what is in sight has to be brought up to date at once. */
export const changesInSight = signal(0)

/**
 * Call it instead of `endChange` when a change ends after its page was closed, or concerns other parts of the page that
 * has made it: what is in sight is brought up to date at once. All else is, as soon as it comes into sight.
 */
export function showChange() {
  endChange()
  changesInSight.value++
}

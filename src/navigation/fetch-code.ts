import { isOnline } from '../core/connection'
import { Submit } from '../core/once/submit'
import { done, type Outcome } from '../core/outcome'
import { tellFailure } from '../texts/failure-reason'

type Wait = <Reply>(arrival: Promise<Outcome<Reply>>) => Promise<Outcome<Reply>>

let loader: Wait = (arrival) => arrival

/** Sets the loader under which the trader waits: its code comes with the first screen that uses one, and calls this. */
export function waitWith(shownLoader: Wait) {
  loader = shownLoader
}

/** For what has to come before something opens: it lets him go in time, and what comes later is dropped. */
export const waitFor: Wait = (arrival) => loader(arrival)

/**
 * The code of something that isn't a page of its own; nothing when it doesn't come in time, and then he has been told.
 * For a page there is `openScreen`, which tells him on the page itself.
 */
export async function fetchCode<File>(load: () => Promise<File>): Promise<File | undefined> {
  const arrival = load().then(
    done,
    (error): Outcome<File> => ({
      status: isOnline.peek() ? 'failed' : 'offline',
      error,
    }),
  )
  const outcome = await waitFor(arrival)
  if (outcome.status === 'done') return outcome.value
  tellFailure(outcome)
  return undefined
}

/** The same for what a second tap must not begin twice: while it is on its way, nothing comes back for that tap. */
export const codeFetcher = <File>(load: () => Promise<File>) => new Submit(() => fetchCode(load)).run

/**
 * How a request ended. `unanswered`: it was sent, and may have been done, so look before trying again. `ended`: the
 * session is over, so say nothing.
 *
 * What `failed` or `ended` may have been done all the same, unless `isUndone` is true. What was `refused` wasn't done,
 * unless `isHearsay` is: a gateway has refused it, which may not know what an earlier attempt has done. `isLate`: the
 * trader had waited for long enough, and nothing was changed.
 */
export type Outcome<T> =
  | { status: 'done'; value: T; message: string }
  | { status: 'offline' }
  | { status: 'refused'; message: string; code: number; data?: unknown; isHearsay?: boolean }
  | { status: 'failed'; error?: unknown; isUndone?: boolean; isLate?: boolean }
  | { status: 'unanswered' }
  | { status: 'ended'; isUndone?: boolean }

export const done = <T>(value: T, message = ''): Outcome<T> => ({ status: 'done', value, message })

/** The same outcome with another value, made only when there is one. If it can't be made, the outcome has failed. */
export function mapOutcome<T, R>(outcome: Outcome<T>, change: (value: T) => R): Outcome<R> {
  if (outcome.status !== 'done') return outcome
  try {
    return done(change(outcome.value), outcome.message)
  } catch (error) {
    return { status: 'failed', error }
  }
}

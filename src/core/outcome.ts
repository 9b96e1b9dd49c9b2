/**
 * How a request ended. `unanswered` was sent, and nobody knows whether it was done: look before trying again.
 * `ended` means that its session is over, and there is nobody left to tell.
 *
 * A refusal by hearsay comes from a gateway, which may not know what an earlier attempt has done. A failure leaves the
 * same doubt, unless the service itself says that nothing was done. What is late has changed nothing: the trader had
 * waited for long enough.
 */
export type Outcome<T> =
  | { status: 'done'; value: T; message: string }
  | { status: 'offline' }
  | { status: 'refused'; message: string; code: number; data?: unknown; isHearsay?: boolean }
  | { status: 'failed'; error?: unknown; isUndone?: boolean; isLate?: boolean }
  | { status: 'unanswered' }
  | { status: 'ended' }

export const done = <T>(value: T, message = ''): Outcome<T> => ({ status: 'done', value, message })

/** The same outcome with another value, made only when there is one. */
export function mapOutcome<T, R>(outcome: Outcome<T>, change: (value: T) => R): Outcome<R> {
  return outcome.status === 'done' ? done(change(outcome.value), outcome.message) : outcome
}

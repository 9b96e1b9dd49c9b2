import { expect, vi } from 'vitest'

/** The same numbers for the same seed. */
export function dice(seed: number) {
  let state = seed
  return (sides: number) => {
    state = (state * 48_271) % 2_147_483_647
    return state % sides
  }
}

/** What can become of a request, as rules of the sandbox. */
export const mishaps = [
  { lost: true },
  { lost: true, status: 500 },
  { silent: true },
  { status: 500 },
  { status: 500, late: 5000 },
  { status: 504, late: 5000 },
  { status: 504 },
  { status: 409, late: 1000 },
  { status: 403 },
  { hold: true },
]

/** Nobody needs a hundred rounds for one trade: what would go on for ever fails, and tells what has happened so far. */
export const expectEnd = (log: readonly string[]) => expect(log.length, log.join()).toBeLessThan(100)

/** Lets the clock run, a false one, until the work is over. */
export async function finish<T>(work: Promise<T>) {
  const isOver = work.then(() => true)
  while (!(await Promise.race([isOver, new Promise((later) => setImmediate(later))]))) vi.advanceTimersByTime(100)
  return work
}

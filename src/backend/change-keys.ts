import type { Outcome } from '../core/outcome'

/**
 * The keys of one kind of change, so that the back end does each change once. What is sent again because it had no
 * answer keeps its key; once another change of this kind has gone out, even the same gets a new one.
 */
export class ChangeKeys {
  private unsettled?: { change: string; key: string }

  keyOf(change: string) {
    if (this.unsettled?.change !== change) this.unsettled = { change, key: crypto.randomUUID() }
    return this.unsettled.key
  }

  /** Call it with every outcome. What the back end has done or refused is a new change when it is sent again. */
  settle(key: string, outcome: Outcome<unknown>) {
    const isSettled =
      outcome.status === 'done' ||
      (outcome.status === 'refused' && !outcome.isHearsay) ||
      // What never went out says nothing of the attempt before it.
      (outcome.status === 'failed' && outcome.isUndone && !outcome.isLate)
    if (isSettled && this.unsettled?.key === key) this.unsettled = undefined
  }
}

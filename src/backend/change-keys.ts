import type { Outcome } from '../core/outcome'

/**
 * The keys under which one kind of change is sent, so that the back end does each once. What is repeated because it had
 * no answer goes out under the same key again; after any other change of this kind, even the same is a new one.
 */
export class ChangeKeys {
  private open?: { change: string; key: string }

  keyOf(change: string) {
    if (this.open?.change !== change) this.open = { change, key: crypto.randomUUID() }
    return this.open.key
  }

  /** Once the back end has said how it ended, the key has served. */
  settle(key: string, outcome: Outcome<unknown>) {
    const isSettled =
      outcome.status === 'done' ||
      (outcome.status === 'refused' && !outcome.isHearsay) ||
      (outcome.status === 'failed' && outcome.isUndone)
    if (isSettled && this.open?.key === key) this.open = undefined
  }
}

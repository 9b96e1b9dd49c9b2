import { signal } from '@preact/signals'
import { holdBack } from '../back-hold'

/** Wraps work that changes something: `run` does it once at a time, whatever is tapped, and holds the back key. */
export class Submit<Args extends unknown[], Result> {
  readonly isBusy = signal(false)

  constructor(private readonly work: (...args: Args) => Promise<Result>) {}

  /** Returns nothing, and does nothing, while the work is under way already. */
  readonly run = async (...args: Args): Promise<Result | undefined> => {
    if (this.isBusy.peek()) return undefined
    this.isBusy.value = true
    try {
      return await holdBack(this.work(...args))
    } finally {
      this.isBusy.value = false
    }
  }
}

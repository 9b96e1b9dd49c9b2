import { signal } from '@preact/signals'
import { holdBack } from './back-hold'

/** Sends something that must exist once: one request at a time, whatever is tapped, and back is held meanwhile. */
export class Submit<Args extends unknown[], Result> {
  readonly isBusy = signal(false)

  constructor(private readonly work: (...args: Args) => Promise<Result>) {}

  /** Nothing when a request was already under way. */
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

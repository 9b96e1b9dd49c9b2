import { signal } from '@preact/signals'

const untilSearch = 1000

/** A search that asks once the text has stood still for a second; an emptied one brings everything back at once. */
export class RateSearch {
  /** What the list answers. */
  readonly text = signal('')
  private pending?: ReturnType<typeof setTimeout>

  constructor(private readonly ask: () => unknown) {}

  readonly type = (typed: string) => {
    const text = typed.trim()
    this.dropPending()
    if (text === this.text.peek()) return
    if (text) this.pending = setTimeout(this.search, untilSearch, text)
    else this.search(text)
  }

  /** For whoever asks anew himself. */
  empty() {
    this.dropPending()
    this.text.value = ''
  }

  readonly dropPending = () => clearTimeout(this.pending)

  private readonly search = (text: string) => {
    this.text.value = text
    this.ask()
  }
}

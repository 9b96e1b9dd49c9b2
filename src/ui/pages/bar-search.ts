import { signal } from '@preact/signals'

interface Options {
  /** Receives what was typed or spoken, and the empty text when the search is cleared or closed. */
  onSearchQuery: (query: string) => void
  /** For how many milliseconds a text must stand still before the screen hears of it; without it every letter counts. */
  delay?: number
  onSearchOpened?: () => void
  onCancelSearch?: () => void
  onClearSearch?: () => void
}

/** The search of a screen whose tool bar turns into a search bar. */
export class BarSearch {
  readonly isOpen = signal(false)
  readonly text = signal('')
  private pending?: ReturnType<typeof setTimeout>

  constructor(private readonly options: Options) {}

  readonly openSearch = () => {
    this.options.onSearchOpened?.()
    this.isOpen.value = true
  }

  readonly report = (query: string) => {
    const { delay = 0, onSearchQuery } = this.options
    this.dropPending()
    if (delay === 0) onSearchQuery(query)
    else this.pending = setTimeout(onSearchQuery, delay, query)
  }

  readonly hear = (words: string | null | undefined) => {
    if (!words) return
    this.text.value = words
    this.report(words)
  }

  readonly clearSearchQuery = () => {
    this.empty()
    this.options.onClearSearch?.()
  }

  /** Tells whether there was an open search to close, so that a screen can leave its back key to it. */
  readonly cancelSearch = () => {
    if (!this.isOpen.peek()) return false
    this.isOpen.value = false
    this.empty()
    this.options.onCancelSearch?.()
    return true
  }

  readonly dropPending = () => clearTimeout(this.pending)

  private empty() {
    this.dropPending()
    this.text.value = ''
    this.options.onSearchQuery('')
  }
}

import { batch, computed, signal } from '@preact/signals'
import type { Outcome } from './outcome'

export type LoadState = 'loading' | 'offline' | 'failed' | 'empty' | 'ready'

export interface PageOf<Row> {
  rows: readonly Row[]
  /** How many rows there are in all, where the back end says so. */
  total?: number
  isLast: boolean
}

/**
 * A list that arrives page by page. One request at a time; a page counts only when it has arrived; answers to an
 * older search, sort order or reload are dropped; a failed page keeps the rows and can be asked for again.
 */
export class PagedList<Row> {
  readonly rows = signal<readonly Row[]>([])
  readonly total = signal(0)
  readonly isLoading = signal(false)
  readonly isComplete = signal(false)
  /** Why the last request brought nothing, until the next one. */
  readonly failure = signal<'offline' | 'failed' | undefined>(undefined)
  readonly message = signal('')
  private readonly hasAnswer = signal(false)
  private nextPage: number
  private generation = 0

  /** What stands in place of the list, or `ready` when rows are there to show. */
  readonly state = computed<LoadState>(() => {
    if (this.rows.value.length > 0) return 'ready'
    if (this.isLoading.value) return 'loading'
    return this.failure.value ?? (this.hasAnswer.value ? 'empty' : 'loading')
  })

  constructor(
    private readonly load: (page: number, rowsHeld: number) => Promise<Outcome<PageOf<Row>>>,
    private readonly firstPage = 0,
  ) {
    this.nextPage = firstPage
  }

  /** Starts over. The old rows stay until the new ones are there, unless they answer another question. */
  readonly reload = ({ keepRows = false } = {}) => {
    this.generation++
    batch(() => {
      if (!keepRows) {
        this.rows.value = []
        this.hasAnswer.value = false
      }
      this.isComplete.value = false
      this.isLoading.value = false
    })
    return this.request(this.firstPage)
  }

  /** Asks for the next page, or again for the one that failed. */
  readonly loadMore = async () => {
    if (!this.isLoading.peek() && !this.isComplete.peek()) await this.request(this.nextPage)
  }

  readonly change = (change: (rows: readonly Row[]) => readonly Row[]) => {
    this.rows.value = change(this.rows.peek())
  }

  private async request(page: number) {
    const generation = this.generation
    batch(() => {
      this.isLoading.value = true
      this.failure.value = undefined
      this.message.value = ''
    })
    const held = page === this.firstPage ? 0 : this.rows.peek().length
    const outcome = await this.load(page, held).catch((error): Outcome<PageOf<Row>> => ({ status: 'failed', error }))
    if (generation !== this.generation || outcome.status === 'ended') return
    batch(() => {
      this.isLoading.value = false
      if (outcome.status === 'done') {
        const { rows, total, isLast } = outcome.value
        this.nextPage = page + 1
        this.rows.value = page === this.firstPage ? rows : [...this.rows.peek(), ...rows]
        this.total.value = total ?? this.rows.peek().length
        this.isComplete.value = isLast
        this.hasAnswer.value = true
      } else {
        this.failure.value = outcome.status === 'offline' ? 'offline' : 'failed'
        if (outcome.status === 'refused') this.message.value = outcome.message
      }
    })
  }
}

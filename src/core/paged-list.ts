import { batch, computed, signal } from '@preact/signals'
import { Loading } from './loading'
import type { Outcome } from './outcome'

export interface PageOf<Row> {
  rows: readonly Row[]
  /** How many rows there are in all, where the back end says so. */
  total?: number
  isLast: boolean
}

interface Options<Row> {
  firstPage?: number
  /** What tells rows apart. A row that moved on to the next page, because a new one came in above, is then held once. */
  keyOf?: (row: Row) => string | number
}

/**
 * A list that arrives page by page. One request at a time; a page counts only when it has arrived; answers to an
 * older search, sort order or reload are dropped; a failed page keeps the rows and can be asked for again.
 */
export class PagedList<Row> extends Loading<readonly Row[]> {
  readonly rows = this.value
  readonly total = signal(0)
  readonly isComplete = signal(false)
  readonly keyOf: Options<Row>['keyOf']
  private readonly firstPage: number
  private readonly askedPage = signal(0)
  private nextPage: number

  override readonly isFromStart = computed(() => this.askedPage.value === this.firstPage)

  constructor(
    private readonly load: (page: number, rowsHeld: number) => Promise<Outcome<PageOf<Row>>>,
    { firstPage = 0, keyOf }: Options<Row> = {},
  ) {
    super([])
    this.keyOf = keyOf
    this.firstPage = firstPage
    this.nextPage = firstPage
    this.askedPage.value = firstPage
  }

  /**
   * Starts over. Rows that answer another question, such as an older search, go at once; with `keepRows` the list
   * stays as it is until the new one is there.
   */
  readonly reload = ({ keepRows = false } = {}) => {
    if (!keepRows)
      batch(() => {
        this.rows.value = []
        this.isComplete.value = false
        this.hasAnswer.value = false
        this.nextPage = this.firstPage
      })
    return this.request(this.firstPage)
  }

  readonly loadMore = async () => {
    if (!this.isLoading.peek() && !this.isComplete.peek()) await this.request(this.nextPage)
  }

  readonly retry = async () => {
    if (!this.isLoading.peek()) await this.request(this.askedPage.peek())
  }

  /** Rows that were changed, added or removed on this phone. */
  readonly change = (change: (rows: readonly Row[]) => readonly Row[]) => {
    const before = this.rows.peek()
    const after = change(before)
    batch(() => {
      this.rows.value = after
      this.total.value += after.length - before.length
    })
  }

  private request(page: number) {
    const isFirst = page === this.firstPage
    this.askedPage.value = page
    return this.ask(
      () => this.load(page, isFirst ? 0 : this.rows.peek().length),
      ({ rows, total, isLast }) => {
        this.nextPage = page + 1
        this.rows.value = isFirst ? rows : [...this.rows.peek(), ...this.newAmong(rows)]
        this.total.value = total ?? this.rows.peek().length
        this.isComplete.value = isLast || rows.length === 0
      },
    )
  }

  private newAmong(rows: readonly Row[]) {
    const { keyOf } = this
    if (!keyOf) return rows
    const held = new Set(this.rows.peek().map(keyOf))
    return rows.filter((row) => !held.has(keyOf(row)))
  }
}

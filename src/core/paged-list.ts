import { batch, signal, untracked } from '@preact/signals'
import { Loading } from './loading'
import { done, type Outcome } from './outcome'

export interface PageOf<Row> {
  rows: readonly Row[]
  /** How many have come, where some of them can't be read. */
  sent?: number
  /** How many rows there are in all, where the back end says so. */
  total?: number | undefined
  isLast: boolean
}

interface Options<Row> {
  firstPage?: number
  /**
   * What tells rows apart. While the trader reads, rows come in above and push others on to the next page, or vanish and
   * let others slip back to a page that he has: with it each is held once, and none is missing.
   */
  keyOf?: (row: Row) => string | number
  /** False for a row that the back end sends but the list doesn't show. */
  isListed?: (row: Row) => boolean
}

/** How far a list has been read. */
interface Reading<Row> {
  rows: readonly Row[]
  total?: number | undefined
  nextPage: number
  /** How many rows lie before each page: pages needn't be of one size. */
  starts: readonly number[]
  isComplete: boolean
}

type IsAsked = () => boolean

/**
 * A list that arrives page by page. One request at a time; a page counts only when it has arrived; answers to an
 * older search, sort order or reload are dropped; a failed page keeps the rows and can be asked for again.
 */
export class PagedList<Row> extends Loading<readonly Row[]> {
  readonly rows = this.value
  readonly total = signal(0)
  readonly isComplete = signal(false)
  override readonly isFromStart = signal(true)
  readonly keyOf: Options<Row>['keyOf']
  private readonly isListed
  private readonly unread: Reading<Row>
  private reading: Reading<Row>
  private repeat: () => Promise<void>

  /** `load` also gets to know how many rows the pages before it have. */
  constructor(
    private readonly load: (page: number, rowsBefore: number) => Promise<Outcome<PageOf<Row>>>,
    { firstPage = 0, keyOf, isListed }: Options<Row> = {},
  ) {
    super([])
    this.keyOf = keyOf
    this.isListed = isListed
    this.unread = { rows: [], nextPage: firstPage, starts: [0], isComplete: false }
    this.reading = this.unread
    this.repeat = this.reload
  }

  /**
   * Starts over. Rows that answer another question, such as an older search, go at once; with `keepRows` the list
   * stays as it is until the new one is there.
   */
  readonly reload = ({ keepRows = false } = {}) => {
    if (!keepRows)
      batch(() => {
        this.reading = this.unread
        this.rows.value = []
        this.isComplete.value = false
        this.hasAnswer.value = false
      })
    return this.request(true, (isAsked) => this.readOn(this.unread, 1, isAsked))
  }

  /** Brings what he has read up to date and keeps his place: for whoever comes back to the list. */
  readonly renew = () =>
    this.request(true, async (isAsked) => {
      const beginning = await this.readOn(this.unread, 1, isAsked)
      if (beginning.status !== 'done') return beginning
      const renewed = this.renewedBy(beginning.value)
      return renewed ? done(renewed) : this.readOn(beginning.value, this.rows.peek().length, isAsked)
    })

  readonly loadMore = async () => {
    if (this.isLoading.peek() || this.isComplete.peek()) return
    await this.request(false, (isAsked) => {
      const rows = this.rows.peek()
      return this.readOn({ ...this.reading, rows }, rows.length + 1, isAsked)
    })
  }

  readonly retry = async () => {
    if (!this.isLoading.peek()) await this.repeat()
  }

  /** Rows that were changed, added or removed on this phone. */
  readonly change = (change: (rows: readonly Row[]) => readonly Row[]) => {
    const before = this.rows.peek()
    const after = this.listed(change(before))
    batch(() => {
      this.rows.value = after
      this.total.value = this.total.peek() + after.length - before.length
    })
    // What is on its way may not know of it yet.
    if (this.isLoading.peek()) void untracked(this.repeat)
  }

  private request(isFromStart: boolean, read: (isAsked: IsAsked) => Promise<Outcome<Reading<Row>>>): Promise<void> {
    this.repeat = () => this.request(isFromStart, read)
    this.isFromStart.value = isFromStart
    return this.ask(read, (reading) => {
      this.reading = reading
      this.rows.value = reading.rows
      this.total.value = reading.total ?? reading.rows.length
      this.isComplete.value = reading.isComplete
    })
  }

  /** Goes on page by page until there are so many rows, or no more. */
  private async readOn(from: Reading<Row>, count: number, isAsked: IsAsked): Promise<Outcome<Reading<Row>>> {
    let reading = from
    while (isAsked() && !reading.isComplete && reading.rows.length < count) {
      const outcome = await this.load(reading.nextPage, this.startOf(reading))
      if (outcome.status !== 'done') return outcome
      reading = this.join(reading, outcome.value)
    }
    return done(reading)
  }

  private startOf({ nextPage, starts }: Reading<Row>) {
    return starts[nextPage - this.unread.nextPage] ?? 0
  }

  private join(reading: Reading<Row>, { rows, sent = rows.length, total, isLast }: PageOf<Row>): Reading<Row> {
    const { nextPage, starts } = reading
    const added = this.newAmong(rows, reading.rows)
    const hasShrunk = total !== undefined && reading.total !== undefined && total < reading.total
    // The pages have moved up: where this one meets no row that is held, some have slipped past to the one before.
    if (this.keyOf && hasShrunk && added.length === rows.length && nextPage > this.unread.nextPage)
      return { ...reading, nextPage: nextPage - 1 }
    return {
      rows: [...reading.rows, ...this.listed(added)],
      total,
      nextPage: nextPage + 1,
      starts: [...starts.slice(0, nextPage - this.unread.nextPage + 1), this.startOf(reading) + sent],
      isComplete: isLast || sent === 0,
    }
  }

  private listed(rows: readonly Row[]) {
    return this.isListed ? rows.filter(this.isListed) : rows
  }

  private newAmong(rows: readonly Row[], held: readonly Row[]) {
    const { keyOf } = this
    if (!keyOf) return rows
    const keys = new Set(held.map(keyOf))
    return rows.filter((row) => !keys.has(keyOf(row)))
  }

  /** The list with the newer rows of its beginning; nothing when rows have come or gone since, or may have. */
  private renewedBy(beginning: Reading<Row>): Reading<Row> | undefined {
    const { keyOf, reading } = this
    const held = this.rows.peek()
    const isSame = beginning.total === reading.total && this.newAmong(beginning.rows, held).length === 0
    if (!keyOf || this.isListed || beginning.total === undefined || !isSame) return undefined
    const newer = new Map(beginning.rows.map((row) => [keyOf(row), row]))
    return { ...reading, rows: held.map((row) => newer.get(keyOf(row)) ?? row) }
  }
}

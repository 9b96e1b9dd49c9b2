import { batch, signal, untracked } from '@preact/signals'
import { type Addition, hasAddedSince, type Moment } from './changes'
import { Happening } from './happening'
import { Loading } from './loading'
import { done, type Outcome } from './outcome'

export interface PageOf<Row> {
  rows: readonly Row[]
  /** How many rows the back end has sent, where some of them can't be read. */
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
  /** What the trader can add to the list, which then starts over: he looks for what is new at its beginning. */
  holds?: Addition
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
  readonly keyOf: Options<Row>['keyOf']
  /** He has added something to the list: screens take away what narrows it, and scroll back to its beginning. */
  readonly addedTo = new Happening()
  private readonly isListed
  private readonly holds
  private readonly unread: Reading<Row>
  private reading: Reading<Row>
  private repeat: () => Promise<void>
  /** The further page that is on its way. */
  private more = Promise.resolve()

  /**
   * `load` brings one page. It is told how many rows lie before that, and whether the list is only brought up to date:
   * then it sends no event, and opens nothing.
   */
  constructor(
    private readonly load: (page: number, rowsBefore: number, isRenewal?: true) => Promise<Outcome<PageOf<Row>>>,
    { firstPage = 0, keyOf, isListed, holds }: Options<Row> = {},
  ) {
    super([])
    this.keyOf = keyOf
    this.isListed = isListed
    this.holds = holds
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

  /** Brings what he has read up to date and keeps his place. He can read on meanwhile. */
  override readonly renew = async () => {
    if (!this.hasAnswer.peek()) return this.reload()
    this.repeat = this.renew
    await this.askAgain((isAsked) => this.readAgain(isAsked), this.take)
  }

  protected override replaceOld(since: Moment) {
    if (!this.holds || !hasAddedSince(since, this.holds)) return super.replaceOld(since)
    this.addedTo.emit()
    void this.reload({ keepRows: true })
  }

  readonly loadMore = async () => {
    if (this.isLoading.peek() || this.isComplete.peek()) return
    await this.request(false, (isAsked) => {
      const rows = this.rows.peek()
      return this.readOn({ ...this.reading, rows }, rows.length + 1, isAsked)
    })
  }

  readonly retry = async () => {
    if (this.isLoading.peek()) return
    if (!this.isFromStart.peek()) return this.repeat()
    if (this.rows.peek().length === 0) return this.reload()
    // The word of the failure goes, so he sees that his tap counts: another one would begin all over.
    this.failure.value = undefined
    await this.renew()
  }

  /** Rows that were changed, added or removed on this phone. */
  readonly change = (change: (rows: readonly Row[]) => readonly Row[]) => {
    const before = this.rows.peek()
    const after = this.listed(change(before))
    batch(() => {
      this.rows.value = after
      this.total.value = this.total.peek() + after.length - before.length
    })
    // An answer that is on its way may not know of this change, and is asked for again. A renewal brings all pages,
    // also a further one that is on its way.
    if (this.isBeingReplaced) void untracked(this.renew)
    else if (this.isLoading.peek()) void untracked(this.repeat)
  }

  /** Changes one row by what another page has learned of it. Without `newer`, the row has gone. */
  readonly changeRow = (key: string | number, newer: Partial<Row> | ((row: Row) => Row) | undefined) => {
    const isMeant = (row: Row) => this.keyOf?.(row) === key
    const changed = (row: Row) => (typeof newer === 'function' ? newer(row) : { ...row, ...newer })
    if (!this.rows.peek().some(isMeant)) return
    this.change((rows) =>
      newer ? rows.map((row) => (isMeant(row) ? changed(row) : row)) : rows.filter((row) => !isMeant(row)),
    )
  }

  private request(isWhole: boolean, read: (isAsked: IsAsked) => Promise<Outcome<Reading<Row>>>): Promise<void> {
    this.repeat = () => this.request(isWhole, read)
    const arrival = this.ask(read, this.take, { isWhole })
    if (!isWhole) this.more = arrival
    return arrival
  }

  private readonly take = (reading: Reading<Row>) => {
    this.reading = reading
    this.rows.value = reading.rows
    this.total.value = reading.total ?? reading.rows.length
    this.isComplete.value = reading.isComplete
  }

  /** Goes on page by page until there are so many rows, or no more. */
  private async readOn(
    from: Reading<Row>,
    count: number,
    isAsked: IsAsked,
    ...isRenewal: [isRenewal?: true]
  ): Promise<Outcome<Reading<Row>>> {
    let reading = from
    while (isAsked() && !reading.isComplete && reading.rows.length < count) {
      const outcome = await this.load(reading.nextPage, this.startOf(reading), ...isRenewal)
      if (outcome.status !== 'done') return outcome
      reading = this.join(reading, outcome.value)
    }
    return done(reading)
  }

  /** Fetches once more all pages that he has read, and those that he reads meanwhile. */
  private async readAgain(isAsked: IsAsked): Promise<Outcome<Reading<Row>>> {
    let reading = this.unread
    do {
      const outcome = await this.readOn(reading, Math.max(1, this.rows.peek().length), isAsked, true)
      if (outcome.status !== 'done') return outcome
      reading = outcome.value
      await this.more
    } while (isAsked() && !reading.isComplete && reading.rows.length < this.rows.peek().length)
    return done(reading)
  }

  private startOf({ nextPage, starts }: Reading<Row>) {
    return starts[nextPage - this.unread.nextPage] ?? 0
  }

  private join(reading: Reading<Row>, { rows, sent = rows.length, total, isLast }: PageOf<Row>): Reading<Row> {
    const { nextPage, starts } = reading
    const added = this.newAmong(rows, reading.rows)
    const hasShrunk = total !== undefined && reading.total !== undefined && total < reading.total
    // Rows have vanished, and others moved up. If this page repeats none that the list holds, some may have slipped to
    // the page before it, which is read again.
    if (this.keyOf && hasShrunk && added.length === rows.length && nextPage > this.unread.nextPage)
      return { ...reading, nextPage: nextPage - 1 }
    return {
      rows: [...reading.rows, ...this.listed(added)],
      total,
      nextPage: nextPage + 1,
      starts: [...starts.slice(0, nextPage - this.unread.nextPage + 1), this.startOf(reading) + sent],
      // A service that tells no total may bring the same rows for ever.
      isComplete: isLast || sent === 0 || (total === undefined && rows.length > 0 && added.length === 0),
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
}

import { batch, signal, untracked } from '@preact/signals'
import { until } from '../after'
import { isOnline } from '../connection'
import { Happening } from '../happening'
import { done, mapOutcome, type Outcome } from '../outcome'
import { type Addition, hasAddedSince, isOutdated, longAgo, type Moment, now } from './changes'
import {
  addPage,
  type HeldPage,
  isOld,
  type KeyOf,
  type PageOf,
  type Reading,
  renewPage,
  rowsOf,
  startOf,
} from './held-pages'
import { Loading } from './loading'

export type { PageOf } from './held-pages'

interface Options<Row> {
  firstPage?: number
  /**
   * What tells rows apart. While the trader reads, rows come in above and push others on to the next page, or vanish and
   * let others slip back to a page that he has: with it each is held once, and none is missing.
   */
  keyOf?: KeyOf<Row>
  /**
   * False for a row whose key changes with what it says, such as a price: a list with such rows is renewed as a whole, or
   * the old ones would stay beside the new.
   */
  hasLastingKey?: (row: Row) => boolean
  /** False for a row that the back end sends but the list doesn't show. */
  isListed?: (row: Row) => boolean
  /** What the trader can add to the list, which then starts over: he looks for what is new at its beginning. */
  holds?: Addition
}

type IsAsked = () => boolean

/** Where a page never comes out as its neighbours do, as when the back end shuffles equal rows, it is good enough. */
const mostTries = 5

/** Then the rows that he has are worth more than that none moves. */
const longestLack = 5000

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
  /** What he has added is on its way: until it is there, the rows would only move under his thumb. */
  readonly lacksAdded = signal(false)
  private lack?: ReturnType<typeof setTimeout>
  /**
   * Whoever draws the list gives here the rows that stand in the window. Only the pages around them are brought up to
   * date at once, the others when he comes near them. Without it all are.
   */
  getRowsInWindow?: (() => readonly Row[]) | undefined
  private readonly firstPage
  private readonly hasLastingKey
  private readonly isListed
  private readonly holds
  private readonly unread: Reading<Row> = { pages: [], next: 0, isComplete: false, turns: new Map() }
  private reading = this.unread
  /** How often each page has been renewed since the last change. */
  private readonly tries = new Map<number, number>()
  /** The further page that is on its way. */
  private more = Promise.resolve()

  /**
   * `load` brings one page. It is told how many rows lie before that, and whether the list is only brought up to date:
   * then it sends no event, and opens nothing.
   */
  constructor(
    private readonly load: (page: number, rowsBefore: number, isRenewal?: true) => Promise<Outcome<PageOf<Row>>>,
    { firstPage = 0, keyOf, hasLastingKey = () => true, isListed, holds }: Options<Row> = {},
  ) {
    super([])
    this.firstPage = firstPage
    this.keyOf = keyOf
    this.hasLastingKey = hasLastingKey
    this.isListed = isListed
    this.holds = holds
  }

  /**
   * Starts over. Rows that answer another question, such as an older search, go at once; with `keepRows` the list is
   * brought up to date in its place, as if he hadn't seen it for long.
   */
  readonly reload = async ({ keepRows = false } = {}) => {
    if (keepRows && this.hasAnswer.peek()) {
      this.expire()
      await this.renew()
      return
    }
    batch(() => {
      this.reading = this.unread
      this.rows.value = []
      this.isComplete.value = false
      this.hasAnswer.value = false
    })
    await this.ask((isAsked) => this.readOn(this.unread, 1, isAsked), this.take)
  }

  /** Brings what he has read up to date and keeps his place. He can read on meanwhile. */
  override readonly renew = async () => {
    if (!this.hasAnswer.peek()) await this.reload()
    else if (this.getRowsInWindow && this.keyOf && this.rows.peek().every(this.hasLastingKey))
      await this.askAgain(this.renewNear, () => {})
    else await this.askAgain((isAsked) => this.readAgain(isAsked), this.take)
  }

  /** Call it while he scrolls: he may come near pages that weren't renewed with the others. */
  readonly comeNear = () => {
    if (this.isBeingReplaced || !isOnline.peek() || this.findOldPages().length === 0) return
    // He may have changed something since, and then this looks after all of it.
    this.askIfOld()
    if (!this.isBeingReplaced) void this.renew()
  }

  override expire() {
    super.expire()
    this.age(() => true)
  }

  protected override replaceOld(since: Moment) {
    // Nobody reads that he has none.
    if (this.isLacking) this.hasAnswer.value = this.rows.peek().length > 0
    if (this.holds && hasAddedSince(since, this.holds)) {
      // He is told once of each, also where the new list doesn't come.
      this.shownSince = { ...now(), time: 0 }
      this.addedTo.emit()
    }
    this.age((page) => isOutdated(page.since))
    void this.renew()
  }

  private get isLacking() {
    return this.holds !== undefined && hasAddedSince(this.valueSince, this.holds)
  }

  protected override awaitAdded() {
    if (!this.isBeingReplaced || !this.isLacking) return
    this.lacksAdded.value = true
    clearTimeout(this.lack)
    this.lack = setTimeout(this.endLack, longestLack)
  }

  override bring(added?: Addition) {
    if (!added || added !== this.holds) return
    const before = this.rows.peek()
    if (this.isInSight.peek()) this.keepCurrentInSight()
    else this.keepCurrent()
    return until(() => this.rows.value !== before || this.failure.value !== undefined || !this.isBeingReplaced)
  }

  /** Out of his sight nothing further is asked for; what has been is taken when it comes. */
  private readonly untilInSight = () => until(() => this.isInSight.value)

  readonly loadMore = async () => {
    if (!this.isLoading.peek() && !this.isComplete.peek()) await this.askForMore()
  }

  readonly retry = async () => {
    if (!this.isFromStart.peek()) return this.loadMore()
    if (this.rows.peek().length === 0) return this.reload()
    // The word of the failure goes, so he sees that his tap counts: another one would begin all over.
    this.failure.value = undefined
    if (!this.isBeingReplaced) await this.renew()
  }

  /** Changes or takes away rows, as was done on this phone. It is called with those of each page. */
  readonly change = (change: (rows: readonly Row[]) => readonly Row[]) => {
    const before = this.rows.peek().length
    this.changePages((page) => ({ ...page, rows: change(page.rows) }))
    this.reading = this.listed(this.reading)
    batch(() => {
      this.rows.value = rowsOf(this.reading)
      this.total.value += this.rows.peek().length - before
    })
    // An answer that is on its way may not know of this change, and is asked for again. A renewal brings all pages,
    // also a further one that is on its way.
    if (this.isBeingReplaced) void untracked(this.renew)
    else if (this.isLoading.peek()) void untracked(this.askForMore)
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

  private changePages(change: (page: HeldPage<Row>) => HeldPage<Row>) {
    this.reading = { ...this.reading, pages: this.reading.pages.map(change) }
  }

  private age(isMeant: (page: HeldPage<Row>) => boolean) {
    this.tries.clear()
    this.changePages((page) => (isMeant(page) ? { ...page, since: longAgo } : page))
  }

  private readonly endLack = () => {
    this.lacksAdded.value = false
  }

  private readonly take = (reading: Reading<Row>) => {
    this.reading = reading
    this.endLack()
    const rows = rowsOf(reading)
    this.rows.value = rows
    this.total.value = reading.total ?? rows.length
    this.isComplete.value = reading.isComplete
  }

  /** Goes on page by page until there are so many rows, or no more. */
  private async readOn(
    from: Reading<Row>,
    count: number,
    isAsked: IsAsked,
    isRenewal?: true,
  ): Promise<Outcome<Reading<Row>>> {
    let reading = from
    while (!reading.isComplete && rowsOf(reading).length < count) {
      if (reading.next > 0) await this.untilInSight()
      if (!isAsked()) break
      const outcome = await this.readNext(reading, isRenewal)
      if (outcome.status !== 'done') return outcome
      reading = outcome.value(reading)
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
    } while (isAsked() && !reading.isComplete && rowsOf(reading).length < this.rows.peek().length)
    return done(reading)
  }

  /** Asks for the old pages around his window anew, one by one, and takes each as it comes. */
  private readonly renewNear = async (isAsked: IsAsked): Promise<Outcome<void>> => {
    let before: number | undefined
    while (isAsked()) {
      const place = before ?? this.findOldPages()[0]
      if (place === undefined) break
      const since = now()
      const outcome = await this.loadAgain(place, this.reading.pages[place]!.start)
      if (outcome.status !== 'done') return outcome
      if (!isAsked()) break
      this.tries.set(place, (this.tries.get(place) ?? 0) + 1)
      const reading = renewPage(this.reading, place, outcome.value, since, this.keyOf!)
      before = reading ? undefined : place - 1
      this.valueSince = since
      if (reading) batch(() => this.take(this.listed(reading)))
      if (before !== undefined || this.findOldPages().length > 0) await this.untilInSight()
    }
    return done(undefined)
  }

  /** The places of those in and next to his window: first what he reads, then what comes below and above. */
  private findOldPages() {
    const { pages } = this.reading
    if (!pages.some(isOld)) return []
    const seen = new Set(this.getRowsInWindow?.())
    const inWindow = [...pages.keys()].filter((place) => pages[place]!.rows.some((row) => seen.has(row)))
    const near = inWindow.length > 0 ? [0, 1, -1].flatMap((way) => inWindow.map((place) => place + way)) : pages.keys()
    return [...near].filter((place) => pages[place] && isOld(pages[place]) && (this.tries.get(place) ?? 0) < mostTries)
  }

  private readonly askForMore = () => {
    this.more = this.ask(this.readFurther, (add) => this.take(add(this.reading)), { isWhole: false })
    return this.more
  }

  /** Finds the page that brings more rows. Until it comes he may have had news of those that he has. */
  private readonly readFurther = async (isAsked: IsAsked) => {
    for (;;) {
      const outcome = await this.readNext(this.reading)
      // Nothing is missing where a renewal has found the end meanwhile.
      if (outcome.status !== 'done' && this.reading.isComplete) return done((newest: Reading<Row>) => newest)
      if (outcome.status !== 'done' || !isAsked()) return outcome
      const reading = outcome.value(this.reading)
      if (reading.isComplete || rowsOf(reading).length > rowsOf(this.reading).length) return outcome
      this.reading = reading
    }
  }

  /** Asks for the page behind those of a reading. What comes back adds it to them as they are by then. */
  private async readNext(reading: Reading<Row>, isRenewal?: true) {
    const { next } = reading
    const since = now()
    const before = startOf(reading)
    const outcome = await (isRenewal ? this.loadAgain(next, before) : this.load(this.firstPage + next, before))
    return mapOutcome(
      outcome,
      (page) => (newest: Reading<Row>) =>
        // Meanwhile the list may have turned out shorter.
        newest.next === next ? this.listed(addPage(newest, page, since, this.keyOf)) : newest,
    )
  }

  private async loadAgain(place: number, rowsBefore: number) {
    this.waitsSince = Date.now()
    const outcome = await this.load(this.firstPage + place, rowsBefore, true)
    this.waitsSince = undefined
    return outcome
  }

  private listed(reading: Reading<Row>): Reading<Row> {
    const { isListed } = this
    if (!isListed) return reading
    return { ...reading, pages: reading.pages.map((page) => ({ ...page, rows: page.rows.filter(isListed) })) }
  }
}

import { longAgo, type Moment } from './changes'

export interface PageOf<Row> {
  rows: readonly Row[]
  /** How many rows the back end has sent, where some of them can't be read. */
  sent?: number
  /** How many rows there are in all, where the back end says so. */
  total?: number | undefined
  isLast: boolean
}

export type KeyOf<Row> = (row: Row) => string | number

/** A page that the trader has. */
export interface HeldPage<Row> {
  readonly rows: readonly Row[]
  /** How many rows lie before it: pages needn't be of one size. */
  readonly start: number
  readonly sent: number
  /** When it was asked for; `longAgo` once it has to be renewed. */
  readonly since: Moment
}

/** How far a list has been read. */
export interface Reading<Row> {
  readonly pages: readonly HeldPage<Row>[]
  /** The place of the page to ask for next. One that he has is read once more where rows have slipped to it. */
  readonly next: number
  readonly total?: number | undefined
  readonly isComplete: boolean
  /** How often a row that a renewed page lacked was looked for on the other side. */
  readonly turns: ReadonlyMap<string | number, readonly [isBehind: boolean, count: number]>
}

export const rowsOf = <Row>({ pages }: Reading<Row>) => pages.flatMap(({ rows }) => rows)

/** How many rows lie before the next page. */
export function startOf({ pages, next }: Reading<unknown>) {
  const [before, again] = [pages[next - 1], pages[next]]
  return again?.start ?? (before ? before.start + before.sent : 0)
}

export const isOld = ({ since }: HeldPage<unknown>) => since === longAgo

/** Adds the next page, without the rows that he has already. */
export function addPage<Row>(
  reading: Reading<Row>,
  page: PageOf<Row>,
  since: Moment,
  keyOf?: KeyOf<Row>,
): Reading<Row> {
  const { pages, next } = reading
  // So far this place holds only what the page before has lost, if that still exists.
  const renewed = keyOf && pages[next]?.sent === 0 && renewPage(reading, next, page, since, keyOf)
  if (renewed) return renewed
  const { rows, sent = rows.length, total, isLast } = page
  const held = new Set(keyOf && rowsOf(reading).map(keyOf))
  const added = keyOf ? rows.filter((row) => !held.has(keyOf(row))) : rows
  const hasShrunk = total !== undefined && reading.total !== undefined && total < reading.total
  // Rows have vanished, and others moved up. If this page repeats none that the list holds, some may have slipped to
  // the page before it, which is read again.
  if (keyOf && hasShrunk && added.length === rows.length && next > 0) return { ...reading, next: next - 1 }
  const before = pages.slice(next).flatMap((one) => one.rows)
  return {
    ...reading,
    pages: [...pages.slice(0, next), { rows: [...before, ...added], start: startOf(reading), sent, since }],
    total,
    next: next + 1,
    // A service that tells no total may bring the same rows for ever.
    isComplete: isLast || sent === 0 || (total === undefined && rows.length > 0 && added.length === 0),
  }
}

/**
 * The stretch with the most rows that are meant, and the fewest others. A few that have come from afar don't widen it,
 * and are no stretch by themselves.
 */
function findStretch(areMeant: readonly boolean[], wanted: number) {
  let [best, sum, start] = [wanted / 3, 0, 0]
  let stretch: readonly [from: number, to: number] | undefined
  for (const [place, isMeant] of areMeant.entries()) {
    if (sum <= 0) [sum, start] = [0, place]
    sum += isMeant ? 1 : -1
    if (sum <= best) continue
    best = sum
    stretch = [start, place + 1]
  }
  return stretch
}

type NewPage<Row> = { -readonly [Name in keyof HeldPage<Row>]: HeldPage<Row>[Name] } & { rows: Row[] }

/** After so many turns a row that neither of two neighbours has is gone. */
const mostTurns = 3

/**
 * Puts a page that was asked for anew in the place of the old one. Rows have come in and vanished since then, so others
 * now lie on its neighbours. Those stay where they are among the rows until their new page is renewed as well. Gives
 * nothing where next to none of its rows is known: the page before it has to come first, and tells where it belongs.
 */
export function renewPage<Row>(
  reading: Reading<Row>,
  place: number,
  { rows, sent = rows.length, total, isLast }: PageOf<Row>,
  since: Moment,
  keyOf: KeyOf<Row>,
): Reading<Row> | undefined {
  const newest = new Set(rows.map(keyOf))
  const held = reading.pages.flatMap((page, origin) => page.rows.map((row) => ({ row, origin, key: keyOf(row) })))
  const old = reading.pages[place]!
  const pages: NewPage<Row>[] = reading.pages.map((page) => ({ ...page, rows: [] }))
  const turns = new Map(total === reading.total ? reading.turns : [])
  /** The last row of the page ends it: what stood behind that and is on the page now has moved up. */
  const findEnd = ([from, to]: readonly [number, number]) => {
    const places = new Map(held.slice(from, to).map(({ key }, index) => [key, from + index + 1]))
    const last = rows.findLast((row) => places.has(keyOf(row)))
    return last === undefined ? to : places.get(keyOf(last))!
  }
  const stretch = findStretch(
    held.map(({ key }) => newest.has(key)),
    newest.size,
  )
  if (!stretch && place > 0 && old.sent > 0 && isOld(reading.pages[place - 1]!)) return
  // Behind the last page there is nothing. And what the page before it has just lost, and this one lacks as well, is
  // looked for there once more.
  const isEnd = isLast || sent === 0
  const edge = isEnd ? held.length : held.filter(({ origin }) => origin < place + Number(old.sent === 0)).length
  const [from, to] = stretch ? [stretch[0], findEnd(stretch)] : [edge, edge]

  /** Where a row belongs that the page lacks; nowhere if it has vanished. */
  const findGoal = (index: number, origin: number, key: string | number) => {
    const isBehind = index >= to
    if (index >= from && !isBehind) return
    const goal = isBehind ? Math.max(origin, place + 1) : Math.min(origin, place - 1)
    if (goal === origin) return goal
    const [wasBehind, count] = turns.get(key) ?? [isBehind, 0]
    turns.set(key, [isBehind, count + Number(wasBehind !== isBehind)])
    return turns.get(key)![1] < mostTurns && goal >= 0 ? goal : undefined
  }

  for (const [index, { row, origin, key }] of held.entries()) {
    const goal = newest.has(key) ? place : findGoal(index, origin, key)
    // A page that loses rows to another, or gets some, is no longer as the back end has it.
    if (goal !== origin) pages[origin]!.since = longAgo
    if (goal === undefined || goal === place) continue
    pages[goal] ??= { rows: [], start: old.start + sent, sent: 0, since: longAgo }
    if (goal !== origin) pages[goal].since = longAgo
    pages[goal].rows.push(row)
  }
  for (const key of newest) turns.delete(key)
  pages[place] = { rows: [...rows], start: old.start, sent, since }
  return {
    pages: isEnd ? pages.slice(0, place + 1) : pages,
    next: isEnd ? place + 1 : Math.max(reading.next, place + 1),
    total,
    isComplete: isEnd || (reading.isComplete && place < pages.length - 1),
    turns,
  }
}

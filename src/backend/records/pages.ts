import type { JsonMap } from '../../core/json-readers'
import type { PageOf } from '../../core/loading/paged-list'
import { done, type Outcome } from '../../core/outcome'
import { withPatience } from '../../core/with-patience'
import { type Field, recordReader, rows, toldWhole } from './fields'

interface SentPage<Row> {
  /** How many there are in all; 0 and nothing where the service doesn't say. */
  readonly count: number | undefined
  readonly results: readonly Row[]
  /** How many rows the page had, those that can't be read among them. */
  readonly sent?: number
}

/** Makes the reader of one page. A reply that neither lists rows nor says that there are none has failed. */
export function pageReader<Row>(readRow: Field<Row | undefined>) {
  const read = recordReader({ count: toldWhole('count'), results: rows('results', readRow) })
  return (map: JsonMap): Required<SentPage<Row>> => {
    const page = read(map)
    if (Array.isArray(map.results)) return { ...page, sent: map.results.length }
    if (page.count !== 0) throw new TypeError('The reply holds no page')
    return { ...page, sent: 0 }
  }
}

/** For a list whose total is always asked for: a page without it has failed. */
export const counted =
  <Page extends SentPage<unknown>>(read: (map: JsonMap) => Page) =>
  (map: JsonMap): Page => {
    const page = read(map)
    if (page.count === undefined) throw new TypeError('The reply lacks the total')
    return page
  }

/**
 * Makes a page of a `PagedList` from one that was sent. A service may send fewer rows than it was asked for, so the
 * last page is there when `count` rows have come. Where it doesn't count them, pages are asked for until an empty one
 * comes.
 */
export const pageAfter =
  (rowsBefore: number) =>
  <Row>({ count, results, sent = results.length }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    sent,
    total: count || undefined,
    isLast: !!count && rowsBefore + sent >= count,
  })

type LoadPage<Row> = (page: number, rowsBefore: number) => Promise<Outcome<PageOf<Row>>>

/** Finds all rows that pass `isMeant`. Reads page by page, from 1, until a whole page passes `isBehind`. */
export async function findRows<Row>(
  load: LoadPage<Row>,
  isMeant: (row: Row) => boolean,
  isBehind: (row: Row) => boolean = () => false,
  mostPages = Number.POSITIVE_INFINITY,
): Promise<Outcome<readonly Row[]>> {
  const found: Row[] = []
  for (let page = 1, rowsBefore = 0; ; page++) {
    const outcome = await withPatience(load(page, rowsBefore))
    if (outcome.status !== 'done') return outcome
    const { rows, isLast, sent = rows.length } = outcome.value
    found.push(...rows.filter(isMeant))
    const areBehind = rows.length > 0 && rows.every(isBehind)
    // A single row behind doesn't end the search: a page too many costs less than creating something twice.
    if (isLast || sent === 0 || areBehind || page === mostPages) return done(found)
    rowsBefore += sent
  }
}

/**
 * The newest rows of a list in which new ones stand first. Three pages: when some have gone or moved up since, there is
 * still a whole one of them, behind which all is older.
 */
export const findNewest = <Row>(load: LoadPage<Row>) =>
  findRows(
    load,
    () => true,
    () => false,
    3,
  )

import { getMapCheckedString, type JsonMap } from '../../core/json-readers'
import { done, type Outcome } from '../../core/outcome'
import type { PageOf } from '../../core/paged-list'
import { type Field, recordReader, rows, whole } from './fields'

interface SentPage<Row> {
  readonly count: number
  readonly results: readonly Row[]
  /** How many rows the page had, those that can't be read among them. */
  readonly sent?: number
}

/** Makes the reader of one page. A reply without rows or their count fails: it doesn't mean that there are none. */
export function pageReader<Row>(readRow: Field<Row | undefined>) {
  const read = recordReader({ count: whole('count'), results: rows('results', readRow) })
  return (map: JsonMap): Required<SentPage<Row>> => {
    if (!Array.isArray(map.results) || getMapCheckedString(map, 'count') === '')
      throw new TypeError('The reply holds no page')
    return { ...read(map), sent: map.results.length }
  }
}

/**
 * Makes a page of a `PagedList` from one that was sent. A service may send fewer rows than it was asked for, so the
 * last page is there when `count` rows have come. Where `count` is 0, pages are asked for until an empty one comes.
 */
export const pageAfter =
  (rowsBefore: number) =>
  <Row>({ count, results, sent = results.length }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    sent,
    total: count || undefined,
    isLast: count > 0 && rowsBefore + sent >= count,
  })

/** Finds all rows that pass `isMeant`. Reads page by page, from 1, until a whole page passes `isBehind`. */
export async function findRows<Row>(
  load: (page: number, rowsBefore: number) => Promise<Outcome<PageOf<Row>>>,
  isMeant: (row: Row) => boolean,
  isBehind: (row: Row) => boolean = () => false,
): Promise<Outcome<readonly Row[]>> {
  const found: Row[] = []
  for (let page = 1, rowsBefore = 0; ; page++) {
    const outcome = await load(page, rowsBefore)
    if (outcome.status !== 'done') return outcome
    const { rows, isLast, sent = rows.length } = outcome.value
    found.push(...rows.filter(isMeant))
    const areBehind = rows.length > 0 && rows.every(isBehind)
    // A single row behind doesn't end the search: a page too many costs less than creating something twice.
    if (isLast || sent === 0 || areBehind) return done(found)
    rowsBefore += sent
  }
}

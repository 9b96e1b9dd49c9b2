import type { JsonMap } from '../../core/json-readers'
import { done, type Outcome } from '../../core/outcome'
import type { PageOf } from '../../core/paged-list'
import { type Field, recordReader, rows, whole } from './fields'

interface SentPage<Row> {
  readonly count: number
  readonly results: readonly Row[]
}

/** Makes the reader of one page. Without its rows, or how many there are in all, it doesn't say that there are none. */
export function pageReader<Row>(readRow: Field<Row | undefined>) {
  const read = recordReader({ count: whole('count'), results: rows('results', readRow) })
  return (map: JsonMap): SentPage<Row> => {
    if (!Array.isArray(map.results) || map.count == null) throw new TypeError('The reply holds no page')
    return read(map)
  }
}

/** For a list whose pages are all of one known length. A row that can't be read is missing, and counts all the same. */
export const pageOf =
  (page: number, size: number) =>
  <Row>({ count, results }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    total: count,
    isLast: page * size >= count,
  })

/** For a list whose service chooses itself how long a page is. One that counts nothing takes no row away. */
export const pageAfter =
  (rowsBefore: number) =>
  <Row>({ count, results }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    total: count || undefined,
    isLast: rowsBefore + results.length >= count,
  })

/** All rows that are meant. Reads page by page, from 1, until a whole page lies behind what is looked for. */
export async function findRows<Row>(
  load: (page: number, rowsBefore: number) => Promise<Outcome<PageOf<Row>>>,
  isMeant: (row: Row) => boolean,
  isBehind: (row: Row) => boolean = () => false,
): Promise<Outcome<readonly Row[]>> {
  const found: Row[] = []
  for (let page = 1, rowsBefore = 0; ; page++) {
    const outcome = await load(page, rowsBefore)
    if (outcome.status !== 'done') return outcome
    const { rows, isLast } = outcome.value
    found.push(...rows.filter(isMeant))
    // One page too many costs less than doing something twice.
    if (isLast || rows.every(isBehind)) return done(found)
    rowsBefore += rows.length
  }
}

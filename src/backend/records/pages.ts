import type { JsonMap } from '../../core/json-readers'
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

/** For a list whose service chooses itself how long a page is. One that counts nothing takes no row away. */
export const pageAfter =
  (rowsBefore: number) =>
  <Row>({ count, results }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    total: count || undefined,
    isLast: rowsBefore + results.length >= count,
  })

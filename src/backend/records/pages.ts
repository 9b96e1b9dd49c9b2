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

/** Makes the reader of one page. Without its rows, or how many there are in all, it doesn't say that there are none. */
export function pageReader<Row>(readRow: Field<Row | undefined>) {
  const read = recordReader({ count: whole('count'), results: rows('results', readRow) })
  return (map: JsonMap): Required<SentPage<Row>> => {
    if (!Array.isArray(map.results) || getMapCheckedString(map, 'count') === '')
      throw new TypeError('The reply holds no page')
    return { ...read(map), sent: map.results.length }
  }
}

/**
 * The service itself chooses how long a page is, whatever it was asked for: the last one is there when as many rows have
 * come as it counts. One that counts nothing takes no row away, and is asked until nothing comes.
 */
export const pageAfter =
  (rowsBefore: number) =>
  <Row>({ count, results, sent = results.length }: SentPage<Row>): PageOf<Row> => ({
    rows: results,
    sent,
    total: count || undefined,
    isLast: count > 0 && rowsBefore + sent >= count,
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
    const { rows, isLast, sent = rows.length } = outcome.value
    found.push(...rows.filter(isMeant))
    const areBehind = rows.length > 0 && rows.every(isBehind)
    // One page too many costs less than doing something twice.
    if (isLast || sent === 0 || areBehind) return done(found)
    rowsBefore += sent
  }
}

import { getMapCheckedInt, getMapCheckedString, type JsonMap } from '../src/core/json-readers'

/** The rows of one page, counted from 1. */
export const pageOf = <Row>(rows: readonly Row[], page: number, size: number) =>
  rows.slice((Math.max(page, 1) - 1) * size).slice(0, size)

/** The page that the GraphQL service was asked for. */
export function graphPage<Row>(found: readonly Row[], args: JsonMap, draw: (row: Row, language: string) => object) {
  const [page, limit] = [getMapCheckedInt(args, 'page') || 1, getMapCheckedInt(args, 'limit') || 20]
  const language = getMapCheckedString(args, 'lang')
  return { page, limit, count: found.length, results: pageOf(found, page, limit).map((row) => draw(row, language)) }
}

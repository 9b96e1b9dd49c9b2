import { effect } from '@preact/signals'
import type { PagedList } from './paged-list'

/** The same rows, those of one group together, where the first of them is. */
function groupRows<Row>(rows: readonly Row[], groupOf: (row: Row) => string): readonly Row[] {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const name = groupOf(row)
    const group = groups.get(name)
    if (group) group.push(row)
    else groups.set(name, [row])
  }
  const grouped = [...groups.values()].flat()
  return grouped.some((row, index) => row !== rows[index]) ? grouped : rows
}

/** Keeps the rows of a list grouped, by their month say, whatever comes in later. */
export const keepGrouped = <Row>(list: PagedList<Row>, groupOf: (row: Row) => string) =>
  effect(() => {
    const rows = list.rows.value
    const grouped = groupRows(rows, groupOf)
    if (grouped !== rows) list.rows.value = grouped
  })

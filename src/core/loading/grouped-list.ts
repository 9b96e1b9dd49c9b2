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
export function keepGrouped<Row extends object>(list: PagedList<Row>, groupOf: (row: Row) => string) {
  // Asked once a row: with each page that comes, all are looked through.
  const names = new WeakMap<Row, string>()
  const nameOf = (row: Row) => {
    const name = names.get(row) ?? groupOf(row)
    names.set(row, name)
    return name
  }
  return effect(() => {
    const rows = list.rows.value
    const grouped = groupRows(rows, nameOf)
    if (grouped !== rows) list.rows.value = grouped
  })
}

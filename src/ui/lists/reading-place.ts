import { findScroller } from './scroller'

type Key = string | number

/** A drawn list: sections that hold groups of rows. */
const groupsOf = (list: Element) => [...list.querySelectorAll(':scope > div > div > ul')]

/** What is drawn for each row: the element around it has no box. */
const findRows = (list: Element) =>
  groupsOf(list).flatMap(({ children }) => [...children].map((row) => row.firstElementChild))

const topOf = (element: Element) => element.getBoundingClientRect().top

/** The numbers of the rows that stand in his window, with others of their groups. */
export function findRowsInWindow(list: Element, page = findScroller(list)): number[] {
  if (!page) return []
  const { top, bottom } = page.getBoundingClientRect()
  let count = 0
  return groupsOf(list).flatMap((group) => {
    const place = group.getBoundingClientRect()
    const from = count
    count += group.childElementCount
    return place.bottom > top && place.top < bottom ? [...group.children].map((_, index) => from + index) : []
  })
}

/**
 * Call it before rows are drawn anew, and what comes back afterwards, each time with the keys of all rows: what has come
 * in or vanished above then leaves him where he reads. Some browsers don't see to that, and others not always.
 */
export function holdPlace(list: Element, keys: readonly Key[]) {
  const page = findScroller(list)
  // Who sees the beginning of the list sees what comes in there.
  if (!page || topOf(list) >= topOf(page)) return
  const rows = findRows(list)
  const seen = findRowsInWindow(list, page).flatMap((index) => {
    const row = rows[index]
    return row && row.getBoundingClientRect().bottom > topOf(page) ? [{ key: keys[index]!, top: topOf(row) }] : []
  })
  page.style.overflowAnchor = 'none'
  return (newKeys: readonly Key[]) => {
    const newRows = findRows(list)
    const held = seen.find(({ key }) => newRows[newKeys.indexOf(key)])
    if (held) page.scrollTop += topOf(newRows[newKeys.indexOf(held.key)]!) - held.top
    page.style.removeProperty('overflow-anchor')
  }
}

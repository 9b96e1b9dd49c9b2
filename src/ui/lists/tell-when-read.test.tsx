import { render } from 'preact'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { PagedList } from '../../core/loading/paged-list'
import { whenSeen } from '../../core/loading/when-seen'
import { done } from '../../core/outcome'
import { pageStack } from '../../navigation/page-stack'
import { PagedListView } from './paged-list-view'

/** The window, as far as the row that is watched stands in it. */
class Sight {
  static rows = new Map<Element, Sight>()

  constructor(private readonly report: (entries: object[]) => void) {}

  observe(element: Element) {
    if (element.matches('article')) Sight.rows.set(element, this)
  }

  disconnect() {
    for (const [row, sight] of Sight.rows) if (sight === this) Sight.rows.delete(row)
  }

  tell(height: number, ofRow: number) {
    const [intersectionRect, boundingClientRect] = [{ height }, { height: ofRow }]
    this.report([{ isIntersecting: height > 0, intersectionRect, boundingClientRect }])
  }

  static show(height: number, ofRow = 200) {
    for (const sight of Sight.rows.values()) sight.tell(height, ofRow)
  }
}

const host = document.createElement('div')
const learn = vi.fn()
let list: PagedList<string>

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('IntersectionObserver', Sight)
  vi.stubGlobal('innerHeight', 700)
  learn.mockClear()
  list = new PagedList(async () => done({ rows: ['old', 'new'], isLast: true }), { keyOf: (row) => row })
  whenSeen(list, (rows, whenRead) => rows.includes('new') && whenRead('new', learn))
  render(<PagedListView list={list}>{(row) => <article>{row}</article>}</PagedListView>, host)
  await list.reload()
  await vi.advanceTimersByTimeAsync(20)
})

afterEach(() => {
  render(null, host)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('watches only the row from which he learns something', () => {
  expect([...Sight.rows.keys()].map((row) => row.textContent)).toEqual(['new'])
  list.rowsToRead.value = []
  expect(Sight.rows.size).toBe(0)
})

/** How much of a row of 200 pixels stands in the window, and for how long. */
it.each<{ name: string; isRead: boolean; sights: [height: number, time: number][]; ofRow?: number }>([
  { name: 'half of it for half a second', isRead: true, sights: [[100, 500]] },
  { name: 'less than half of it', isRead: false, sights: [[99, 5000]] },
  { name: 'more and more of it', isRead: true, sights: [[100, 300], [150, 200]] }, // biome-ignore format: a table
  { name: 'flung past, twice', isRead: false, sights: [[200, 400], [0, 50], [200, 400]] }, // biome-ignore format: a table
  { name: 'half a window of one that is higher', isRead: true, sights: [[350, 500]], ofRow: 1500 },
  { name: 'so far away that it has no height', isRead: false, sights: [[0, 5000]], ofRow: 0 },
])('a row that stands in his window: $name', ({ isRead, sights, ofRow }) => {
  for (const [height, time] of sights) {
    Sight.show(height, ofRow)
    vi.advanceTimersByTime(time)
  }
  expect(learn).toHaveBeenCalledTimes(isRead ? 1 : 0)
})

it('a row that is covered meanwhile counts only once he has come back to it', () => {
  Sight.show(200)
  vi.advanceTimersByTime(400)
  list.isInSight.value = false
  vi.advanceTimersByTime(5000)
  expect(learn).not.toHaveBeenCalled()
  list.isInSight.value = true
  Sight.show(200)
  vi.advanceTimersByTime(500)
  expect(learn).toHaveBeenCalledOnce()
})

it('a row on which a dialog lies counts only once that is closed', () => {
  pageStack.openAlone(<p />)
  const dialog = pageStack.open(<p />, { kind: 'dialog' })
  Sight.show(200)
  vi.advanceTimersByTime(5000)
  expect(learn).not.toHaveBeenCalled()
  dialog.close()
  Sight.show(200)
  vi.advanceTimersByTime(500)
  expect(learn).toHaveBeenCalledOnce()
})

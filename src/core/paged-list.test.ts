/*
 * Checks how a `PagedList` copes with answers that come late, fail or repeat rows. Each test makes
 * a list whose `load` stays open until the test answers it by number, so requests can overlap and
 * end in another order than they began.
 */
import { expect, test, vi } from 'vitest'
import { done, type Outcome } from './outcome'
import { PagedList, type PageOf } from './paged-list'

interface Row {
  id: number
}

/**
 * The total stays at 9: if it shrank, `join` might go back and read the page before again.
 */
const page = (...ids: number[]) => done({ rows: ids.map((id) => ({ id })), total: 9, isLast: false })
const ids = (list: PagedList<Row>) => list.rows.value.map(({ id }) => id)

/** A list whose answers the test gives, in the order it likes. */
function makeList() {
  const answers: ((outcome: Outcome<PageOf<Row>>) => void)[] = []
  const load = vi.fn(
    (_page: number, _rowsHeld: number) => new Promise<Outcome<PageOf<Row>>>((give) => answers.push(give)),
  )
  const list = new PagedList(load, { keyOf: ({ id }) => id })
  // `question` counts the calls of `load` from 0. A number that hasn't been asked yet is passed
  // over without an error.
  const answer = async (question: number, outcome: Outcome<PageOf<Row>>) => {
    answers[question]?.(outcome)
    await vi.waitFor(() => {})
  }
  return { list, load, answer }
}

// A page without rows ends the list though `isLast` is false, or `readOn` would go on asking for a
// first row.
test.each<[Outcome<PageOf<Row>>, string]>([
  [page(1), 'ready'],
  [done({ rows: [], isLast: false }), 'empty'],
  [{ status: 'offline' }, 'offline'],
  [{ status: 'refused', message: 'Blocked', code: 3 }, 'failed'],
  [{ status: 'unanswered' }, 'failed'],
])('a first answer %j shows as %s', async (outcome, state) => {
  const { list, answer } = makeList()
  expect(list.state.value).toBe('loading')
  list.reload()
  expect(list.state.value).toBe('loading')
  await answer(0, outcome)
  expect(list.state.value).toBe(state)
  if (outcome.status === 'refused') expect(list.failure.value?.message).toBe('Blocked')
})

test('an answer to an older search is dropped, whenever it comes', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  list.loadMore()
  expect(load).toHaveBeenCalledTimes(1)
  list.reload()
  await answer(1, page(5, 6))
  await answer(0, page(1, 2))
  expect(ids(list)).toEqual([5, 6])
})

test('a page that failed leaves the rows, is asked for again, and brings no row twice', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.loadMore()
  await answer(1, { status: 'unanswered' })
  expect([ids(list), list.state.value, list.failure.value?.reason]).toEqual([[1, 2], 'ready', 'failed'])
  list.retry()
  // Finds the first retry still loading and asks nothing, so `load` has three calls, not four.
  list.retry()
  // Row 2 comes again and is dropped by its key; row 3 makes the three rows that `loadMore` reads
  // up to.
  await answer(2, page(2, 3))
  expect(load.mock.calls).toEqual([
    [0, 0],
    [1, 2],
    [1, 2],
  ])
  expect([ids(list), list.failure.value]).toEqual([[1, 2, 3], undefined])
})

test('a list that is renewed stays as it was until the new one is there, and goes on if it never comes', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.reload({ keepRows: true })
  expect(ids(list)).toEqual([1, 2])
  await answer(1, { status: 'offline' })
  expect([ids(list), list.isFromStart.value]).toEqual([[1, 2], true])
  // The failed reload has left the reading as it was, so this goes on at page 1, with 2 rows
  // before it.
  list.loadMore()
  expect(load).toHaveBeenLastCalledWith(1, 2)
  await answer(2, page(3))
  list.reload({ keepRows: true })
  // One row is enough for a reload, and it replaces all three.
  await answer(3, page(7))
  expect(ids(list)).toEqual([7])
})

import { afterEach, expect, test, vi } from 'vitest'
import { isOnline } from '../connection'
import { done, type Outcome } from '../outcome'
import { endChange } from './changes'
import { Loadable } from './loadable'
import { PagedList, type PageOf } from './paged-list'
import { whenSeen } from './when-seen'

afterEach(() => {
  vi.useRealTimers()
  isOnline.value = true
})

/** A document whose answers the test gives. */
function makeDocument() {
  const answers: ((outcome: Outcome<string>) => void)[] = []
  const load = vi.fn((_isRenewal: boolean) => new Promise<Outcome<string>>((give) => answers.push(give)))
  const answer = async (question: number, outcome: Outcome<string>) => {
    answers[question]!(outcome)
    await new Promise((later) => setTimeout(later))
  }
  return { document: new Loadable(load), load, answer }
}

test('what comes into sight is asked for again after a change, and stays as it is until then', async () => {
  const { document, load, answer } = makeDocument()
  document.keepCurrent()
  expect(load).not.toHaveBeenCalled()
  document.reload()
  await answer(0, done('old'))
  document.keepCurrent()
  expect(load).toHaveBeenCalledTimes(1)
  endChange()
  document.keepCurrent()
  document.keepCurrent()
  expect(load.mock.calls).toEqual([[false], [true]])
  expect([document.value.value, document.isLoading.value]).toEqual(['old', false])
  await answer(1, done('new'))
  expect(document.value.value).toBe('new')
})

test('what was on its way while he changed something is asked for again, and the late answer is dropped', async () => {
  const { document, load, answer } = makeDocument()
  document.reload()
  endChange()
  document.keepCurrent()
  await answer(0, done('old'))
  expect(document.value.value).toBeUndefined()
  await answer(1, done('new'))
  expect([document.value.value, load.mock.calls.length]).toEqual(['new', 2])
})

test('the answer to an older question never comes over a newer one, however late it is', async () => {
  const { document, load, answer } = makeDocument()
  document.reload()
  await answer(0, done('first'))
  document.reload()
  endChange()
  document.keepCurrent()
  expect(load).toHaveBeenCalledTimes(3)
  await answer(2, done('new'))
  await answer(1, done('old'))
  expect([document.value.value, document.isLoading.value]).toEqual(['new', false])
})

test('after half an hour it is old, but not without a connection; what fails leaves what was there', async () => {
  const { document, load, answer } = makeDocument()
  document.reload()
  await answer(0, done('yesterday'))
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 31 * 60_000 })
  isOnline.value = false
  document.keepCurrent()
  expect(load).toHaveBeenCalledTimes(1)
  isOnline.value = true
  document.keepCurrent()
  await answer(1, { status: 'failed' })
  expect([document.value.value, document.failure.value?.reason]).toEqual(['yesterday', 'failed'])
  document.keepCurrent()
  await answer(2, done('today'))
  expect([document.value.value, document.failure.value]).toEqual(['today', undefined])
})

test('a form keeps what it began with', async () => {
  const load = vi.fn(async () => done('beginning'))
  const beginning = new Loadable(load, { isFixed: true })
  await beginning.reload()
  endChange()
  beginning.keepCurrent()
  expect(load).toHaveBeenCalledTimes(1)
})

test('a list to which he has added something stands at its beginning, any other keeps his place', async () => {
  const load = async (page: number) => done({ rows: [page], total: 3, isLast: page === 2 })
  const list = new PagedList(load, { keyOf: (row) => row, holds: 'order' })
  const goToBeginning = vi.fn()
  list.addedTo.listen(goToBeginning)
  await list.reload()
  await list.loadMore()
  endChange('payment')
  list.keepCurrent()
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect([list.rows.value, goToBeginning.mock.calls.length]).toEqual([[0, 1], 0])
  endChange('order')
  list.keepCurrent()
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect([list.rows.value, goToBeginning.mock.calls.length]).toEqual([[0, 1], 1])
})

test('on a dead line he is told once of each addition, and never of one that he has seen in the list', async () => {
  let isDead = false
  const load = async (page: number): Promise<Outcome<PageOf<number>>> =>
    isDead ? { status: 'unanswered' } : done({ rows: [page], total: 3, isLast: page === 2 })
  const list = new PagedList(load, { keyOf: (row) => row, holds: 'order' })
  const goToBeginning = vi.fn()
  list.addedTo.listen(goToBeginning)
  const countTold = async (work: () => unknown) => {
    work()
    await vi.waitUntil(() => !list.isBeingReplaced)
    return goToBeginning.mock.calls.length
  }
  endChange('order')
  await list.reload()
  list.expire()
  expect(await countTold(list.keepCurrent)).toBe(0)
  isDead = true
  for (const count of [1, 2]) {
    endChange('order')
    expect(await countTold(list.keepCurrent)).toBe(count)
    expect(await countTold(list.comeNear)).toBe(count)
  }
  isDead = false
  expect(await countTold(list.comeNear)).toBe(2)
  expect(list.failure.value).toBeUndefined()
})

test('what comes out of his sight counts as seen once he is there, unless he has changed something since', async () => {
  const list = new PagedList(async (page) => done({ rows: [page], isLast: false }), { keyOf: (row) => row })
  const seen = vi.fn()
  const stop = whenSeen(list, (rows) => seen(rows))
  seen.mockClear()
  for (const changesSomething of [false, true]) {
    list.isInSight.value = false
    await list.loadMore()
    expect(seen).not.toHaveBeenCalled()
    if (changesSomething) endChange()
    list.isInSight.value = true
    expect(seen).toHaveBeenCalledTimes(changesSomething ? 0 : 1)
    seen.mockClear()
  }
  await list.renew()
  expect(seen).toHaveBeenCalledExactlyOnceWith([0, 1])
  stop()
})

test('what was asked for at his last visit is there when he is back, though it came meanwhile', async () => {
  const { document, load, answer } = makeDocument()
  document.reload()
  await answer(0, done('old'))
  endChange()
  document.keepCurrent()
  document.isInSight.value = false
  await answer(1, done('new'))
  document.isInSight.value = true
  document.keepCurrent()
  expect([document.value.value, load.mock.calls.length]).toEqual(['new', 2])
})

test.each([
  [5, 2],
  [25, 3],
])(
  'what has been on its way for %i seconds when he comes back is asked for %i times in all',
  async (seconds, times) => {
    const { document, load, answer } = makeDocument()
    document.reload()
    await answer(0, done('old'))
    endChange()
    document.keepCurrent()
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + seconds * 1000 })
    document.keepCurrent()
    expect(load).toHaveBeenCalledTimes(times)
    await answer(times - 1, done('new'))
    expect(document.value.value).toBe('new')
  },
)

test('the failure of his last visit is no news at the next one, where it is asked for again', async () => {
  const { document, answer } = makeDocument()
  document.reload()
  await answer(0, done('old'))
  endChange()
  document.keepCurrent()
  await answer(1, { status: 'failed' })
  expect(document.failure.value).toBeDefined()
  document.keepCurrent()
  expect([document.failure.value, document.isBeingReplaced]).toEqual([undefined, true])
})

test('what was asked for before his last change tells him of nothing, however late it comes', async () => {
  const { document, answer } = makeDocument()
  const seen = vi.fn()
  whenSeen(document, seen)
  document.reload()
  endChange()
  await answer(0, done('old'))
  expect([document.value.value, seen.mock.calls.length]).toEqual(['old', 0])
})

test('what he has added is asked for while he is still held, and his list goes no further until he sees it', async () => {
  const all = [1, 2, 3, 4]
  const load = vi.fn(async (page: number) =>
    done({ rows: all.slice(page * 2, page * 2 + 2), total: all.length, isLast: page * 2 + 2 >= all.length }),
  )
  const list = new PagedList<number>(load, { keyOf: (row) => row, holds: 'order' })
  await list.reload()
  await list.loadMore()
  list.getRowsInWindow = () => list.rows.peek()
  list.isInSight.value = false
  load.mockClear()
  all.unshift(0)
  endChange('order')
  expect(list.bring('payment')).toBeUndefined()
  await list.bring('order')
  expect([list.rows.value, load.mock.calls.length]).toEqual([[0, 1, 2, 3, 4], 1])
  list.isInSight.value = true
  list.keepCurrent()
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect(load.mock.calls.length).toBe(3)
})

/** A list of his orders whose answers the test gives. */
function makeList() {
  const answers: ((outcome: Outcome<PageOf<number>>) => void)[] = []
  const load = vi.fn((_: number) => new Promise<Outcome<PageOf<number>>>((give) => answers.push(give)))
  const list = new PagedList<number>(load, { keyOf: (row) => row, holds: 'order' })
  const answer = async (question: number, ...rows: number[]) => {
    answers[question]!(done({ rows, total: 9, isLast: rows.length === 0 }))
    await new Promise((later) => setTimeout(later))
  }
  return { list, load, answer, answers }
}

test('whoever has added his first order never reads that he has none', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0)
  expect(list.state.value).toBe('empty')
  endChange('order')
  void list.bring('order')
  expect(list.state.value).toBe('loading')
  await answer(1, 1)
  expect(list.rows.value).toEqual([1])
})

test('the answer from before his second order uncovers no old rows', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  list.getRowsInWindow = () => list.rows.peek()
  list.isInSight.value = false
  for (const _ of [1, 2]) {
    endChange('order')
    void list.bring('order')
  }
  await answer(1, 3, 1)
  expect([list.rows.value, list.lacksAdded.value]).toEqual([[1, 2], true])
  await answer(2, 4, 3)
  expect([list.rows.value, list.lacksAdded.value]).toEqual([[4, 3, 1, 2], false])
})

test('the answer from before any later change uncovers no old rows', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  list.getRowsInWindow = () => list.rows.peek()
  list.isInSight.value = false
  endChange('order')
  void list.bring('order')
  endChange()
  list.keepCurrent()
  await answer(1, 3, 1)
  expect([list.rows.value, list.lacksAdded.value]).toEqual([[1, 2], true])
})

test('what hangs is asked for again, though a further page has come meanwhile', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  list.getRowsInWindow = () => list.rows.peek()
  endChange()
  list.keepCurrent()
  void list.loadMore()
  await answer(2, 3, 4)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 25_000 })
  load.mockClear()
  list.keepCurrent()
  expect(load).toHaveBeenCalledWith(0, 0, true)
})

test('who pulls down a list that hangs has it asked for again', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  void list.reload({ keepRows: true })
  void list.reload({ keepRows: true })
  await answer(2, 3, 1)
  expect([load.mock.calls.length, list.rows.value]).toEqual([3, [3, 1]])
})

test('who pulls his list down without a connection reads that there is none', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  isOnline.value = false
  void list.reload({ keepRows: true })
  await new Promise((later) => setTimeout(later))
  expect(list.isBeingReplaced || list.failure.value).toBeTruthy()
})

test('what has come with a further page tells nothing of the rows from before his last change', async () => {
  const { list, answer } = makeList()
  const seen = vi.fn()
  list.reload()
  await answer(0, 1, 2)
  whenSeen(list, (rows) => rows.length && seen(rows))
  seen.mockClear()
  endChange()
  list.keepCurrent()
  void list.loadMore()
  await answer(2, 3, 4)
  expect(seen).not.toHaveBeenCalled()
})

test('where his new order takes too long, he goes on with those that he has', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  list.isInSight.value = false
  vi.useFakeTimers()
  for (const _ of [1, 2]) {
    endChange('order')
    void list.bring('order')
    vi.advanceTimersByTime(3000)
    expect(list.lacksAdded.value).toBe(true)
  }
  await vi.advanceTimersByTimeAsync(3000)
  expect(list.lacksAdded.value).toBe(false)
})

test('what is added while he reads takes no row out of his sight', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  endChange('order')
  void list.bring('order')
  expect(list.lacksAdded.value).toBe(false)
  // He has looked elsewhere, and comes back.
  list.keepCurrent()
  expect(list.lacksAdded.value).toBe(true)
})

test('a list that hangs is asked for again at a later visit, and each time he waits longer for it', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, 1, 2)
  list.getRowsInWindow = () => list.rows.peek()
  const start = Date.now()
  vi.useFakeTimers({ toFake: ['Date'], now: start })
  endChange()
  for (const [seconds, questions] of [
    [0, 2],
    [5, 2],
    [9, 3],
    [19, 3],
    [26, 4],
  ] as const) {
    vi.setSystemTime(start + seconds * 1000)
    list.keepCurrent()
    expect(load).toHaveBeenCalledTimes(questions)
  }
})

test('where his new order has not come at his last visit, he reads no list without it at the next one', async () => {
  const { list, answers } = makeList()
  list.reload()
  answers[0]!(done({ rows: [1, 2], total: 2, isLast: true }))
  await vi.waitUntil(() => !list.isBeingReplaced)
  vi.useFakeTimers()
  endChange('order')
  list.keepCurrent()
  answers[1]!({ status: 'failed' })
  await vi.advanceTimersByTimeAsync(6000)
  expect([list.lacksAdded.value, list.failure.value !== undefined]).toEqual([false, true])
  list.keepCurrent()
  expect([list.lacksAdded.value, list.failure.value]).toEqual([true, undefined])
})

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

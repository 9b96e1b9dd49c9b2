import { expect, test, vi } from 'vitest'
import { dice, expectEnd } from '../../../sandbox/bad-connection'
import { done, type Outcome } from '../outcome'
import { endChange } from './changes'
import { PagedList, type PageOf } from './paged-list'

interface Row {
  id: number
  price?: number
}

const page = (...ids: number[]) => done({ rows: ids.map((id) => ({ id })), total: 9, isLast: false })
const lost: Outcome<never> = { status: 'unanswered' }
const ids = (list: PagedList<Row>) => list.rows.value.map(({ id }) => id)

/** A list whose answers the test gives, in the order it likes. */
function makeList() {
  const answers: ((outcome: Outcome<PageOf<Row>>) => void)[] = []
  const load = vi.fn(
    (_page: number, _rowsHeld: number) => new Promise<Outcome<PageOf<Row>>>((give) => answers.push(give)),
  )
  const list = new PagedList(load, { keyOf: ({ id }) => id })
  const answer = async (question: number, outcome: Outcome<PageOf<Row>>) => {
    answers[question]?.(outcome)
    await new Promise((later) => setTimeout(later))
  }
  return { list, load, answer }
}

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

test('what has no place in a list is passed over, and leaves it when it changes', async () => {
  const pages = [[1, 2], [3, 4], [5, 6], [7]]
  const load = async (page: number) => done({ rows: pages[page]!.map((id) => ({ id })), total: 7, isLast: page === 3 })
  const list = new PagedList<Row>(load, { keyOf: ({ id }) => id, isListed: ({ id }) => id > 4 })
  await list.reload()
  expect([ids(list), list.isComplete.value]).toEqual([[5, 6], false])
  pages[2] = [4, 6]
  await list.renew()
  expect(ids(list)).toEqual([6, 7])
  list.change((rows) => rows.map(({ id }) => ({ id: id - 3 })))
  expect(list.state.value).toBe('empty')
})

test('rows that cannot be read count as sent, and a page of nothing else is not the last', async () => {
  const sent = [[1, undefined], [undefined, undefined], [2], [3, 4]]
  const rowsBefore: number[] = []
  const list = new PagedList<Row>(async (page, before) => {
    rowsBefore.push(before)
    const rows = sent[page]!.flatMap((id) => (id ? [{ id }] : []))
    return done({ rows, sent: sent[page]!.length, total: 7, isLast: before + sent[page]!.length >= 7 })
  })
  await list.reload()
  await list.loadMore()
  expect([ids(list), list.isComplete.value]).toEqual([[1, 2], false])
  await list.loadMore()
  expect([ids(list), list.isComplete.value, rowsBefore]).toEqual([[1, 2, 3, 4], true, [0, 2, 4, 5]])
})

test('a list that nobody counts ends when nothing new comes', async () => {
  const load = vi.fn(async (page: number) => done({ rows: [{ id: Math.min(page, 2) }], isLast: false }))
  const list = new PagedList<Row>(load, { keyOf: ({ id }) => id })
  await list.reload()
  for (const _ of [1, 2, 3, 4]) await list.loadMore()
  expect([ids(list), list.isComplete.value, load.mock.calls.length]).toEqual([[0, 1, 2], true, 4])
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
  list.retry()
  await answer(2, page(2, 3))
  expect(load.mock.calls).toEqual([
    [0, 0],
    [1, 2],
    [1, 2],
  ])
  expect([ids(list), list.failure.value]).toEqual([[1, 2, 3], undefined])
})

test('pages may differ in length: each is asked for with the number of rows before it', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2, 3))
  list.loadMore()
  await answer(1, page(4))
  list.loadMore()
  expect(load).toHaveBeenLastCalledWith(2, 4)
})

test('a list that is renewed stays as it was until the new one is there, and goes on if it never comes', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.reload({ keepRows: true })
  expect(ids(list)).toEqual([1, 2])
  await answer(1, { status: 'offline' })
  expect([ids(list), list.isFromStart.value]).toEqual([[1, 2], true])
  list.loadMore()
  expect(load).toHaveBeenLastCalledWith(1, 2)
  await answer(2, page(3))
  list.reload({ keepRows: true })
  await answer(3, done({ rows: [{ id: 7 }], total: 1, isLast: true }))
  expect(ids(list)).toEqual([7])
})

test('who scrolls on while the list starts over stays where he reads', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.loadMore()
  await answer(1, page(3, 4))
  list.getRowsInWindow = () => list.rows.peek().slice(-1)
  list.reload({ keepRows: true })
  await answer(2, page(0, 1))
  expect(ids(list)).toEqual([0, 1, 2, 3, 4])
})

/** A list of what stands in `all` at the moment, two on a page. */
function makeLiveList(...all: number[]) {
  const load = vi.fn(async (number: number) => {
    const rows = all.slice(number * 2, number * 2 + 2).map((id) => ({ id }))
    return done({ rows, total: all.length, isLast: number * 2 + 2 >= all.length })
  })
  const vanish = (...gone: number[]) => {
    for (const id of gone) all.splice(all.indexOf(id), 1)
  }
  const comeIn = (place: number, id: number) => all.splice(place, 0, id)
  return { list: new PagedList<Row>(load, { keyOf: ({ id }) => id }), load, vanish, comeIn }
}

async function readToTheEnd(list: PagedList<Row>) {
  while (!list.isComplete.value) await list.loadMore()
  return ids(list)
}

test.each([
  { gone: [1], left: [1, 2, 3, 4, 5, 6, 7, 8, 9] },
  { gone: [1, 2, 3], left: [1, 2, 3, 4, 5, 6, 7, 8, 9] },
  { gone: [1, 2, 3, 4, 5], left: [1, 2, 3, 4, 6, 7, 8, 9] },
  { gone: [7], left: [1, 2, 3, 4, 5, 6, 8, 9] },
  { gone: [5, 6, 7, 8, 9], left: [1, 2, 3, 4] },
])('none is skipped when $gone vanish elsewhere after two pages were read', async ({ gone, left }) => {
  const { list, vanish } = makeLiveList(1, 2, 3, 4, 5, 6, 7, 8, 9)
  await list.reload()
  await list.loadMore()
  vanish(...gone)
  expect(await readToTheEnd(list)).toEqual(left)
  expect(list.total.value).toBe(9 - gone.length)
})

test('after a row was removed on this phone none is skipped, and no late answer brings it back', async () => {
  const { list, vanish } = makeLiveList(1, 2, 3, 4, 5, 6)
  const remove = (gone: number) => {
    vanish(gone)
    list.change((rows) => rows.filter(({ id }) => id !== gone))
  }
  await list.reload()
  remove(2)
  expect([ids(list), list.total.value]).toEqual([[1], 5])
  expect(await readToTheEnd(list)).toEqual([1, 3, 4, 5, 6])
  void list.renew()
  remove(1)
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect([ids(list), list.total.value]).toEqual([[3, 4, 5, 6], 4])
})

test('a row that is removed while the list is renewed and read on does not come back', async () => {
  const { list, vanish } = makeLiveList(1, 2, 3, 4, 5, 6)
  await list.reload()
  void list.renew()
  void list.loadMore()
  vanish(1)
  list.change((rows) => rows.filter(({ id }) => id !== 1))
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect(ids(list)).toEqual([2, 3, 4, 5])
})

test('a list that is brought up to date says of each row how it is now, and reaches as far as before', async () => {
  const { list, vanish, comeIn } = makeLiveList(1, 2, 3, 4, 5, 6, 7)
  await list.reload()
  await list.loadMore()
  const before = list.rows.value
  await list.renew()
  expect(ids(list)).toEqual([1, 2, 3, 4])
  for (const [index, row] of list.rows.value.entries()) expect(row).not.toBe(before[index])
  vanish(1)
  comeIn(2, 9)
  comeIn(0, 8)
  await list.renew()
  expect(ids(list)).toEqual([8, 2, 3, 9])
  expect(await readToTheEnd(list)).toEqual([8, 2, 3, 9, 4, 5, 6, 7])
})

test('he reads on while it is brought up to date, and what he has read by then is in it', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.renew()
  list.loadMore()
  expect(load.mock.calls.slice(1)).toEqual([
    [0, 0, true],
    [1, 2],
  ])
  await answer(1, page(0, 1))
  expect([ids(list), list.state.value, list.isLoading.value]).toEqual([[1, 2], 'ready', true])
  await answer(2, page(3, 4))
  expect(ids(list)).toEqual([1, 2, 3, 4])
  expect(load).toHaveBeenLastCalledWith(1, 2, true)
  await answer(3, page(2, 3))
  expect(ids(list)).toEqual([0, 1, 2, 3])
})

test('a renewal that fails while he reads on is asked for again, and not the next page', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.renew()
  list.loadMore()
  await answer(1, { status: 'unanswered' })
  await answer(2, page(3, 4))
  list.retry()
  expect(load).toHaveBeenLastCalledWith(0, 0, true)
})

test.each([
  ['rows', [1, 2], 'ready'],
  ['no rows', [], 'loading'],
])('a list with %s whose renewal has failed shows that it is asked for again', async (_, numbers, state) => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, page(...numbers))
  list.renew()
  await answer(1, { status: 'unanswered' })
  expect(list.failure.value).toBeDefined()
  list.retry()
  expect([list.failure.value, list.state.value]).toEqual([undefined, state])
})

test('he sees that "try again" counts also while the list is renewed by itself', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  endChange()
  list.keepCurrent()
  await answer(1, lost)
  list.comeNear()
  list.retry()
  expect([list.failure.value, load.mock.calls.length]).toEqual([undefined, 3])
  await answer(2, lost)
  expect(list.failure.value).toBeDefined()
})

test('below a list that a renewal has completed nothing more can fail', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.getRowsInWindow = () => list.rows.peek()
  list.expire()
  list.renew()
  list.loadMore()
  await answer(1, done({ rows: [{ id: 1 }], total: 1, isLast: true }))
  await answer(2, lost)
  expect([ids(list), list.isComplete.value, list.failure.value]).toEqual([[1], true, undefined])
})

test('a further page that has failed and is asked for again is waited for like any other', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.loadMore()
  await answer(1, { status: 'unanswered' })
  list.retry()
  list.renew()
  await answer(3, page(0, 1))
  await answer(2, page(3, 4))
  await answer(4, page(2, 3))
  expect(ids(list)).toEqual([0, 1, 2, 3])
})

test('a further page that has failed is asked for again while the list is renewed, which goes on', async () => {
  const { list, load, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.loadMore()
  await answer(1, lost)
  list.renew()
  list.retry()
  expect(load.mock.calls.slice(2)).toEqual([
    [0, 0, true],
    [1, 2],
  ])
  await answer(2, page(0, 1))
  await answer(3, page(2, 3))
  await answer(4, page(2, 3))
  expect([ids(list), list.failure.value]).toEqual([[0, 1, 2, 3], undefined])
})

test('news of a row outlasts a further page that was on its way, also while the list is renewed', async () => {
  const { list, answer } = makeList()
  list.reload()
  await answer(0, page(1, 2))
  list.renew()
  list.loadMore()
  list.changeRow(1, { price: 5 })
  await answer(2, page(3, 4))
  expect(list.rows.value).toEqual([{ id: 1, price: 5 }, { id: 2 }, { id: 3 }, { id: 4 }])
})

test('after a change only the pages around his window are renewed, and one that fails is asked for again alone', async () => {
  const asked: number[] = []
  let failing = -1
  const load = async (page: number) => {
    asked.push(page)
    if (page !== failing) return done({ rows: [{ id: page }], total: 100, isLast: page === 99 })
    failing = -1
    return lost
  }
  const list = new PagedList<Row>(load, { keyOf: ({ id }) => id })
  let top = 50
  list.getRowsInWindow = () => list.rows.peek().slice(top, top + 1)
  await list.reload()
  await readToTheEnd(list)
  const look = async (work: () => unknown) => {
    asked.length = 0
    work()
    await vi.waitUntil(() => !list.isBeingReplaced)
    return [...asked]
  }
  endChange()
  failing = 51
  expect(await look(list.keepCurrent)).toEqual([50, 51])
  expect(await look(list.retry)).toEqual([51, 49])
  expect(await look(list.comeNear)).toEqual([])
  top = 52
  expect(await look(list.comeNear)).toEqual([52, 53])
})

test('where equal rows come in another order each time, scrolling asks for no more of them until the next change', async () => {
  const roll = dice(1)
  const load = vi.fn(async (page: number) => {
    // Eight of a day.
    const all = Array.from({ length: 100 }, (_, id) => ({ id, place: (id >> 3) + roll(1000) / 1000 }))
    all.sort((one, other) => one.place - other.place)
    return done({ rows: all.slice(page * 10, page * 10 + 10), total: 100, isLast: page === 9 })
  })
  const list = new PagedList<Row>(load, { keyOf: ({ id }) => id })
  list.getRowsInWindow = () => list.rows.peek().slice(20, 24)
  const countRequests = async (work: () => unknown) => {
    load.mockClear()
    work()
    await vi.waitUntil(() => !list.isBeingReplaced)
    return load.mock.calls.length
  }
  await list.reload()
  await readToTheEnd(list)
  for (const _ of ['one change', 'another']) {
    endChange()
    expect(await countRequests(list.keepCurrent)).toBeGreaterThan(2)
    expect(await countRequests(list.comeNear)).toBe(0)
  }
})

/**
 * A trader with hundreds of orders reads up and down among them, and now and then changes something. Others add, take
 * away and move rows, also between two pages of one renewal, and every tenth request is lost.
 */
async function readWhileOthersTrade(seed: number, looksAway = false) {
  const roll = dice(seed)
  const all = Array.from({ length: 150 + roll(100) }, (_, id) => ({ id, price: 0 }))
  const size = 10 + 10 * roll(2)
  const log: string[] = []
  let latest = 1000
  let areOthersBusy = false
  const moved = new Set<number>()
  const trade = () => {
    const place = roll(all.length)
    const kind = roll(4)
    if (kind === 0) all.unshift({ id: latest++, price: 0 })
    if (kind === 1) all.splice(place, 1 + roll(3))
    if (kind === 2) {
      moved.add(all[place]!.id)
      all.unshift(...all.splice(place, 1))
    }
    if (kind === 3) all[place] = { ...all[place]!, price: log.length }
    log.push(`${['in', 'gone', 'up', 'price'][kind]} ${place}`)
  }
  const load = async (page: number) => {
    if (areOthersBusy && roll(6) === 0) trade()
    const rows = all.slice(page * size, page * size + size)
    await null
    log.push(`page ${page}`)
    return roll(10) ? done({ rows, total: all.length, isLast: page * size + size >= all.length }) : lost
  }
  const list = new PagedList<Row>(load, { keyOf: ({ id }) => id })
  let top = 0
  let inWindow: readonly Row[] = []
  const look = () => {
    inWindow = list.rows.peek().slice(top, top + 8)
  }
  list.getRowsInWindow = () => inWindow
  const faults: string[] = []
  list.rows.subscribe((rows) => {
    const held = rows.map(({ id }) => id)
    if (new Set(held).size < held.length) faults.push(`one twice: ${log}`)
    const there = new Set(all.map(({ id }) => id))
    const places = inWindow.filter(({ id }) => there.has(id) && !moved.has(id)).map(({ id }) => held.indexOf(id))
    if (places.some((place, index) => place <= (places[index - 1] ?? -1))) faults.push(`missing, or moved: ${log}`)
    if (places.length > 0) top = places[0]!
    look()
  })
  /** Another tab, for a moment or two. */
  const lookAway = async () => {
    list.isInSight.value = false
    for (let moments = roll(4); moments > 0; moments--) await null
    if (roll(2)) list.expire()
    list.isInSight.value = true
    list.keepCurrent()
  }
  const rest = async () => {
    if (looksAway) for (let times = roll(3); times > 0; times--) await lookAway()
    for (;;) {
      await vi.waitUntil(() => !list.isLoading.peek() && !list.isBeingReplaced, { interval: 1 })
      expectEnd(log)
      expect(faults, `${seed}`).toEqual([])
      if (!list.failure.peek()) return
      void list.retry()
    }
  }
  const scrollTo = async (place: number) => {
    top = Math.max(0, Math.min(place, list.rows.peek().length - 8))
    look()
    list.comeNear()
    await rest()
    // The end of the list comes into his sight anew after each answer.
    while (top + 8 + size > list.rows.peek().length && !list.isComplete.peek()) {
      void list.loadMore()
      await rest()
    }
  }
  const expectTruth = () => {
    const start = all.findIndex(({ id }) => id === inWindow[0]?.id)
    expect(inWindow, `${seed}, at ${top}: ${log}`).toEqual(all.slice(start, start + 8))
  }
  void list.reload()
  await rest()
  while (list.rows.peek().length < 120) await scrollTo(top + size)
  for (let time = 0; time < 12; time++) {
    log.length = 0
    areOthersBusy = true
    for (let trades = roll(4); trades > 0; trades--) trade()
    endChange()
    list.keepCurrent()
    if (roll(2)) await scrollTo(top + roll(60) - 30)
    await rest()
    areOthersBusy = false
    endChange()
    list.keepCurrent()
    await rest()
    expectTruth()
    await scrollTo(roll(2) ? top + roll(20) - 10 : roll(list.rows.peek().length))
    expectTruth()
  }
  await scrollTo(0)
  for (let place = 0; place < list.rows.peek().length; place = top + 8) {
    log.length = 0
    await scrollTo(place)
    expectTruth()
  }
  expect(list.rows.peek(), `${seed}`).toEqual(all)
}

/** A thousand have been tried: `TRADES=1000 npx vitest run paged-list`. */
const trades = Number(process.env.TRADES ?? 10)

test.each([false, true])(
  'whatever comes in, vanishes and moves, he reads what is there, each row once and in its place',
  async (looksAway) => {
    for (let seed = 1; seed <= trades; seed++) await readWhileOthersTrade(seed * 7919, looksAway)
  },
  3_600_000,
)

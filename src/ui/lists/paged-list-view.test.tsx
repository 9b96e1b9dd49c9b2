import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isOnline } from '../../core/connection'
import { endAddition, endChange, showChange } from '../../core/loading/changes'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import { done, type Outcome } from '../../core/outcome'
import { PagedListView } from './paged-list-view'

/** Says whether the end of the list is near the window. */
class End {
  static isNear = true
  static observed = new Set<End>()

  constructor(private readonly report: (entries: { isIntersecting: boolean }[]) => void) {}

  observe() {
    End.observed.add(this)
    queueMicrotask(() => this.tell())
  }

  disconnect() {
    End.observed.delete(this)
  }

  tell() {
    if (End.observed.has(this)) this.report([{ isIntersecting: End.isNear }])
  }

  static scroll(isNear: boolean) {
    End.isNear = isNear
    for (const end of End.observed) end.tell()
  }
}

interface Row {
  name: string
}

const host = document.createElement('div')
const draw = vi.fn(({ name }: Row) => <p>{name}</p>)
const shown = () => [...host.querySelectorAll('li')].map((row) => row.textContent)
const lost = { status: 'unanswered' } as const
const page = (number: number, isLast = false) => done({ rows: [{ name: `row ${number}` }], isLast })

function show(load: (page: number) => Promise<Outcome<PageOf<Row>>>) {
  const loadPage = vi.fn(load)
  const list = new PagedList<Row>(loadPage)
  render(<PagedListView list={list}>{draw}</PagedListView>, host)
  list.reload()
  return loadPage
}

beforeEach(() => {
  vi.stubGlobal('IntersectionObserver', End)
  End.isNear = true
  draw.mockClear()
})

afterEach(() => {
  render(null, host)
  isOnline.value = true
})

test('a list shorter than the window loads on to its end, and draws each row once', async () => {
  show(async (number) => page(number, number === 3))
  await vi.waitFor(() => expect(shown()).toEqual(['row 0', 'row 1', 'row 2', 'row 3']))
  expect(draw).toHaveBeenCalledTimes(4)
})

test('a next page that fails is not asked for again until the trader taps or comes back to it', async () => {
  let isBroken = true
  const load = show(async (number) => (number > 0 && isBroken ? { status: 'failed' } : page(number, number === 1)))
  await vi.waitFor(() => expect(host.querySelector('[role=status] button')).not.toBeNull())
  await new Promise((later) => setTimeout(later, 20))
  expect(load).toHaveBeenCalledTimes(2)
  isBroken = false
  End.scroll(false)
  End.scroll(true)
  await vi.waitFor(() => expect(shown()).toEqual(['row 0', 'row 1']))
})

test('after a renewal that has failed, what the phone has already is drawn without a flick for each row', async () => {
  const rows = Array.from({ length: 30 }, (_, number) => ({ name: `row ${number}` }))
  let isBroken = false
  End.isNear = false
  const load = vi.fn(async () => (isBroken ? lost : done({ rows, isLast: false })))
  const list = new PagedList<Row>(load, { keyOf: ({ name }) => name })
  render(<PagedListView list={list}>{draw}</PagedListView>, host)
  await list.reload()
  isBroken = true
  list.expire()
  await list.renew()
  await vi.waitFor(() => expect(host.querySelector('[role=status] button')).not.toBeNull())
  End.scroll(true)
  await vi.waitFor(() => expect(shown()).toHaveLength(30))
  await new Promise((later) => setTimeout(later, 20))
  expect(load).toHaveBeenCalledTimes(2)
})

test('a list that found no connection is asked for as soon as there is one', async () => {
  isOnline.value = false
  show(async (number) => (isOnline.peek() ? page(number, true) : { status: 'offline' }))
  await vi.waitFor(() => expect(host.querySelector('[data-testid=view_no_internet_screen]')).not.toBeNull())
  isOnline.value = true
  await vi.waitFor(() => expect(shown()).toEqual(['row 0']))
})

test('a list that he leaves while it is renewed is asked for no more', async () => {
  const load = vi.fn(async (number: number) => page(number, number === 9))
  const list = new PagedList<Row>(load, { keyOf: ({ name }) => name })
  render(<PagedListView list={list}>{draw}</PagedListView>, host)
  list.reload()
  await vi.waitFor(() => expect(list.isComplete.value).toBe(true))
  endChange()
  list.keepCurrent()
  render(null, host)
  await new Promise((later) => setTimeout(later, 20))
  expect(load).toHaveBeenCalledTimes(11)
})

test('a row that has just moved takes no tap that was meant for another one', async () => {
  const names = ['order 1', 'order 2']
  const list = new PagedList<Row>(async () => done({ rows: names.map((name) => ({ name })), isLast: true }), {
    keyOf: ({ name }) => name,
  })
  render(<PagedListView list={list}>{draw}</PagedListView>, host)
  const takesTaps = () => host.querySelector<HTMLElement>('.relative')!.style.pointerEvents !== 'none'
  await list.reload()
  list.expire()
  await list.renew()
  await vi.waitFor(() => expect(shown()).toHaveLength(2))
  expect(takesTaps()).toBe(true)
  names.unshift('order 3')
  list.expire()
  await list.renew()
  await vi.waitFor(() => expect(shown()).toHaveLength(3))
  expect(takesTaps()).toBe(false)
  await vi.waitFor(() => expect(takesTaps()).toBe(true))
})

test('what is added, and what that changes, takes no row away from him while he reads the list', async () => {
  const load = vi.fn(async () => page(0, true))
  const list = new PagedList<Row>(load, { holds: 'payment' })
  render(<PagedListView list={list}>{draw}</PagedListView>, host)
  await list.reload()
  load.mockReturnValue(new Promise(() => {}))
  void endAddition('payment')
  showChange()
  expect([load.mock.calls.length, list.lacksAdded.value]).toEqual([3, false])
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { BarSearch } from './bar-search'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the screen hears of a text that stood still, and of nothing that was cleared or closed meanwhile', () => {
  const onSearchQuery = vi.fn()
  const onCancelSearch = vi.fn()
  const search = new BarSearch({ onSearchQuery, onCancelSearch, delay: 500 })
  search.openSearch()
  for (const text of ['o', 'on', 'oni']) search.report(text)
  vi.advanceTimersByTime(499)
  expect(onSearchQuery).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(onSearchQuery.mock.calls).toEqual([['oni']])

  search.hear('onion')
  search.clearSearchQuery()
  search.report('p')
  expect(search.cancelSearch()).toBe(true)
  vi.runAllTimers()
  expect(onSearchQuery.mock.calls).toEqual([['oni'], [''], ['']])
  expect(onCancelSearch).toHaveBeenCalledOnce()
  expect(search.cancelSearch()).toBe(false)
})

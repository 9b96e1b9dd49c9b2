import { signal } from '@preact/signals'
import { expect, test } from 'vitest'
import { pageStack } from './page-stack'
import { whenInFront } from './when-in-front'

/** A page for which something was prepared, and how often that was done. */
function prepare(above: 'page' | 'sheet' | 'loader' | undefined, sight = signal(1)) {
  const page = pageStack.openAlone(<p />)
  const covering = above && pageStack.open(<p />, { kind: above })
  let times = 0
  const stop = whenInFront(page, () => times++, sight)
  return { page, covering, sight, stop, getTimes: () => times }
}

test.each(['page', 'sheet', 'loader'] as const)('what was prepared waits while a %s lies on its page', (above) => {
  const { covering, getTimes } = prepare(above)
  expect(getTimes()).toBe(0)
  covering?.close()
  expect(getTimes()).toBe(1)
  pageStack.open(<p />).close()
  expect(getTimes()).toBe(1)
})

test('nothing is done for a page that he has left, nor for a tab until he comes back to it', () => {
  const left = prepare('page')
  left.page.close()
  left.covering?.close()
  expect(left.getTimes()).toBe(0)

  const tab = prepare(undefined, signal(0))
  expect(tab.getTimes()).toBe(0)
  tab.sight.value = 2
  expect(tab.getTimes()).toBe(1)
})

test('what was stopped is not done later', () => {
  const { covering, stop, getTimes } = prepare('sheet')
  stop()
  covering?.close()
  expect(getTimes()).toBe(0)
})

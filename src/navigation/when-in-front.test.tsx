import { signal } from '@preact/signals'
import { expect, test, vi } from 'vitest'
import { after } from '../core/after'
import { frontTab } from './home-intents'
import { type PageOptions, pageStack } from './page-stack'
import { markPlace, whenInFront } from './when-in-front'

/** A page for which something was prepared, what lies on it, and how often that was done. */
function prepare(above?: PageOptions['kind'], sight = signal(1)) {
  const page = pageStack.openAlone(<p />)
  const covering = above && pageStack.open(<p />, { kind: above })
  const work = vi.fn()
  const stop = whenInFront(page, work, sight)
  return { page, covering, sight, stop, work }
}

test.each(['page', 'sheet', 'loader'] as const)('what was prepared waits while a %s lies on its page', async (kind) => {
  const { covering, work } = prepare(kind)
  expect(work).not.toHaveBeenCalled()
  covering?.close()
  await vi.waitFor(() => expect(work).toHaveBeenCalledTimes(1))
  pageStack.open(<p />).close()
  await after(5)
  expect(work).toHaveBeenCalledTimes(1)
})

test('the steps of a flow that follow each other are not parted', async () => {
  const { covering, work } = prepare('page')
  void covering?.closed.then(() => pageStack.open(<p />))
  covering?.close()
  await after(5)
  expect(work).not.toHaveBeenCalled()
})

test('nothing is done for a page that he has left, nor what was stopped', async () => {
  const left = prepare('page')
  left.page.close()
  left.covering?.close()
  const stopped = prepare('sheet')
  stopped.stop()
  stopped.covering?.close()
  await after(5)
  expect([left, stopped].map(({ work }) => work.mock.calls.length)).toEqual([0, 0])
})

test('what a tap on a tab has brought waits for that tab, and is dropped with the home screen', async () => {
  pageStack.openAlone(<p />)
  frontTab.value = 'payments'
  const untilBack = markPlace()
  frontTab.value = 'orders'
  const isBack = vi.fn()
  void untilBack().then(isBack)
  await after(5)
  expect(isBack).not.toHaveBeenCalled()
  frontTab.value = 'payments'
  await vi.waitFor(() => expect(isBack).toHaveBeenCalledWith(true))
  frontTab.value = 'home'
  const never = untilBack()
  pageStack.openAlone(<p />)
  expect(await never).toBe(false)
})

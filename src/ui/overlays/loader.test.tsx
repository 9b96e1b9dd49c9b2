import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { App } from '../../app'
import { backHolds } from '../../core/back-hold'
import { pageStack } from '../../navigation/page-stack'
import { showLoader, withLoader } from './loader'

test('a loader stays when back is pressed, and closes only itself', () => {
  const first = showLoader()
  const second = showLoader()
  pageStack.top?.goBack()
  expect(pageStack.pages.value).toHaveLength(2)
  first.close()
  first.close()
  expect(pageStack.pages.value).toHaveLength(1)
  second.close()
  expect(pageStack.pages.value).toHaveLength(0)
})

test('work that fails takes its loader along', async () => {
  await expect(withLoader(Promise.reject(new Error('cut off')))).rejects.toThrow('cut off')
  expect(pageStack.pages.value).toHaveLength(0)
})

test('when the work is over the loader is gone at once, and back is free', async () => {
  const host = document.createElement('div')
  render(<App />, host)
  const isDrawn = () => host.querySelector('[role=dialog]') !== null
  let finish = () => {}
  const work = withLoader(new Promise<void>((done) => (finish = done)))
  await vi.waitUntil(isDrawn)
  expect(backHolds.value).toBe(1)
  finish()
  await work
  expect(backHolds.value).toBe(0)
  await Promise.resolve()
  expect(isDrawn()).toBe(false)
  render(null, host)
})

test('nobody is held for longer than twenty seconds', async () => {
  vi.useFakeTimers()
  void withLoader(new Promise(() => {}))
  await vi.advanceTimersByTimeAsync(19_000)
  expect(pageStack.pages.value).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(2000)
  expect(pageStack.pages.value).toHaveLength(0)
  expect(backHolds.value).toBe(0)
  vi.useRealTimers()
})

/*
 * Checks the three ways of waiting behind a loader: for a change, for something to read and for a
 * file. The tests watch two things apart from one another, whether the loader is on the page stack
 * and whether back is held, since a loader may go while back stays held. Unfinished promises, or
 * fake timers, let each test decide when the work ends. They share one page stack, so each must
 * leave it empty for the next.
 */
import { render } from 'preact'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { after } from '../../core/after'
import { backHolds, holdBack } from '../../core/back-hold'
import { done, type Outcome } from '../../core/outcome'
import { pageStack } from '../../navigation/page-stack'
import { changeWithLoader, fetchWithLoader, readWithLoader } from './loader'

// The loader lies below the second page when the work ends. It has to take itself out of the
// stack, not whatever is on top.
test('a loader stays when back is pressed, and closes only itself', async () => {
  let finish = () => {}
  const first = changeWithLoader(new Promise<void>((done) => (finish = done)))
  const second = pageStack.open(<p>Opened meanwhile</p>)
  pageStack.pages.value[0]?.goBack()
  expect(pageStack.pages.value).toHaveLength(2)
  finish()
  await first
  expect(pageStack.pages.value).toEqual([second])
  second.close()
})

test('work that fails takes its loader along', async () => {
  await expect(changeWithLoader(Promise.reject(new Error('cut off')))).rejects.toThrow('cut off')
  expect(pageStack.pages.value).toHaveLength(0)
})

test('when the work is over the loader is gone at once, and back is free', async () => {
  const host = document.createElement('div')
  render(<App />, host)
  const isDrawn = () => host.querySelector('[role=dialog]') !== null
  let finish = () => {}
  const work = changeWithLoader(new Promise<void>((done) => (finish = done)))
  await vi.waitUntil(isDrawn)
  expect(backHolds.value).toBeGreaterThan(0)
  finish()
  await work
  expect(backHolds.value).toBe(0)
  // One microtask is all that the redraw is given, so a loader that lingered to fade out would
  // fail here.
  await Promise.resolve()
  expect(isDrawn()).toBe(false)
  render(null, host)
})

describe('after twenty seconds', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  const standing = () => ({ isShown: pageStack.pages.value.length > 0, isHeld: backHolds.value > 0 })

  // The work would end at 25 s. At 19 s the loader still stands; at 20 s it is gone, back is free
  // and the outcome is already settled as a late failure, so "late" can't replace it.
  test('whoever waits for something to read is let go, and what comes later is dropped', async () => {
    const reading = readWithLoader(after(25_000).then(() => done('late')))
    await vi.advanceTimersByTimeAsync(19_000)
    expect(standing()).toEqual({ isShown: true, isHeld: true })
    await vi.advanceTimersByTimeAsync(1000)
    expect(standing()).toEqual({ isShown: false, isHeld: false })
    expect(await reading).toMatchObject({ status: 'failed', isLate: true })
  })

  // The loader goes at 20 s as well, but `changeWithLoader` also holds back on the work itself,
  // and that hold lasts until 25 s.
  test('whoever changes something sees his page again, and leaves it only when the work has ended', async () => {
    void changeWithLoader(after(25_000))
    await vi.advanceTimersByTimeAsync(20_000)
    expect(standing()).toEqual({ isShown: false, isHeld: true })
    await vi.advanceTimersByTimeAsync(5000)
    expect(standing()).toEqual({ isShown: false, isHeld: false })
  })
})

// This work ends only through its abort signal. The first `goBack` comes while something else is
// being sent and must not abort it; the second closes the loader, which aborts the work. The
// "failed" that follows reaches the caller as "ended", because the loader is no longer on top.
test('a file is waited for until he goes back, but never away from something that is being sent', async () => {
  let leaving: AbortSignal | undefined
  const file = fetchWithLoader((signal) => {
    leaving = signal
    return new Promise<Outcome<string>>((answer) =>
      signal.addEventListener('abort', () => answer({ status: 'failed' })),
    )
  })
  let answer = () => {}
  const sending = holdBack(new Promise<void>((resolve) => (answer = resolve)))
  pageStack.top!.goBack()
  expect(leaving?.aborted).toBe(false)
  answer()
  await sending
  pageStack.top!.goBack()
  expect(await file).toEqual({ status: 'ended' })
  expect(pageStack.pages.value).toHaveLength(0)
})

// The file does arrive, but another page lies above the loader by then. So the receipt is dropped
// in favour of "ended", and only the loader leaves the stack.
test('a file for which he waits no longer opens nothing', async () => {
  let arrive = (_: Outcome<string>) => {}
  const file = fetchWithLoader(() => new Promise<Outcome<string>>((resolve) => (arrive = resolve)))
  const next = pageStack.open(<p>Where a notification has led him</p>)
  arrive(done('receipt'))
  expect(await file).toEqual({ status: 'ended' })
  expect(pageStack.pages.value).toEqual([next])
  next.close()
})

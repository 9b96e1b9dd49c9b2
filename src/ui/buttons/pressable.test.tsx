import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Pressable } from './pressable'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Draws a button, and draws it anew after each tap, as a screen that shows its progress does. */
function draw() {
  const onTap = vi.fn()
  const page = document.createElement('section')
  const drawAnew = () => render(<Pressable onTap={() => onTap()}>Pay</Pressable>, page)
  drawAnew()
  const tap = () => {
    page.querySelector('button')?.click()
    drawAnew()
  }
  return { onTap, page, tap }
}

test('of a burst of taps one is acted on, a moment after it', () => {
  const { onTap, tap } = draw()
  tap()
  expect(onTap).not.toHaveBeenCalled()
  vi.advanceTimersByTime(300)
  tap()
  vi.advanceTimersByTime(1100)
  tap()
  vi.advanceTimersByTime(110)
  expect(onTap).toHaveBeenCalledOnce()
  tap()
  vi.advanceTimersByTime(100)
  expect(onTap).toHaveBeenCalledTimes(2)
})

test('a tap does nothing on a page that has been covered or closed meanwhile', () => {
  const { onTap, page, tap } = draw()
  tap()
  page.setAttribute('inert', '')
  vi.advanceTimersByTime(100)
  expect(onTap).not.toHaveBeenCalled()
})

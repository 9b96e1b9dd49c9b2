import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PageContext, pageStack } from '../../navigation/page-stack'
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

test('what was switched by mistake is switched back at once', () => {
  const page = document.createElement('section')
  const choose = vi.fn((isSelected: boolean) => draw(isSelected))
  const draw = (isSelected: boolean) =>
    render(
      <Pressable isSelected={isSelected} onTap={() => choose(!isSelected)}>
        Onion
      </Pressable>,
      page,
    )
  draw(false)
  for (let tap = 0; tap < 3; tap++) {
    page.querySelector('button')?.click()
    vi.advanceTimersByTime(100)
  }
  expect(choose.mock.calls).toEqual([[true], [false], [true]])
})

test('a tap does nothing on a page that has been covered or closed meanwhile', () => {
  const { onTap, page, tap } = draw()
  tap()
  page.setAttribute('inert', '')
  vi.advanceTimersByTime(100)
  expect(onTap).not.toHaveBeenCalled()
})

test('on a page that has just come, a button that binds the trader waits until he can have read it', async () => {
  const host = document.createElement('section')
  const page = pageStack.open(<p />)
  const draw = (isEnabled = true) =>
    render(
      <PageContext.Provider value={page}>
        <Pressable>Look</Pressable>
        <Pressable isBinding isEnabled={isEnabled}>
          Pay
        </Pressable>
      </PageContext.Provider>,
      host,
    )
  const enabled = () => [...host.querySelectorAll('button:not([disabled])')].map((button) => button.textContent)
  draw()
  await vi.advanceTimersByTimeAsync(600)
  expect(enabled()).toEqual(['Look'])
  await vi.advanceTimersByTimeAsync(200)
  expect(enabled()).toEqual(['Look', 'Pay'])
  draw(false)
  expect(enabled()).toEqual(['Look'])
  draw()
  const loader = pageStack.open(<p />, { kind: 'loader' })
  loader.close()
  await vi.advanceTimersByTimeAsync(0)
  expect(enabled()).toEqual(['Look', 'Pay'])
  pageStack.open(<p />, { kind: 'sheet' }).close()
  await vi.advanceTimersByTimeAsync(600)
  expect(enabled()).toEqual(['Look'])
  await vi.advanceTimersByTimeAsync(200)
  expect(enabled()).toEqual(['Look', 'Pay'])
})

/** A button that binds him, on a page that comes now. */
function drawBinding() {
  const onTap = vi.fn()
  const host = document.createElement('section')
  render(
    <PageContext.Provider value={pageStack.open(<p />)}>
      <Pressable isBinding onTap={onTap}>
        Pay
      </Pressable>
    </PageContext.Provider>,
    host,
  )
  return { onTap, button: host.querySelector('button')! }
}

test('a busy phone hears late of a tap on a button that could not be tapped then', async () => {
  const { button, onTap } = drawBinding()
  await vi.advanceTimersByTimeAsync(300)
  const early = new MouseEvent('click')
  await vi.advanceTimersByTimeAsync(500)
  button.dispatchEvent(early)
  await vi.advanceTimersByTimeAsync(200)
  expect(onTap).not.toHaveBeenCalled()
  button.click()
  await vi.advanceTimersByTimeAsync(200)
  expect(onTap).toHaveBeenCalledOnce()
})

test.each([
  ['taps three times', [400, 900], 1600],
  ['goes on tapping', [500, 1000, 1500, 2000], 1600],
])('whoever %s is heard once he can have read it', async (_, touches, heard) => {
  const { button } = drawBinding()
  for (const touch of touches) setTimeout(() => window.dispatchEvent(new Event('pointerdown')), touch)
  await vi.advanceTimersByTimeAsync(heard - 100)
  expect(button.disabled).toBe(true)
  await vi.advanceTimersByTimeAsync(200)
  expect(button.disabled).toBe(false)
})

/*
 * Clicks through a choice button and a checkbox beside a mounted `SecondTapGuard`, with fake time
 * between the taps. Both controls report to one list, so a swallowed tap shows up as a missing
 * entry.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SecondTapGuard } from './second-tap-guard'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  render(null, document.body)
})

test('a second tap on the same choice belongs to the first, a later one takes it back, one on the next choice counts', () => {
  const taps: string[] = []
  render(
    <>
      <SecondTapGuard />
      <button type="button" aria-pressed={false} onClick={() => taps.push('Onion')}>
        Onion
      </button>
      <input type="checkbox" onChange={() => taps.push('Verified')} />
    </>,
    document.body,
  )
  const [onion, verified] = [document.querySelector('button')!, document.querySelector('input')!]
  const tap = (choice: HTMLElement, after: number) => {
    vi.advanceTimersByTime(after)
    choice.click()
  }
  tap(onion, 0)
  tap(onion, 250)
  expect(taps).toEqual(['Onion'])
  // 450 ms after the first tap, so it counts: the swallowed tap at 250 ms didn't start the 400 ms
  // anew.
  tap(onion, 200)
  tap(verified, 100)
  tap(verified, 250)
  expect(taps).toEqual(['Onion', 'Onion', 'Verified'])
  expect(verified.checked).toBe(true)
  tap(verified, 200)
  expect(verified.checked).toBe(false)
})

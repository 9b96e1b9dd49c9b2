/*
 * Checks that the time for which a message is shown counts only while the app is in the
 * foreground.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isInForeground } from '../../core/foreground'
import { showToast } from '../../core/messages'
import { MessageBar } from './message-bar'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// The second message replaces the first. A minute in the background uses up none of its time: it
// still stands after 1 s back in the app and is gone after 3 s.
test('what is said while he is in another app waits until he has had the time to read it', async () => {
  const host = document.createElement('div')
  render(<MessageBar />, host)
  isInForeground.value = false
  showToast('Not saved')
  showToast('Order Added')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(host.textContent).toBe('Order Added')
  isInForeground.value = true
  await vi.advanceTimersByTimeAsync(1000)
  expect(host.textContent).toBe('Order Added')
  await vi.advanceTimersByTimeAsync(2000)
  expect(host.textContent).toBe('')
  render(null, host)
})

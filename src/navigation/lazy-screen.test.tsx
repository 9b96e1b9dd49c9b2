import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isOnline } from '../core/connection'
import { fetchScreen, LazyScreen, PlaceholderContext } from './lazy-screen'

const host = document.createElement('div')
const Screen = () => <h1>Orders</h1>
const placeholders = {
  Loading: () => <p>Outline</p>,
  Failed: ({ onRetry }: { onRetry: () => void }) => (
    <button type="button" onClick={onRetry}>
      Again
    </button>
  ),
}
const show = (load: () => Promise<typeof Screen>) =>
  render(
    <PlaceholderContext.Provider value={placeholders}>
      <LazyScreen load={load} props={{}} />
    </PlaceholderContext.Provider>,
    host,
  )

beforeEach(() => void vi.useFakeTimers())

afterEach(() => {
  render(null, host)
  isOnline.value = true
  vi.useRealTimers()
})

test('a screen whose code has been fetched is drawn at once', async () => {
  const load = async () => Screen
  await fetchScreen(load)
  show(load)
  expect(host.textContent).toBe('Orders')
})

test('an outline stands only where the code takes its time', async () => {
  show(() => new Promise((arrive) => setTimeout(arrive, 100, Screen)))
  expect(host.textContent).toBe('')
  await vi.advanceTimersByTimeAsync(80)
  expect(host.textContent).toBe('Outline')
  await vi.advanceTimersByTimeAsync(40)
  expect(host.textContent).toBe('Orders')
})

test.each([
  ['as soon as the phone says that its connection is back', () => dispatchEvent(new Event('online')), 100],
  ['by itself where the phone never noticed', () => {}, 6000],
  ['when the trader taps', () => host.querySelector('button')?.click(), 100],
])('what could not be fetched comes %s', async (_, act, wait) => {
  let isReached = false
  isOnline.value = false
  show(async () => {
    if (!isReached) throw new Error('cut off')
    return Screen
  })
  await vi.advanceTimersByTimeAsync(100)
  expect(host.textContent).toBe('Again')
  isReached = true
  act()
  await vi.advanceTimersByTimeAsync(wait)
  expect(host.textContent).toBe('Orders')
})

import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isOnline } from '../core/connection'
import { isConnected } from './connection'

beforeEach(() => void vi.useFakeTimers())
afterEach(async () => {
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  isOnline.value = true
})

it('takes silence for offline after five seconds', async () => {
  vi.stubGlobal('fetch', (_address: string, { signal }: { signal: AbortSignal }) => {
    return new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
  })
  const answer = vi.fn()
  void isConnected().then(answer)
  await vi.advanceTimersByTimeAsync(4900)
  expect(answer).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(answer).toHaveBeenCalledWith(false)
})

it('asks once a second at most, and not at all when the phone knows that it is offline', async () => {
  const ask = vi.fn(async () => new Response(null, { status: 500 }))
  vi.stubGlobal('fetch', ask)
  expect(await Promise.all([isConnected(), isConnected()])).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(900)
  expect(await isConnected()).toBe(true)
  expect(ask).toHaveBeenCalledTimes(1)
  isOnline.value = false
  expect(await isConnected()).toBe(false)
  isOnline.value = true
  await vi.advanceTimersByTimeAsync(200)
  await isConnected()
  expect(ask).toHaveBeenCalledTimes(2)
})

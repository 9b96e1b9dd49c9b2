import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isOnline } from '../core/connection'
import type { Outcome } from '../core/outcome'
import { isConnected, unlessCutOff } from './connection'

beforeEach(() => void vi.useFakeTimers())
afterEach(async () => {
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  isOnline.value = true
})

const silence = (_address: string, { signal }: { signal: AbortSignal }) =>
  new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))

it('takes silence for offline after five seconds', async () => {
  vi.stubGlobal('fetch', silence)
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

it.each([
  ['late, over a slow connection', { after: 20, status: 'done', isReached: true }, 'done'],
  ['while the connection is still being tried', { after: 4, status: 'done', isReached: false }, 'done'],
  ['with a failure of the back end', { after: 1, status: 'failed', isReached: true }, 'failed'],
  ['with a failure, since nobody can be reached', { after: 1, status: 'failed', isReached: false }, 'offline'],
  ['not at all, since nobody can be reached', { after: 60, status: 'failed', isReached: false }, 'offline'],
])('a request is answered %s', async (_, { after, status, isReached }, expected) => {
  vi.stubGlobal('fetch', isReached ? async () => new Response() : silence)
  const request = new Promise((answer) => setTimeout(answer, after * 1000, { status }))
  const outcome = unlessCutOff(request as Promise<Outcome<string>>)
  await vi.advanceTimersByTimeAsync(isReached ? 20_000 : 8000)
  expect(await Promise.race([outcome, 'nothing yet'])).toEqual({ status: expected })
})

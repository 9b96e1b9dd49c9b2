import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isOnline } from '../core/connection'
import { tellProvider } from './providers'

let statuses: number[]
let sent: string[]

beforeEach(() => {
  vi.useFakeTimers()
  statuses = []
  sent = []
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    sent.push(JSON.parse(body).name)
    const status = statuses.shift() ?? 204
    if (!status) throw new TypeError('Failed to fetch')
    return new Response(null, { status })
  })
})

afterEach(() => {
  isOnline.value = true
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const tell = (...names: string[]) => {
  for (const name of names) tellProvider('analytics/segment', { name })
}

it('keeps the order through failures, and repeats only what was not answered', async () => {
  statuses = [204, 500, 0, 204, 400]
  tell('a', 'b', 'c', 'd')
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(20_000)
  expect(sent.join('')).toBe('abbbcd')
})

it('gives up what is waiting when nobody answers, and begins again with the next', async () => {
  statuses = [0, 0, 0]
  tell('a', 'b')
  await vi.advanceTimersByTimeAsync(60_000)
  tell('c')
  await vi.advanceTimersByTimeAsync(2000)
  expect(sent.join('')).toBe('aaac')
})

it('waits for the connection, and sends the rest at once when the page goes', async () => {
  isOnline.value = false
  tell('a', 'b')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent).toEqual([])
  isOnline.value = true
  window.dispatchEvent(new Event('pagehide'))
  expect(sent.join('')).toBe('ab')
})

import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isOnline } from '../core/connection'
import { listenToProvider, sendToProvider, tellProvider } from './providers'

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

it.each([
  ['the provider', new Response('ok'), true],
  ['the provider, which calls that a page', new Response('ok', { headers: { 'content-type': 'text/html' } }), true],
  ['the provider, with nothing to say', new Response(null, { status: 204 }), true],
  ['a provider that is down', new Response('', { status: 503 }), false],
  ['a public Wi-Fi in its place', new Response('<h1>Hi</h1>', { headers: { 'content-type': 'text/html' } }), false],
])('what is answered by %s', async (_, answer, isTaken) => {
  vi.stubGlobal('fetch', async () => answer)
  expect(await sendToProvider('push/subscribe', {})).toBe(isTaken)
})

it.each([
  ['one that has nothing to say is asked again', () => Response.json({ messages: [] }), 60, 125],
  ['one that does not know how is asked once', () => new Response(null, { status: 404 }), 1, 1],
  ['nor is one that is gone', () => new Response(null, { status: 410 }), 1, 1],
  ['a public Wi-Fi that answers in its place is asked less and less often', () => new Response('<h1>Hi</h1>'), 5, 8],
  ['and one that wants no requests for now', () => new Response(null, { status: 429 }), 5, 8],
  ['and one that is down', () => new Response(null, { status: 502 }), 5, 8],
  ['and one that can not be reached', () => Promise.reject(new TypeError('Failed to fetch')), 5, 8],
])('of the providers that the phone listens to, %s', async (_, answer, least, most) => {
  const ask = vi.fn(async () => answer())
  vi.stubGlobal('fetch', ask)
  const ending = new AbortController()
  void listenToProvider('push/messages', () => {}, ending.signal)
  await vi.advanceTimersByTimeAsync(120_000)
  expect(ask.mock.calls.length).toBeGreaterThanOrEqual(least)
  expect(ask.mock.calls.length).toBeLessThanOrEqual(most)
  ending.abort()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(ask.mock.calls.length).toBeLessThanOrEqual(most + 1)
})

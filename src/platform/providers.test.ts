/*
 * Drives the queue of notes, the single send and the listening loop against a fake clock and a
 * stubbed `fetch`. Each stubbed request leaves its body in `bodies`, and `statuses` decides how
 * the next ones end. The queue, its timer, its failure count and its parcel size belong to the
 * imported module and outlive a test, so the cleanup lets time pass until they are back at their
 * start.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { isOnline } from '../core/connection'
import { crashLog, recordError } from '../core/crash-records'
import { isInForeground } from '../core/foreground'
import { sendGlobalEvent } from './analytics'
import { startCrashReporter } from './crash-reporter'
import { listenToProvider, sendToProvider, tellProvider } from './providers'

/**
 * Taken from the front, one per request: 0 means that no answer comes, and an empty list means
 * 204.
 */
let statuses: number[]
let bodies: string[]

beforeEach(() => {
  vi.useFakeTimers()
  statuses = []
  bodies = []
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    // Noted before the status is looked at, so attempts that fail show up in `sent()` too.
    bodies.push(body)
    const status = statuses.shift() ?? 204
    if (!status) throw new TypeError('Failed to fetch')
    return new Response(null, { status })
  })
})

// The order matters: a queue that is offline sends nothing, and what is left must go out while the
// clock and `fetch` are still stubbed, or it would turn up in the next test.
afterEach(async () => {
  isOnline.value = true
  AppPreferences.analyticsDisabled = false
  await vi.advanceTimersByTimeAsync(120_000)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * As events, these wait for the timer and are dropped once analytics are off.
 */
const tell = (...names: string[]) => {
  for (const name of names) tellProvider('analytics/segment', { name }, 'event')
}

interface Note {
  path: string
  time: string
  body: { name: string }
}

const notesIn = (body: string): Note[] => JSON.parse(body).notes

/** The names in each request. */
const sent = () =>
  bodies.map((body) =>
    notesIn(body)
      .map((note) => note.body.name)
      .join(''),
  )

// The first note starts the timer and later ones join it: `a` at 0 s and `b`, `c` at 20 s leave
// together at 30 s. The time is that of the telling, not of the sending.
it('sends every half minute what has come since, in order, each with its time', async () => {
  vi.setSystemTime('2026-03-05T06:00:00Z')
  tell('a')
  await vi.advanceTimersByTimeAsync(20_000)
  tell('b', 'c')
  await vi.advanceTimersByTimeAsync(9999)
  expect(sent()).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  tell('d')
  await vi.advanceTimersByTimeAsync(300_000)
  expect(sent()).toEqual(['abc', 'd'])
  const [a, b] = notesIn(bodies[0]!)
  expect(a).toEqual({ path: 'analytics/segment', time: '2026-03-05T06:00:00.000Z', body: { name: 'a' } })
  expect(b?.time).toBe('2026-03-05T06:00:20.000Z')
})

// A 500 and a missing answer put the parcel back in front of newer notes, hence `b`, `bc`, `bcd`.
// The 400 counts as an answer, so `e` travels alone.
it('keeps the order through failures, and repeats only what was not answered', async () => {
  statuses = [204, 500, 0, 400]
  for (const name of 'abcde') {
    tell(name)
    await vi.advanceTimersByTimeAsync(30_000)
  }
  expect(sent()).toEqual(['a', 'b', 'bc', 'bcd', 'e'])
})

// The third failure in a row empties the queue and sets the count back to 0. So `c` survives the
// fourth failure, which is only its first, and goes again half a minute later.
it('gives up what is waiting when nobody answers, and begins again with the next', async () => {
  statuses = [0, 0, 0, 0]
  tell('a', 'b')
  await vi.advanceTimersByTimeAsync(200_000)
  tell('c')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent()).toEqual(['ab', 'ab', 'ab', 'c', 'c'])
})

it('waits for the connection, and sends the rest at once when the page goes', async () => {
  isOnline.value = false
  tell('a', 'b')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent()).toEqual([])
  isOnline.value = true
  // The parcel reaches `fetch` before the event handler returns, so nothing needs to be awaited
  // here.
  window.dispatchEvent(new Event('pagehide'))
  expect(sent()).toEqual(['ab'])
})

it('sends at once when the app goes out of sight', () => {
  tell('a', 'b')
  isInForeground.value = false
  // Puts the shared signal back for the tests that follow.
  isInForeground.value = true
  expect(sent()).toEqual(['ab'])
})

// `B` takes the waiting `a` along. `D` comes while that request is under way and only marks the
// queue as due; the next parcel is taken after the answer, so it holds `e` as well. `f` comes
// after that and waits for the timer.
it('sends an error at once, also while others are on their way; what he taps meanwhile waits', async () => {
  const fail = (name: string) => tellProvider('crashes', { name }, 'error')
  tell('a')
  fail('B')
  tell('c')
  fail('D')
  tell('e')
  await vi.advanceTimersByTimeAsync(1000)
  tell('f')
  expect(sent()).toEqual(['aB', 'cDe'])
  await vi.advanceTimersByTimeAsync(30_000)
  expect(sent()).toEqual(['aB', 'cDe', 'f'])
})

it('lets no request grow larger than what may outlive its page', async () => {
  // Each name has about 1,000 characters but 3,000 bytes, so 15 notes fill a parcel of 49,000
  // bytes and 60 notes need four. Counted in characters, some 45 would seem to fit.
  const names = Array.from({ length: 60 }, (_, n) => `${n}${'प्याज'.repeat(200)}`)
  tell(...names)
  // Larger than a whole request, this one is dropped and must not block the queue.
  tell('x'.repeat(70_000))
  await vi.advanceTimersByTimeAsync(31_000)
  expect(sent().join('')).toBe(names.join(''))
  for (const body of bodies) expect(new Blob([body]).size).toBeLessThanOrEqual(50_000)
  expect(bodies.length).toBeLessThan(6)
})

// With five notes of about 2,080 bytes, the first parcel of 10,400 fails; half of that holds two,
// so they arrive as 2, 2 and 1. With sixty, parcels of 23 and 11 fail and 5 get through, just
// before a third failure would have thrown all away.
it.each([
  [21_000, 60],
  [7000, 5],
])('where only %i bytes get through in time, all of %i notes arrive, in order and once', async (most, count) => {
  const received: number[] = []
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    if (body.length > most) throw new DOMException('The time is over', 'TimeoutError')
    // `Number` ignores the spaces that pad a name to its size.
    received.push(...notesIn(body).map((note) => Number(note.body.name)))
    return new Response(null, { status: 204 })
  })
  const numbers = Array.from({ length: count }, (_, number) => number)
  // One is larger than what the others share by then.
  tell(...numbers.map((number) => String(number).padEnd(number === 40 ? 20_000 : 2000)))
  await vi.advanceTimersByTimeAsync(1_200_000)
  expect(received).toEqual(numbers)
})

// Events are filtered whenever a note is told and again when a parcel is taken. So `app_orders`
// goes with the log entry told while analytics are off, and `app_home` when its parcel is due.
it('tells nobody what he has done before that was switched off, also where the next trader has it on', async () => {
  startCrashReporter()
  sendGlobalEvent('app_orders', 'CLICK')
  AppPreferences.analyticsDisabled = true
  crashLog('The log goes on')
  AppPreferences.analyticsDisabled = false
  sendGlobalEvent('app_payments', 'CLICK')
  recordError('An error')
  expect(bodies.join()).toMatch(/The log goes on.*app_payments.*An error/)
  tell('app_home')
  AppPreferences.analyticsDisabled = true
  await vi.advanceTimersByTimeAsync(60_000)
  expect(bodies.join()).not.toMatch(/app_orders|app_home/)
})

// Only a 2xx answer whose text doesn't begin with `<` counts as taken; the content type has no
// say, as the second row shows.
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

// A good answer is followed by a pause of one second, about 120 questions in two minutes. After a
// failure the pause doubles from 2 s on: questions at 0, 2, 6, 14, 30 and 62 s, six in all.
it.each([
  ['one that has nothing to say is asked again', () => Response.json({ messages: [] }), 60, 125],
  ['one that does not know how is asked once', () => new Response(null, { status: 404 }), 1, 1],
  ['nor is one that is gone', () => new Response(null, { status: 410 }), 1, 1],
  ['a public Wi-Fi that answers in its place is asked less and less often', () => new Response('<h1>Hi</h1>'), 5, 8],
  ['and one that wants no requests for now', () => new Response(null, { status: 429 }), 5, 8],
  ['and one that is down', () => new Response(null, { status: 502 }), 5, 8],
  ['and one that can not be reached', () => Promise.reject(new TypeError('Failed to fetch')), 5, 8],
])('of the providers that the phone listens to, %s', async (_, answer, least, most) => {
  // A new answer for each question, because the body of a response can be read only once.
  const ask = vi.fn(async () => answer())
  vi.stubGlobal('fetch', ask)
  const ending = new AbortController()
  void listenToProvider('push/messages', () => {}, ending.signal)
  await vi.advanceTimersByTimeAsync(120_000)
  expect(ask.mock.calls.length).toBeGreaterThanOrEqual(least)
  expect(ask.mock.calls.length).toBeLessThanOrEqual(most)
  ending.abort()
  // The loop looks at the signal after its pause; without that the first row would go on asking
  // every second.
  await vi.advanceTimersByTimeAsync(600_000)
  expect(ask.mock.calls.length).toBeLessThanOrEqual(most + 1)
})

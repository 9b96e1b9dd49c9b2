/*
 * Runs the real worker against a stubbed scope, network and cache, and sends it events through the
 * listeners that it registered. `kept` stands for the phone's storage; `lost` and `tooBig` name
 * the path that fails on its way or for lack of room. The stubs have to stand before the worker is
 * imported, because it reads its file list and adds its listeners while loading.
 */
import { expect, test, vi } from 'vitest'

/**
 * Each hash has eight characters, some with a dash or an underscore: `hi-NEW-1111.js` and
 * `hi-OLD_2-22.js` must both come down to `hi.js`.
 */
const [script, hindi, tamil] = ['/assets/index-NEW_1111.js', '/assets/hi-NEW-1111.js', '/assets/ta-NEW11111.js']
const [sqlite, pdf] = ['/assets/sqlite3-NEW11111.wasm', '/assets/pdf-NEW11111.js']
/**
 * Tamil and the PDF viewer are absent here, so an update must not fetch them.
 */
const earlier = ['/', '/assets/index-OLD22222.js', '/assets/hi-OLD_2-22.js', '/assets/sqlite3-OLD22222.wasm']
/**
 * The worker accepts a page for `/` only if it names the first script.
 */
const newPage = `<script src="${script}">`

/** What the phone keeps, by its path. */
const kept = new Map<string, string>()
let lost = ''
let tooBig = ''

vi.stubGlobal('__APP_FILES__', {
  first: [script],
  screens: [],
  languages: [hindi, tamil],
  whenUsed: [sqlite, pdf],
  page: ['/'],
})
vi.stubGlobal('fetch', async (asked: string | Request) => {
  const path = typeof asked === 'string' ? asked : new URL(asked.url).pathname
  // The headers arrive in order and only the body breaks, so the failure shows no earlier than
  // when the worker reads all of it.
  const breakOff = (body: ReadableStreamDefaultController) => body.error(new TypeError('network error'))
  const body = path === lost ? new ReadableStream({ start: breakOff }) : newPage
  return new Response(body, { headers: { 'content-type': path.endsWith('.js') ? 'text/javascript' : '' } })
})
/**
 * Both caches share this one store, whatever name is opened; that is why `/` is filtered out of
 * the arrivals below.
 */
const store = {
  match: async (path: string) => kept.get(path),
  keys: async () => [...kept.keys()].map((path) => ({ url: origin + path })),
  put: async (path: string, answer: Response) => {
    if (path === tooBig) throw new DOMException('Quota exceeded.', 'QuotaExceededError')
    kept.set(path, await answer.text())
  },
}
vi.stubGlobal('caches', { open: async () => store })

const listen = vi.fn()
const origin = 'https://zorvi.example'
/** The version that is being installed, as the one that is at work sees it. */
const installing = { postMessage: (data: string) => void tell('message', { data }) }
vi.stubGlobal('self', { addEventListener: listen, location: { origin }, registration: { installing } })
await import('./app-files-worker')

/** Comes to its end with all for which the worker asks the browser to wait. */
function tell(event: string, details = {}) {
  const [, hear] = listen.mock.calls.find(([type]) => type === event)!
  // Resolving with the promise that the worker hands over takes on its outcome, also a rejection.
  // An event for which it hands over none would never end.
  return new Promise((end) => hear({ ...details, waitUntil: end, respondWith: end }))
}

// Languages come before what is kept when used: if Hindi breaks off, the database isn't even
// tried. Lack of room is forgiven for the database only.
test.each([
  ['brings what he has used', earlier, '', '', [script, hindi, sqlite], 'fulfilled'],
  ['waits for a language that breaks off on its way', earlier, hindi, '', [script], 'rejected'],
  ['waits for a database that breaks off on its way', earlier, sqlite, '', [script, hindi], 'rejected'],
  ['does without a database for which there is no room', earlier, '', sqlite, [script, hindi], 'fulfilled'],
  ['never does without his language', earlier, '', hindi, [script], 'rejected'],
  ['fetches nothing more where it is the first', [], '', '', [script], 'fulfilled'],
])('a new version %s', async (_, files, lostFile, bigFile, arrived, status) => {
  lost = lostFile
  tooBig = bigFile
  kept.clear()
  for (const path of files) kept.set(path, 'earlier')
  expect(await Promise.allSettled([tell('install')])).toMatchObject([{ status }])
  expect([...kept.keys()].filter((path) => path !== '/' && !earlier.includes(path))).toEqual(arrived)
  // The page is replaced last, so after a failed install the earlier one must still be there.
  expect(kept.get('/') === newPage).toBe(status === 'fulfilled')
})

test('a language that he first uses while a new version is being installed comes along', async () => {
  lost = tooBig = ''
  kept.clear()
  await tell('fetch', { request: { method: 'GET', url: `${origin}/assets/ta-OLD22222.js` } })
  // The answer is handed over before the file is stored and the message sent, so the new Tamil
  // file may arrive a little later.
  await vi.waitFor(() => expect(kept.has(tamil)).toBe(true))
})

import { expect, test, vi } from 'vitest'

const [script, hindi, tamil] = ['/assets/index-NEW_1111.js', '/assets/hi-NEW-1111.js', '/assets/ta-NEW11111.js']
const [sqlite, pdf] = ['/assets/sqlite3-NEW11111.wasm', '/assets/pdf-NEW11111.js']
const earlier = ['/', '/assets/index-OLD22222.js', '/assets/hi-OLD_2-22.js', '/assets/sqlite3-OLD22222.wasm']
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
vi.stubGlobal('fetch', async (path: string) => {
  const breakOff = (body: ReadableStreamDefaultController) => body.error(new TypeError('network error'))
  const body = path === lost ? new ReadableStream({ start: breakOff }) : newPage
  return new Response(body, { headers: { 'content-type': path.endsWith('.js') ? 'text/javascript' : '' } })
})
const store = {
  match: async (path: string) => kept.get(path),
  keys: async () => [...kept.keys()].map((path) => ({ url: `https://zorvi.example${path}` })),
  put: async (path: string, answer: Response) => {
    if (path === tooBig) throw new DOMException('Quota exceeded.', 'QuotaExceededError')
    kept.set(path, await answer.text())
  },
}
vi.stubGlobal('caches', { open: async () => store })

const listen = vi.fn()
vi.stubGlobal('self', { addEventListener: listen })
await import('./app-files-worker')

/** The browser installs the new version, or gives up. */
function install() {
  const [, start] = listen.mock.calls.find(([type]) => type === 'install')!
  return new Promise((waitUntil) => start({ waitUntil }))
}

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
  expect(await Promise.allSettled([install()])).toMatchObject([{ status }])
  expect([...kept.keys()].filter((path) => path !== '/' && !earlier.includes(path))).toEqual(arrived)
  expect(kept.get('/') === newPage).toBe(status === 'fulfilled')
})

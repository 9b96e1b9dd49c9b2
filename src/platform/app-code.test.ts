/*
 * Plays a phone whose cache and server can answer differently, and checks when a script is
 * imported, when a newer version is called for and when a file is asked for again. The module
 * remembers arrivals across tests, so each case uses a path of its own.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fetchAppFile, importWhenThere, onFileGone } from './app-code'

/**
 * These are functions because the body of a `Response` can be read only once.
 */
const script = () => new Response('export {}', { headers: { 'content-type': 'text/javascript; charset=utf-8' } })
const page = () => new Response('<p>Sign in</p>', { headers: { 'content-type': 'text/html' } })
const unknownType = () => new Response('export {}', { headers: { 'content-type': 'application/octet-stream' } })
const cutOff = () => Promise.reject(new TypeError('Failed to fetch'))

/** What the phone keeps answers first, as through its worker; then the server does. */
function phone(kept: () => Response | Promise<Response>, server: () => Response | Promise<Response>) {
  // Deleting the kept file is what lets the next `fetch` reach the server, as in the second try of
  // `bring`.
  let isKept = true
  vi.stubGlobal('caches', { open: async () => ({ delete: async () => (isKept = false) }) })
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => (isKept ? kept() : server())),
  )
}

afterEach(() => void vi.unstubAllGlobals())

// In the last case the first request rejects, so `bring` ends before it clears the cache, and the
// script on the server is never reached.
test.each([
  ['lies ready', script, cutOff, true],
  ['was kept with a type that no browser runs', unknownType, script, true],
  ['was kept with a type that the server still sends', unknownType, unknownType, false],
  ['has a sign-in page in its place', page, page, false],
  ['is cut off', cutOff, script, false],
])('a script that %s', async (name, kept, server, isImported) => {
  phone(kept, server)
  const load = vi.fn(async () => 'code')
  await importWhenThere(load, [`assets/${name}.js`]).catch(() => {})
  expect(load).toHaveBeenCalledTimes(isImported ? 1 : 0)
})

// A 502 with a page is no sign of a replaced version: HTML counts only with a successful status.
test.each([
  ['is not found', 404, true],
  ['has a page in its place', 200, true],
  ['is not to be had while the server is down', 502, false],
])('a script that %s', async (name, status, isGone) => {
  // It ends at once, so the race against the patience of 20 seconds doesn't hold up the test.
  const newerVersion = vi.fn(async () => {})
  onFileGone(newerVersion)
  const answer = () => new Response('<h1>Zorvi</h1>', { status, headers: { 'content-type': 'text/html' } })
  phone(answer, answer)
  await fetchAppFile(`/assets/${name}.js`).catch(() => {})
  expect(newerVersion).toHaveBeenCalledTimes(isGone ? 1 : 0)
})

test('what was cut off is fetched again, and what is there is not', async () => {
  phone(cutOff, script)
  const load = async () => 'code'
  await expect(importWhenThere(load, ['assets/a.js'])).rejects.toThrow()
  phone(script, script)
  expect(await importWhenThere(load, ['assets/a.js'])).toBe('code')
  expect(await importWhenThere(load, ['assets/a.js'])).toBe('code')
  // The second `phone` brought a fresh mock, so the count leaves out the failure: one request
  // serves both later imports.
  expect(fetch).toHaveBeenCalledTimes(1)
})

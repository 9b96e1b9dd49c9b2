import { parseJsonMap } from '../core/json-readers'
import { assetStore, isAppFile } from './app-file'
import { readNote } from './worker-notes'

/**
 * Keeps the app's own files on the phone, so that it starts without a network.
 *
 * Files below /assets carry their content's hash in the name, so those of several versions lie side by side. The page
 * is replaced last, when all that it needs has arrived: each start gets the newest version that is complete, and an app
 * that is open still finds the files of its own.
 */
interface AppFiles {
  /** Differs whenever the page does: by that the browser notices a newer version. */
  version: string
  /** Without these there is no start. */
  first: string[]
  /** The screens, so that each opens without a network. */
  screens: string[]
  /** SQLite, the PDF viewer, languages, pictures: kept once they have been used. */
  whenUsed: string[]
  /** The page itself and what has no hash in its name. */
  page: string[]
}

/** The build puts the list in. */
declare const __APP_FILES__: AppFiles

const worker = self as unknown as ServiceWorkerGlobalScope
const { first, screens, whenUsed, page } = __APP_FILES__
const pageStore = 'page'

async function keepAsset(path: string) {
  const store = await caches.open(assetStore)
  if (await store.match(path)) return
  const answer = await fetch(path)
  if (!isAppFile(path, answer)) throw new Error(`${path} did not arrive`)
  await store.put(path, answer)
}

async function keepPage(path: string) {
  const answer = await fetch(path, { cache: 'no-cache' })
  // While a newer version is being put on the server, the page may already be the next one's.
  const isOurs = path === '/' ? (await answer.clone().text()).includes(first[0]!) : isAppFile(path, answer)
  if (!answer.ok || !isOurs) throw new Error(`${path} did not arrive`)
  await (await caches.open(pageStore)).put(path, answer)
}

/** Four at a time: the trader's own requests share the connection. What has arrived stays for the next try. */
async function keepVersion() {
  const missing = [...first, ...screens]
  const fetchNext = async () => {
    for (let path = missing.shift(); path; path = missing.shift()) await keepAsset(path)
  }
  await Promise.all([fetchNext(), fetchNext(), fetchNext(), fetchNext()])
  await Promise.all(page.map(keepPage))
}

async function dropOldFiles() {
  const known = new Set([...first, ...screens, ...whenUsed])
  const store = await caches.open(assetStore)
  for (const request of await store.keys()) if (!known.has(new URL(request.url).pathname)) await store.delete(request)
}

async function answerPage(request: Request, path: string) {
  return (await (await caches.open(pageStore)).match(path)) ?? fetch(request)
}

/** With the shortcuts that the trader finds at the app's icon. */
async function answerManifest(request: Request, path: string) {
  const answer = await answerPage(request, path)
  const manifest = parseJsonMap(await answer.clone().text())
  if (!manifest) return answer
  const shortcuts = await readNote('shortcuts')
  const headers = { 'content-type': 'application/manifest+json' }
  return new Response(JSON.stringify({ ...manifest, shortcuts }), { headers })
}

async function answerAsset(request: Request, path: string) {
  const store = await caches.open(assetStore)
  const kept = await store.match(path)
  if (kept) return kept
  const answer = await fetch(request)
  // A full disk must not cost the trader the answer.
  if (isAppFile(path, answer)) store.put(path, answer.clone()).catch(() => {})
  return answer
}

worker.addEventListener('install', (event) => event.waitUntil(keepVersion()))
worker.addEventListener('activate', (event) => event.waitUntil(dropOldFiles().then(() => worker.clients.claim())))
worker.addEventListener('message', ({ data }) => {
  if (data === 'takeOver') worker.skipWaiting()
})
worker.addEventListener('fetch', (event) => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  if (request.method !== 'GET' || origin !== worker.location.origin) return
  if (pathname.startsWith('/assets/')) event.respondWith(answerAsset(request, pathname))
  else if (pathname === '/manifest.webmanifest') event.respondWith(answerManifest(request, pathname))
  else if (page.includes(pathname)) event.respondWith(answerPage(request, pathname))
})

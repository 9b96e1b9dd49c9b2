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
  /** Each is kept once the app has spoken it. */
  languages: string[]
  /** SQLite, the PDF viewer, animations: kept once they have been used. A phone without room for them does without. */
  whenUsed: string[]
  /** The page itself and what has no hash in its name. */
  page: string[]
}

/** The build puts the list in. */
declare const __APP_FILES__: AppFiles

const worker = self as unknown as ServiceWorkerGlobalScope
const { first, screens, languages, whenUsed, page } = __APP_FILES__
const pageStore = 'page'

async function keepAsset(path: string) {
  const store = await caches.open(assetStore)
  if (await store.match(path)) return
  const answer = await fetch(path)
  if (!isAppFile(path, answer)) throw new Error(`${path} did not arrive`)
  // Once all of it is here, only a lack of room can keep it from the store.
  await answer.clone().blob()
  await store.put(path, answer).catch((error) => {
    if (!whenUsed.includes(path)) throw error
  })
}

/** Four at a time: the trader's own requests share the connection. What has arrived stays for the next try. */
async function keepAssets(paths: readonly string[]) {
  const missing = [...paths]
  const fetchNext = async () => {
    for (let path = missing.shift(); path; path = missing.shift()) await keepAsset(path)
  }
  await Promise.all([fetchNext(), fetchNext(), fetchNext(), fetchNext()])
}

const withoutHash = (path: string) => path.replace(/-.{8}(?=\.\w+$)/, '')

/** Those of which the phone has one already, be it that of an earlier version. */
async function findUsed(paths: readonly string[]) {
  const kept = await (await caches.open(assetStore)).keys()
  const names = new Set(kept.map(({ url }) => withoutHash(new URL(url).pathname)))
  return paths.filter((path) => names.has(withoutHash(path)))
}

/** What the trader has used in an earlier version he finds in this one, also without a network: his language first. */
async function keepUsed() {
  await keepAssets(await findUsed(languages))
  await keepAssets(await findUsed(whenUsed))
}

async function keepPage(path: string) {
  const answer = await fetch(path, { cache: 'no-cache' })
  // While a newer version is being put on the server, the page may already be the next one's.
  const isOurs = path === '/' ? (await answer.clone().text()).includes(first[0]!) : isAppFile(path, answer)
  if (!answer.ok || !isOurs) throw new Error(`${path} did not arrive`)
  await (await caches.open(pageStore)).put(path, answer)
}

async function keepVersion() {
  await keepAssets([...first, ...screens])
  await keepUsed()
  await Promise.all(page.map(keepPage))
}

async function dropOldFiles() {
  const known = new Set([...first, ...screens, ...languages, ...whenUsed])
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

/**
 * Where a page of an earlier version is still open, the newest fetches its own file of what is first used there, and so
 * does one that is only being installed: it may have looked already what has been used.
 */
async function keepFirstUsed(store: Cache, path: string, answer: Response) {
  await store.put(path, answer)
  const { installing, waiting, active } = worker.registration
  for (const newer of [installing, waiting ?? active]) newer?.postMessage('used')
}

async function answerAsset(request: Request, path: string) {
  const store = await caches.open(assetStore)
  const kept = await store.match(path)
  if (kept) return kept
  const answer = await fetch(request)
  // A full disk must not cost the trader the answer.
  if (isAppFile(path, answer)) keepFirstUsed(store, path, answer.clone()).catch(() => {})
  return answer
}

worker.addEventListener('install', (event) => event.waitUntil(keepVersion()))
worker.addEventListener('activate', (event) => event.waitUntil(dropOldFiles().then(() => worker.clients.claim())))
worker.addEventListener('message', (event) => {
  if (event.data === 'takeOver') worker.skipWaiting()
  if (event.data === 'used') event.waitUntil(keepUsed())
})
worker.addEventListener('fetch', (event) => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  if (request.method !== 'GET' || origin !== worker.location.origin) return
  if (pathname.startsWith('/assets/')) event.respondWith(answerAsset(request, pathname))
  else if (pathname === '/manifest.webmanifest') event.respondWith(answerManifest(request, pathname))
  else if (page.includes(pathname)) event.respondWith(answerPage(request, pathname))
})

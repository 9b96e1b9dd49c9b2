import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { isOnline } from '../core/connection'
import { isJsonMap, type JsonMap, parseJsonMap } from '../core/json-readers'

const addressOf = (path: string) => `${AppSecretConfig.values.providersUrl}/${path}`

/** What an outside provider has to say; nothing when it doesn't answer in time. */
export async function askProvider(path: string, patience: number): Promise<JsonMap | undefined> {
  try {
    const reply = await fetch(addressOf(path), { cache: 'no-store', signal: AbortSignal.timeout(patience) })
    const value: unknown = reply.ok ? await reply.json() : undefined
    return isJsonMap(value) ? value : undefined
  } catch {
    return undefined
  }
}

/** A request waits at the provider for news, for somewhat less than this. */
const listeningPatience = 40_000
const untilNextQuestion = 1000
const longestPause = 300_000

/** Answers of a provider that doesn't know how. */
const notThere = [404, 410]

/**
 * Hears what a provider has to say for this phone, until `ending`. One that doesn't know how is not asked again; one that
 * can't be reached, or in whose place a public Wi-Fi answers, is asked less and less often.
 */
export async function listenToProvider(path: string, hear: (news: JsonMap) => void, ending: AbortSignal) {
  const address = `${addressOf(path)}?device=${encodeURIComponent(AppPreferences.uuid)}`
  for (let pause = untilNextQuestion; !ending.aborted; await after(pause)) {
    if (!isOnline.peek()) {
      pause = untilNextQuestion
      continue
    }
    const request = new AbortController()
    const stop = () => request.abort()
    const limit = setTimeout(stop, listeningPatience)
    ending.addEventListener('abort', stop)
    try {
      const answer = await fetch(address, { cache: 'no-store', signal: request.signal })
      if (notThere.includes(answer.status)) return
      const news = answer.ok ? parseJsonMap(await answer.text()) : undefined
      if (!news) throw new Error(`The provider has answered ${answer.status}, and no news`)
      if (!ending.aborted) hear(news)
      pause = untilNextQuestion
    } catch {
      pause = Math.min(pause * 2, longestPause)
    } finally {
      clearTimeout(limit)
      ending.removeEventListener('abort', stop)
    }
  }
}

/** The status of the answer; 0 without one. The request travels on when the page is closed meanwhile. */
async function post(path: string, body: object): Promise<number> {
  try {
    const answer = await fetch(addressOf(path), {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      keepalive: true,
      priority: 'low',
      signal: AbortSignal.timeout(15_000),
    })
    // A provider sends no pages: that was a public Wi-Fi. Its type tells nothing, many a server calls "ok" a page too.
    const isPage = answer.ok && (await answer.text()).trimStart().startsWith('<')
    return isPage ? 0 : answer.status
  } catch {
    return 0
  }
}

/** Whether the provider has taken it. */
export async function sendToProvider(path: string, body: object): Promise<boolean> {
  const status = await post(path, body)
  return status >= 200 && status < 300
}

interface Note {
  path: string
  body: object
}

const notes: Note[] = []
const mostNotes = 500
const mostFailures = 3
const pause = 5000
let isDelivering = false

/** Tells a provider something that nobody waits for: in order, when the phone is idle, forgotten if nobody answers. */
export function tellProvider(path: string, body: object) {
  if (notes.length < mostNotes) notes.push({ path, body })
  deliverSoon()
}

function deliverSoon() {
  if (isDelivering || notes.length === 0 || !isOnline.peek()) return
  isDelivering = true
  if ('requestIdleCallback' in globalThis) requestIdleCallback(deliver, { timeout: 1000 })
  else setTimeout(deliver, 200)
}

async function deliver() {
  let failures = 0
  while (isOnline.peek()) {
    const note = notes.shift()
    if (!note) break
    const status = await post(note.path, note.body)
    if (status > 0 && status < 500) {
      failures = 0
      continue
    }
    failures++
    if (failures === mostFailures) notes.length = 0
    else {
      notes.unshift(note)
      await after(pause)
    }
  }
  isDelivering = false
}

isOnline.subscribe(deliverSoon)

/** What is left when the page goes is sent at once. */
globalThis.addEventListener?.('pagehide', () => {
  for (const { path, body } of notes.splice(0)) void post(path, body)
})

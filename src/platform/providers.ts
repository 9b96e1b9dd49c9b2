import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { isOnline } from '../core/connection'
import type { CrashRecord } from '../core/crash-records'
import { isInForeground } from '../core/foreground'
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
async function post(path: string, body: string): Promise<number> {
  try {
    const answer = await fetch(addressOf(path), {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body,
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
  const status = await post(path, JSON.stringify(body))
  return status >= 200 && status < 300
}

interface Note {
  path: string
  time: Date
  body: object
  isEvent: boolean
}

/** As it travels. It is written only then: at his tap the phone has better things to do. */
const write = ({ path, time, body }: Note) => JSON.stringify({ path, time, body })

let notes: Note[] = []
const mostNotes = 500
const mostFailures = 3
const untilTold = 30_000
/** In bytes. With what else a browser sends for a page that has gone, it must stay below 64 KB. */
const largestParcel = 49_000
const smallestParcel = 3000
/** A weak line lets less through in time: after a parcel without an answer, they are half as large until all is told. */
let parcelSize = largestParcel

let delivery: ReturnType<typeof setTimeout> | undefined
let isDue = false
let isDelivering = false
let failures = 0

/**
 * Tells a provider something that nobody waits for: several together, in order, forgotten if nobody answers. An error goes
 * at once, with all that came before it.
 */
export function tellProvider(path: string, body: object, kind?: CrashRecord['kind']) {
  dropUnwanted()
  if (notes.length < mostNotes) notes.push({ path, time: new Date(), body, isEvent: kind === 'event' })
  if (kind === 'error') void deliver()
  else deliverLater()
}

/** What a trader has done is told nobody once the operator has switched that off for him, however long ago it was. */
function dropUnwanted() {
  if (AppPreferences.analyticsDisabled) notes = notes.filter(({ isEvent }) => !isEvent)
}

function deliverLater() {
  delivery ??= setTimeout(deliver, untilTold)
}

const sizeOf = (note: Note) => new Blob([write(note)]).size + 1

/** As many notes as that holds, or a single larger one. */
function takeParcel(most: number): Note[] {
  dropUnwanted()
  let size = 0
  const end = notes.findIndex((note, index) => {
    size += sizeOf(note)
    return size > (index > 0 ? most : largestParcel)
  })
  // One that fills more than a request goes nowhere.
  if (end === 0) notes.shift()
  return end === 0 ? takeParcel(most) : notes.splice(0, end < 0 ? notes.length : end)
}

const send = (parcel: readonly Note[]) => post('notes', `{"notes":[${parcel.map(write)}]}`)

async function deliver() {
  clearTimeout(delivery)
  delivery = undefined
  isDue = true
  if (isDelivering) return
  isDelivering = true
  while (isDue && isOnline.peek()) {
    const parcel = takeParcel(parcelSize)
    if (parcel.length === 0) break
    // What he taps meanwhile waits for the next time.
    isDue = notes.length > 0
    const status = await send(parcel)
    if (status > 0 && status < 500) {
      failures = 0
      if (!isDue) parcelSize = largestParcel
      continue
    }
    isDue = false
    parcelSize = Math.max(new Blob(parcel.map(write)).size / 2, smallestParcel)
    failures = (failures + 1) % mostFailures
    notes = failures ? [...parcel, ...notes] : []
  }
  isDelivering = false
  if (notes.length > 0) deliverLater()
}

isInForeground.subscribe((isInFront) => {
  if (!isInFront) void deliver()
})

/** When the page goes, the next parcel can't wait for the one that is on its way, and is the last. */
globalThis.addEventListener?.('pagehide', () => {
  const parcel = takeParcel(largestParcel)
  if (parcel.length > 0) void send(parcel)
})

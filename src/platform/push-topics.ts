import { AppPreferences } from '../core/app-preferences'
import { isOnline } from '../core/connection'
import { crashLog } from '../core/crash-records'
import { getMapCheckedList, getMapCheckedString, parseJsonMap } from '../core/json-readers'
import { preferencesStore } from '../core/preferences-store'
import { onLogOut } from '../core/session'
import { sendToProvider } from './providers'
import { leaveNote } from './worker-notes'

interface Subscription {
  device: string
  topic: string
  /** One that is `leaving` stays in the list until the push service has confirmed it, over any number of starts. */
  state: 'joining' | 'joined' | 'leaving'
}

/** Not one of the preferences that a logout clears: what is still to be unsubscribed must be remembered. */
const storedKey = 'pushTopics'

const readSubscriptions = () =>
  getMapCheckedList(parseJsonMap(String(preferencesStore.get(storedKey))), 'topics', (row): Subscription => {
    const state = getMapCheckedString(row, 'state') as Subscription['state']
    return { device: getMapCheckedString(row, 'device'), topic: getMapCheckedString(row, 'topic'), state }
  })

const writeSubscriptions = (topics: Subscription[]) => preferencesStore.set(storedKey, JSON.stringify({ topics }))

const isSame = (a: Subscription) => (b: Subscription) => a.device === b.device && a.topic === b.topic

function hear(topics: readonly string[]) {
  const held = readSubscriptions()
  const wanted = topics.map((topic): Subscription => ({ device: AppPreferences.uuid, topic, state: 'joining' }))
  writeSubscriptions([
    ...held.filter((old) => !wanted.some(isSame(old))).map((old): Subscription => ({ ...old, state: 'leaving' })),
    ...wanted.map((entry) => held.find((old) => old.state === 'joined' && isSame(entry)(old)) ?? entry),
  ])
  // The worker drops what it isn't told to show: it must know before the first message comes.
  void leaveNote('topics', topics).then(tellChanges)
}

/** Makes the phone hear what is sent to its trader, to his role and in his language, and nothing else. */
export function followTopics() {
  const { userId, userRole, languageCode } = AppPreferences
  hear(userId ? [userId, userRole, languageCode].filter(Boolean) : [])
}

let isTelling = false
let nextTry: ReturnType<typeof setTimeout> | undefined

/** Tells the push service what it doesn't know yet. What fails holds nothing else up and is tried again later. */
async function tellChanges() {
  if (isTelling) return
  isTelling = true
  clearTimeout(nextTry)
  const failed: Subscription[] = []
  while (isOnline.peek()) {
    const next = readSubscriptions().find((entry) => entry.state !== 'joined' && !failed.some(isSame(entry)))
    if (!next) break
    const { device, topic, state } = next
    const isDone = await sendToProvider(`push/${state === 'leaving' ? 'unsubscribe' : 'subscribe'}`, { device, topic })
    if (isDone) confirm(next)
    else failed.push(next)
  }
  isTelling = false
  if (failed.length === 0) return
  crashLog(`Push topics that could not be changed: ${failed.length}`)
  nextTry = setTimeout(tellChanges, 60_000)
}

/** Unless the opposite has been asked for meanwhile: then that is told next. */
function confirm(told: Subscription) {
  writeSubscriptions(
    readSubscriptions().flatMap((entry): Subscription[] => {
      if (!isSame(told)(entry) || entry.state !== told.state) return [entry]
      return told.state === 'leaving' ? [] : [{ ...entry, state: 'joined' }]
    }),
  )
}

isOnline.subscribe((online) => {
  if (online) void tellChanges()
})

onLogOut('topics', () => hear([]))

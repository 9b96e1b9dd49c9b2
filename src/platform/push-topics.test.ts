/*
 * Plays the push service with a set of device and topic pairs, and checks that the phone's
 * subscriptions end up matching its trader, through refusals, a lost connection and a new start.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

const ramesh = { userId: '42', userRole: 'ca', languageCode: 'hi' }
let subscribed: Set<string>
let refused: string[]

/** The app as it starts with what the phone has stored. */
async function startApp() {
  // Modules loaded afresh have forgotten everything but what is in storage, as after a real start.
  vi.resetModules()
  const { AppPreferences } = await import('../core/app-preferences')
  AppPreferences.uuid = 'PHONE'
  const { followTopics } = await import('./push-topics')
  return {
    ...(await import('../core/connection')),
    ...(await import('../core/session')),
    ...(await import('../texts/app-language')),
    signIn(trader: Partial<typeof ramesh>) {
      Object.assign(AppPreferences, trader)
      followTopics()
    },
  }
}

/**
 * Telling goes on in the background, so this polls; the order of the topics doesn't matter.
 */
const hears = (...topics: string[]) =>
  vi.waitFor(() => expect([...subscribed].sort()).toEqual(topics.map((topic) => `PHONE ${topic}`).sort()))

beforeEach(() => {
  localStorage.clear()
  subscribed = new Set()
  refused = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    const { device, topic } = JSON.parse(body)
    if (refused.includes(topic)) return new Response(null, { status: 503 })
    if (address.endsWith('/push/subscribe')) subscribed.add(`${device} ${topic}`)
    if (address.endsWith('/push/unsubscribe')) subscribed.delete(`${device} ${topic}`)
    return new Response(null, { status: 204 })
  })
})

afterEach(() => void vi.unstubAllGlobals())

it('follows the language, and one topic that fails holds up no other', async () => {
  const { signIn, changeLanguage } = await startApp()
  refused = ['42']
  signIn(ramesh)
  await hears('ca', 'hi')
  refused = []
  // The refused `42` is still stored as joining. The change starts a new round that takes it
  // along, sooner than the retry after a minute.
  await changeLanguage('ta')
  await hears('42', 'ca', 'ta')
})

it('takes the last trader off the phone after a logout without connection, in a later start', async () => {
  const first = await startApp()
  first.signIn(ramesh)
  await hears('42', 'ca', 'hi')
  first.isOnline.value = false
  first.logOutUser()
  // Offline nothing can be told, so all three stay subscribed and are stored as leaving.
  expect(subscribed.size).toBe(3)

  const second = await startApp()
  // Loading the modules is enough to unsubscribe them, before anybody signs in.
  await hears()
  second.signIn({ userId: '43', userRole: 'la' })
  await hears('43', 'la', 'hi')
})

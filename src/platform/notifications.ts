import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { isOnline } from '../core/connection'
import { Happening } from '../core/happening'
import { getMapCheckedList, type JsonMap } from '../core/json-readers'
import { onLogOut } from '../core/session'
import { askProvider } from './providers'
import { showPush } from './push-message'

/** The trader has tapped a notification while the app was open: where it leads, as a link to the app. */
export const notificationTapped = new Happening<string>()

const { serviceWorker } = navigator

serviceWorker?.addEventListener('message', ({ data }) => {
  if (typeof data === 'string') notificationTapped.emit(data)
})

/** Asks whether the phone may show what is sent to the trader. A browser asks him only after a tap. */
export function askForNotifications() {
  if ('Notification' in window && Notification.permission === 'default') void Notification.requestPermission()
}

const show = (push: JsonMap) =>
  serviceWorker?.ready.then((registration) => showPush(registration, push)).catch(() => undefined)

/** A request waits at the provider for the next message, for somewhat less than this. */
const patience = 40_000
const pause = 3000
let isHearing = false

/** Collects what is sent to the trader while the app is open, until he signs out. */
export async function hearMessages() {
  // The provider finds the phone by this; ours knows it by its own id.
  AppPreferences.fcmId = AppPreferences.uuid
  if (isHearing) return
  isHearing = true
  while (AppPreferences.userId) {
    const path = `push/messages?device=${encodeURIComponent(AppPreferences.uuid)}`
    const answer = isOnline.peek() ? await askProvider(path, patience) : undefined
    const messages = getMapCheckedList(answer, 'messages', (row) => row)
    for (const push of messages) void show(push)
    if (messages.length === 0) await after(pause)
  }
  isHearing = false
}

/** The next trader on this phone doesn't read what was sent to the last one. */
async function closeNotifications() {
  const registration = await serviceWorker?.getRegistration()
  for (const notification of (await registration?.getNotifications()) ?? []) notification.close()
}

onLogOut('topics', () => void closeNotifications().catch(() => undefined))

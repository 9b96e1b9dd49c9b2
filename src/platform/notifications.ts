import { AppPreferences } from '../core/app-preferences'
import { Happening } from '../core/happening'
import { getMapCheckedList, type JsonMap } from '../core/json-readers'
import { onLogOut } from '../core/session'
import { listenToProvider } from './providers'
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

let hearing: AbortController | undefined

/** Collects what is sent to the trader while the app is open, until he signs out. */
export function hearMessages() {
  // The provider finds the phone by this; ours knows it by its own id.
  AppPreferences.fcmId = AppPreferences.uuid
  if (hearing) return
  hearing = new AbortController()
  const showAll = (news: JsonMap) => {
    for (const push of getMapCheckedList(news, 'messages', (row) => row)) void show(push)
  }
  void listenToProvider('push/messages', showAll, hearing.signal)
}

/** The next trader on this phone doesn't read what was sent to the last one. */
async function closeNotifications() {
  const registration = await serviceWorker?.getRegistration()
  for (const notification of (await registration?.getNotifications()) ?? []) notification.close()
}

onLogOut('topics', () => {
  hearing?.abort()
  hearing = undefined
  void closeNotifications().catch(() => undefined)
})

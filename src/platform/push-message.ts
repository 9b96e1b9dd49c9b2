import { getMapCheckedString, type JsonMap, parseJsonMap } from '../core/json-readers'
import { readNote } from './worker-notes'

/** An object under its key; push services hand some over as text. */
const partOf = (map: JsonMap, key: string) => parseJsonMap(getMapCheckedString(map, key))

/** What a notification says. A message without a part of its own for that has it among its data, in one of three forms. */
function findWords(message: JsonMap, data: JsonMap): JsonMap | undefined {
  const shown = partOf(message, 'notification') ?? {}
  if (shown.title || shown.body) return shown
  const alert = partOf(partOf(data, 'aps') ?? {}, 'alert')
  return [partOf(data, 'notification'), data, alert].find((words) => words?.title && words.body)
}

/** Where a tap leads, as a link to the app would. */
function getAddress(data: JsonMap) {
  const target = partOf(data, 'data') ?? data
  const [screenName = '', id = '', notification = ''] = ['screenName', 'payload', 'id'].map((key) =>
    getMapCheckedString(target, key),
  )
  return `/?${new URLSearchParams({ screenName, id, notification })}`
}

/** The notification for a message; nothing when it has nothing to say. */
export function readNotification(message: JsonMap) {
  const data = partOf(message, 'data') ?? {}
  const words = findWords(message, data)
  if (!words) return undefined
  const options: NotificationOptions & { image?: string } = {
    body: getMapCheckedString(words, 'body'),
    icon: '/icon-192.png',
    badge: '/notification-badge.png',
    // One message is one notification, however often it comes.
    tag: getMapCheckedString(data, 'notificationId'),
    data: getAddress(data),
  }
  const image = getMapCheckedString(words, 'image') || getMapCheckedString(data, 'image')
  return { title: getMapCheckedString(words, 'title') || 'Zorvi', options: image ? { ...options, image } : options }
}

/** Shows what was sent to a topic, unless it is for somebody else who has used this phone. */
export async function showPush(registration: ServiceWorkerRegistration, push: JsonMap) {
  const notification = readNotification(partOf(push, 'message') ?? {})
  const topics = await readNote('topics')
  if (!notification || !topics.includes(getMapCheckedString(push, 'topic'))) return
  await registration.showNotification(notification.title, notification.options)
}

import { parseJsonMap } from '../core/json-readers'
import { showPush } from './push-message'

const worker = self as unknown as ServiceWorkerGlobalScope

/** Leads to where a notification points: in the app that is open, or in one that it opens. */
async function follow(address: string) {
  const windows = await worker.clients.matchAll({ type: 'window' })
  const app = windows.find(({ url, frameType }) => frameType === 'top-level' && new URL(url).pathname === '/')
  if (!app) return void (await worker.clients.openWindow(address))
  app.postMessage(address)
  await app.focus()
}

worker.addEventListener('push', (event) =>
  event.waitUntil(showPush(worker.registration, parseJsonMap(event.data?.text()) ?? {})),
)
worker.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(follow(event.notification.data))
})

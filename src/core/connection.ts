import { signal } from '@preact/signals'

/** What the browser says of the phone's connection: false only when it knows that there is none. */
export const isOnline = signal(globalThis.navigator?.onLine !== false)

globalThis.addEventListener?.('online', () => {
  isOnline.value = true
})
globalThis.addEventListener?.('offline', () => {
  isOnline.value = false
})

import { signal } from '@preact/signals'
import workerAddress from './app-worker?worker&url'

/** Starts the app anew with the newer version that has arrived; nothing while there is none. */
export const waitingUpdate = signal<(() => void) | undefined>()

const hour = 3_600_000
export const restart = () => location.reload()

/** Its name differs between versions. */
export const getRunningScript = () => document.querySelector<HTMLScriptElement>('script[type=module][src]')?.src

/**
 * Each start gets the page that lies in the store, so the next one has the newer version anyway. The trader decides
 * whether it comes sooner: a restart costs him what he has typed.
 */
async function compareVersions(registration: ServiceWorkerRegistration) {
  const letNewWorkerIn = () => registration.waiting?.postMessage('takeOver')
  const kept = await caches.match('/')
  const running = getRunningScript()
  if (!kept || !running) return
  if ((await kept.text()).includes(new URL(running).pathname)) return letNewWorkerIn()
  waitingUpdate.value = () => {
    navigator.serviceWorker.addEventListener('controllerchange', restart, { once: true })
    letNewWorkerIn()
    // A worker that is busy stays for up to half a minute; the newer page doesn't need to wait for that.
    setTimeout(restart, 1000)
  }
}

let isWatched = false

function watch(registration?: ServiceWorkerRegistration) {
  if (!registration || isWatched) return
  isWatched = true
  const compare = () => compareVersions(registration)
  const follow = () => registration.installing?.addEventListener('statechange', compare)
  follow()
  registration.addEventListener('updatefound', follow)
  // Another tab may have taken the update.
  navigator.serviceWorker.addEventListener('controllerchange', compare)
  void compare()

  // An app that stays open for days hears of a newer version when the trader comes back to it.
  let lastSearch = Date.now()
  document.addEventListener('visibilitychange', () => {
    if (document.hidden || Date.now() - lastSearch < hour) return
    lastSearch = Date.now()
    registration.update().catch(() => {})
  })
}

/** What this first start has fetched passes through the worker once more, from the browser's own store. */
function keepWhatWasUsed() {
  for (const { name } of performance.getEntriesByType('resource'))
    if (name.startsWith(`${location.origin}/assets/`)) fetch(name).catch(() => {})
}

/** Keeps the app on the phone. Called when the first page stands, so that it takes nothing from the start. */
export async function keepAppOnPhone() {
  const { serviceWorker } = navigator
  if (!serviceWorker || import.meta.env.DEV) return
  if (!serviceWorker.controller) serviceWorker.addEventListener('controllerchange', keepWhatWasUsed, { once: true })
  // Without it the app runs all the same, only not without a network.
  await serviceWorker.register(workerAddress).then(watch, () => {})
}

if (import.meta.env.PROD) navigator.serviceWorker?.getRegistration().then(watch, () => {})

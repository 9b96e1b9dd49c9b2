import { signal } from '@preact/signals'

/** Starts the app anew with the newer version that lies ready; nothing while there is none. */
export const waitingUpdate = signal<(() => void) | undefined>()

const hour = 3_600_000
const restart = () => location.reload()

/** The trader decides when: a restart would cost him what he has typed. */
function offerUpdate({ waiting }: ServiceWorkerRegistration) {
  if (!waiting || !navigator.serviceWorker.controller) return
  waitingUpdate.value = () => {
    navigator.serviceWorker.addEventListener('controllerchange', restart, { once: true })
    waiting.postMessage('takeOver')
  }
}

/** An app that stays open for days hears of a newer version when the trader comes back to it. */
function searchUpdates(registration: ServiceWorkerRegistration) {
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

let isCalled = false

/** Keeps the app on the phone. Called when the first page stands, so that it takes nothing from the start. */
export async function keepAppOnPhone() {
  const { serviceWorker } = navigator
  if (!serviceWorker || import.meta.env.DEV || isCalled) return
  isCalled = true
  let isKept = Boolean(serviceWorker.controller)
  serviceWorker.addEventListener('controllerchange', () => {
    // Another tab may have taken the update: this one still runs the version before.
    if (isKept) waitingUpdate.value = restart
    else keepWhatWasUsed()
    isKept = true
  })
  try {
    const registration = await serviceWorker.register('/sw.js')
    offerUpdate(registration)
    registration.addEventListener('updatefound', () => {
      const { installing } = registration
      installing?.addEventListener('statechange', () => offerUpdate(registration))
    })
    searchUpdates(registration)
  } catch {
    // Without it the app runs all the same, only not without a network.
  }
}

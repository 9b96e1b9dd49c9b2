import { signal } from '@preact/signals'

const isVisible = () => globalThis.document?.visibilityState !== 'hidden'

/** False while he is in another app, or the phone sleeps. */
export const isInForeground = signal(isVisible())

globalThis.document?.addEventListener('visibilitychange', () => {
  isInForeground.value = isVisible()
})

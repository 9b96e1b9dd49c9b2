import { signal } from '@preact/signals'

const isVisible = () => globalThis.document?.visibilityState !== 'hidden'

/** False while he is in another app, or the phone sleeps. */
export const isInForeground = signal(isVisible())

globalThis.document?.addEventListener('visibilitychange', () => {
  isInForeground.value = isVisible()
})

/** Does it at once, or as soon as he is back: what comes before he hasn't seen, and the phone may throw the page away. */
export function whenInForeground(work: () => void) {
  if (isInForeground.peek()) return work()
  const stop = isInForeground.subscribe((isBack) => {
    if (!isBack) return
    stop()
    work()
  })
}

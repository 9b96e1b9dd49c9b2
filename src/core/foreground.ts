import { signal } from '@preact/signals'

const isVisible = () => globalThis.document?.visibilityState !== 'hidden'

/** False while he is in another app, or the phone sleeps. */
export const isInForeground = signal(isVisible())

globalThis.document?.addEventListener('visibilitychange', () => {
  isInForeground.value = isVisible()
})

/**
 * Does the work at once or, while he is in another app, as soon as he is back: he can't have seen what came before, and
 * the phone may throw the page away meanwhile.
 */
export function whenInForeground(work: () => void) {
  if (isInForeground.peek()) return work()
  const stop = isInForeground.subscribe((isBack) => {
    if (!isBack) return
    stop()
    work()
  })
}

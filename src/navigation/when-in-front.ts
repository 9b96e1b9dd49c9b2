import { computed, effect, type ReadonlySignal, untracked } from '@preact/signals'
import { frontTab } from './home-intents'
import { type AnyPage, pageStack } from './page-stack'

/**
 * Does what was prepared for a page as soon as the trader is there, with nothing lying on it, and never once the page is
 * closed: by then he does something else. For a tab, `sight` is that of the tab. `layBefore` may lie there all the same.
 * Returns the way to stop.
 */
export function whenInFront(
  page: AnyPage,
  work: () => void,
  sight: ReadonlySignal<number> = page.sight,
  layBefore: readonly AnyPage[] = [],
): () => void {
  const isInFront = computed(
    () => pageStack.pages.value.findLast((above) => !layBefore.includes(above)) === page && sight.value > 0,
  )
  if (isInFront.peek()) {
    work()
    return () => {}
  }
  const stop = effect(() => {
    // A page that closes may give way to the next one of its flow at once.
    const pause = isInFront.value && setTimeout(() => end(work))
    return () => clearTimeout(pause || undefined)
  })
  const end = (last?: () => void) => {
    stop()
    if (last) untracked(last)
  }
  void page.closed.then(() => end())
  return end
}

/**
 * Call it at his tap. Before something opens that has come of it, await the function that comes back: it gives true as
 * soon as he is where he has tapped, with nothing lying on it that wasn't there already, and false once he has left that
 * page.
 */
export function markPlace(): () => Promise<boolean> {
  const page = pageStack.front
  const layBefore = page ? pageStack.getAbove(page) : []
  const tab = page === pageStack.pages.peek()[0] ? frontTab.peek() : undefined
  return () =>
    new Promise((resolve) => {
      if (!page) return resolve(true)
      if (!page.isOpen) return resolve(false)
      const sight = computed(() => (tab === undefined || tab === frontTab.value ? page.sight.value : 0))
      whenInFront(page, () => resolve(true), sight, layBefore)
      void page.closed.then(() => resolve(false))
    })
}

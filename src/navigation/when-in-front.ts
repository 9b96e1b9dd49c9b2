import { effect, type ReadonlySignal, untracked } from '@preact/signals'
import { type AnyPage, pageStack } from './page-stack'

/**
 * Does what was prepared for a page as soon as the trader is there, with nothing lying on it, and never once the page is
 * closed: by then he does something else. For a tab, `sight` is that of the tab. Returns the way to stop.
 */
export function whenInFront(page: AnyPage, work: () => void, sight: ReadonlySignal<number> = page.sight): () => void {
  let isOver = false
  const end = effect(() => {
    if (isOver) return
    const isOpen = pageStack.pages.value.includes(page)
    const isInFront = isOpen && pageStack.top === page && sight.value > 0
    if (isOpen && !isInFront) return
    isOver = true
    if (isInFront) untracked(work)
  })
  return () => {
    isOver = true
    end()
  }
}

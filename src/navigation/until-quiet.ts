import { effect, signal } from '@preact/signals'
import { backHolds } from '../core/back-hold'
import { isPaying } from './checkout-page'
import { type AnyPage, pageStack } from './page-stack'

/** Whoever pauses for longer isn't typing, and has read what came of what he sent. */
const moment = 2000

/** The pages on which he has typed something or chosen a file. What only changes the view is soon done again. */
const filledIn = new WeakSet<AnyPage>()
const inputs = signal(0)

const follow = ({ target }: Event) => {
  inputs.value++
  const { type, inputMode } = target as HTMLInputElement
  if (inputMode === 'search' || type === 'range') return
  // A file is chosen on a sheet, for the page below it.
  const page = type === 'file' ? pageStack.front : pageStack.top
  if (page) filledIn.add(page)
}

document.addEventListener('input', follow, true)

/** He would have to do it again if the page were closed for him. */
export const isFilledIn = (page: AnyPage) => filledIn.has(page)

/** What he types into a foreign page in a frame is not ours to see. On the first page, frames only show something. */
const isInUse = (page: AnyPage, place: number) => isFilledIn(page) || (place > 0 && page.holdsFrame)

/**
 * Until nothing is being typed, sent or paid: for what restarts the app or comes over everything that is open. A page
 * on which he has filled in something is waited for until it is closed.
 */
export function untilQuiet(): Promise<void> {
  let stop = () => {}
  return new Promise<void>((resolve) => {
    stop = effect(() => {
      void inputs.value
      const pages = pageStack.pages.value
      if (backHolds.value > 0 || isPaying()) return
      const pause = setTimeout(() => {
        if (!pages.some(isInUse)) resolve()
      }, moment)
      return () => clearTimeout(pause)
    })
  }).finally(() => stop())
}

import { effect, signal } from '@preact/signals'
import { backHolds } from '../core/back-hold'
import { isPaying } from './checkout-page'
import { type AnyPage, pageStack } from './page-stack'

/** Whoever pauses for longer isn't typing, and has read what came of what he sent. */
const moment = 2000

/**
 * The pages on which he has typed or chosen something. What only changes the view is soon done again, and what a switch
 * changes is saved at once.
 */
const filledIn = new WeakSet<AnyPage>()
const inputs = signal(0)

/** Call it also for a page that opens with what he has filled in earlier. */
export const fillIn = (page = pageStack.top) => void (page && filledIn.add(page))

const onInput = ({ target }: Event) => {
  inputs.value++
  const field = target as HTMLInputElement
  const { type, inputMode } = field
  if (inputMode === 'search' || type === 'range' || field.matches('[role=switch]')) return
  // A file is chosen on a sheet, for the page below it.
  fillIn(type === 'file' ? pageStack.front : undefined)
}

/** One of several that can be chosen; so are the tabs of a page, which only change the view. */
const onClick = ({ target }: Event) => {
  const choice = (target as Element).closest('[aria-pressed]')
  if (!choice || choice.closest('nav')) return
  inputs.value++
  fillIn()
}

document.addEventListener('input', onInput, true)
document.addEventListener('click', onClick, true)

/** What he chooses on a page of its own is filled in on the one to which he comes back with it. */
export async function choose<Chosen>(choice: Promise<Chosen | undefined>): Promise<Chosen | undefined> {
  const chosen = await choice
  if (chosen !== undefined) fillIn()
  return chosen
}

/** He has filled in something there, and would have to do it again if the page were closed for him. */
export const isFilledIn = (page: AnyPage) => filledIn.has(page)

/** What he types into a foreign page in a frame is not ours to see. On the first page, frames only show something. */
const isInUse = (page: AnyPage, place: number) =>
  isFilledIn(page) || page.options.kind === 'loader' || (place > 0 && page.holdsFrame)

/**
 * Waits until nothing is being typed, sent or paid: for what restarts the app or comes over everything that is open. A
 * page on which he has filled in something has to be closed first.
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

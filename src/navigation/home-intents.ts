import { signal } from '@preact/signals'
import { Happening } from '../core/happening'
import { fetchCode } from './fetch-code'
import { type AnyPage, pageStack } from './page-stack'
import { isFilledIn } from './until-quiet'

export type HomeTabName = 'home' | 'market' | 'counterparties' | 'orders' | 'payments'

/** What the content of a tab is handed. It stays alive while other tabs are in front. */
export interface HomeTabProps {
  /** The trader has come back to it from another tab. */
  shownAgain: Happening
}

/** The tab that is in front on the home screen. */
export const frontTab = signal<HomeTabName>('home')

/** Brings a tab of the home screen to the front. */
export const homeTabWanted = new Happening<HomeTabName>()

/** Whether he has filled in something on a page above this place in the stack. */
const isFilledInAbove = (place: number) =>
  pageStack.pages
    .peek()
    .slice(place + 1)
    .some(isFilledIn)

/** A form that he has begun lies above the home screen. */
export const isFormOpen = () => isFilledInAbove(0)

/**
 * Closes the pages above this place in the stack and goes on. If he has filled in one of them, he is asked first. False
 * where he has said no.
 */
export async function makeWay(place: number, goOn: () => void): Promise<boolean | undefined> {
  const below = pageStack.pages.peek()[place]
  if (isFilledInAbove(place)) {
    const dialogs = await fetchCode(() => import('../ui/overlays/question-dialog'))
    const isAgreed = await dialogs?.askToLeavePage()
    if (!isAgreed) return isAgreed
  }
  // While he was asked, pages below may have closed.
  if (below) pageStack.remove(pageStack.getAbove(below))
  goOn()
  return true
}

/**
 * The pages that may close unasked when he leaves this one for good: all that lie above the home screen, or above a
 * form that he had begun before he came to this page.
 */
export function getWayTo(page: AnyPage | undefined): readonly AnyPage[] {
  const pages = pageStack.pages.peek()
  const form = pages.slice(0, page && pages.indexOf(page)).findLastIndex(isFilledIn)
  return pages.slice(Math.max(form, 0) + 1)
}

/** Leads to a tab from any page: the home screen lies below all others. */
export const goToTab = (name: HomeTabName) => makeWay(0, () => homeTabWanted.emit(name))

/** Leads on after what a link has begun: to its tab, unless a form lies open that he had begun before. */
export function endOnTab(name: HomeTabName) {
  if (!isFormOpen()) void goToTab(name)
}

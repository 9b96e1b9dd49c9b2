import { signal } from '@preact/signals'
import { Happening } from '../core/happening'
import { pageStack } from './page-stack'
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

/** Closes the pages above this place, but none on which he has filled in something, nor what lies below it. */
export function makeWay(place: number) {
  const pages = pageStack.pages.peek()
  pageStack.remove(pages.slice(Math.max(place, pages.findLastIndex(isFilledIn)) + 1))
}

/** The same from any page: the home screen lies below all others, and they close. */
export function goToTab(name: HomeTabName) {
  makeWay(0)
  homeTabWanted.emit(name)
}

/** The trader has changed something that his home tab shows: his profile, a payment. */
export const homeDataChanged = new Happening()

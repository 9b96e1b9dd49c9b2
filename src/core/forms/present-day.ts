import type { Signal } from '@preact/signals'
import { getToday } from '../dates'

/**
 * For a form that may lie open overnight: each call of the function that comes back makes its day today, unless he has
 * picked another.
 */
export function presentDay(date: Signal<string>) {
  let offered = date.peek()
  return () => {
    if (date.peek() === offered) date.value = offered = getToday()
  }
}

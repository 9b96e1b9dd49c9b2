import { type Signal, signal } from '@preact/signals'
import { getToday } from '../dates'

/**
 * For a form that may lie open overnight: each call of the function that comes back makes its day today, unless he has
 * picked another than was `offered`. A form that outlives its page keeps both.
 */
export function presentDay(date: Signal<string>, offered = signal(date.peek())) {
  return () => {
    if (date.peek() === offered.peek()) date.value = offered.value = getToday()
  }
}

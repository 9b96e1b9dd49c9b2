import { type Signal, signal } from '@preact/signals'
import { after } from '../../core/after'
import type { Refusal } from './edits'

interface Refused extends Refusal {
  text: string
}

/** By the text of their field, so that whatever draws the field can say it. */
const refusals = new WeakMap<Signal<string>, Signal<Refused | undefined>>()

function refusalOf(controller: Signal<string>) {
  const held = refusals.get(controller) ?? signal<Refused | undefined>()
  refusals.set(controller, held)
  return held
}

/** What a field has refused; nothing once somebody else has changed its text. */
export function getRefused(controller: Signal<string>) {
  const refused = refusalOf(controller).value
  return refused?.text === controller.value ? refused : undefined
}

/** Why it has. */
export const getRefusal = (controller: Signal<string>) => getRefused(controller)?.why

/** Follows each edit. `before` is what stood in the field. */
export function followEdit(controller: Signal<string>, before: string, refusal?: Refusal) {
  const held = refusalOf(controller)
  const earlier = held.peek()
  const said = refusal ?? (earlier?.outlastsTyping && earlier.text === before ? earlier : undefined)
  held.value = said && { ...said, text: controller.peek() }
}

/** Until then a tap on what stands below the word may still have to act: without it, all of that moves up. */
const untilTapped = 300

/** Whoever has left a field has read it. */
export async function forgetRefusal(controller: Signal<string>) {
  const held = refusalOf(controller)
  const refused = held.peek()
  await after(untilTapped)
  if (refused && held.peek() === refused) held.value = undefined
}

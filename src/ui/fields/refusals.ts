import { type Signal, signal } from '@preact/signals'

interface Refused {
  text: string
  why: string
}

/** By the text of their field, so that whatever draws the field can say it. */
const refusals = new WeakMap<Signal<string>, Signal<Refused | undefined>>()

function refusalOf(controller: Signal<string>) {
  const held = refusals.get(controller) ?? signal<Refused | undefined>()
  refusals.set(controller, held)
  return held
}

/** Why a field has refused the last edit; nothing once its text has changed. */
export function getRefusal(controller: Signal<string>) {
  const refused = refusalOf(controller).value
  return refused?.text === controller.value ? refused.why : undefined
}

export function setRefusal(controller: Signal<string>, why: string | undefined) {
  refusalOf(controller).value = why === undefined ? undefined : { text: controller.peek(), why }
}

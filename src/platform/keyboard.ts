import { after } from '../core/after'

const untilKeyboardIsGone = 200

/** Await it where the next step needs the whole screen. */
export function hideSoftKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  return after(untilKeyboardIsGone)
}

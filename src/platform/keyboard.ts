import { after } from '../core/after'

const untilKeyboardIsGone = 200

/** Await it where the next step needs the whole screen. A button keeps the focus: whoever goes by keyboard comes back to it. */
export function hideSoftKeyboard() {
  const { activeElement } = document
  if (activeElement instanceof HTMLElement && activeElement.matches('input, textarea')) activeElement.blur()
  return after(untilKeyboardIsGone)
}

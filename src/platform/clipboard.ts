import { after } from '../core/after'

/** Whether the text now lies on the clipboard. */
export async function copyToClipBoard(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

const untilKeyboardIsGone = 200

/** Await it where the next step needs the whole screen. */
export function hideSoftKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  return after(untilKeyboardIsGone)
}

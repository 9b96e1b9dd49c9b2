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
export function hideSoftKeyboard(): Promise<void> {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  return new Promise((resolve) => setTimeout(resolve, untilKeyboardIsGone))
}

/** Whether the text now lies on the clipboard. */
export async function copyToClipBoard(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

import { signal } from '@preact/signals'
import { AppPreferences } from './app-preferences'

export interface Message {
  text: string
  kind: 'toast' | 'snackBar'
  /** The app's own snack bar shows how long it still stays. */
  hasProgress: boolean
  seconds: number
  /** At the head of the page it lies on nothing that it asks for. */
  isAtHead?: boolean
}

/** The one message on the screen. The root draws it and takes it away. */
export const shownMessage = signal<Message | undefined>(undefined)

/** The app's own snack bar. One that comes while another is open is dropped. */
function showAnywhere(text: string) {
  if (shownMessage.peek()?.hasProgress) return
  shownMessage.value = { text, kind: 'snackBar', hasProgress: true, seconds: AppPreferences.snackBarTime }
}

/** A short message at the bottom; a newer one takes its place. */
export function showToast(text: string, { showAsSnackBar = true, isAtHead = false } = {}) {
  if (showAsSnackBar && AppPreferences.isToastShowAsSnackBar) showAnywhere(text)
  else shownMessage.value = { text, kind: 'toast', hasProgress: false, seconds: 2, isAtHead }
}

/** The floating bar of a screen. */
export function showSnackBar(text: string, seconds = 3) {
  shownMessage.value = { text, kind: 'snackBar', hasProgress: false, seconds }
}

import { signal } from '@preact/signals'

export interface Message {
  text: string
  kind: 'toast' | 'snackBar' | 'progressSnackBar'
  seconds: number
}

/** The one message on the screen. The root draws it and takes it away. */
export const shownMessage = signal<Message | undefined>(undefined)

/** What stands in a field, and where: the caret's place, and where a selection before it begins. */
export interface FieldText {
  text: string
  caret: number
  start?: number
  /** What is said of a text that is taken all the same. */
  doubt?: string | undefined
}

/** The old text stays, and the field says why. */
export interface Refusal {
  why: string
}

/** Decides what a field takes of an edit. */
export type TextFormatter = (old: FieldText, edited: FieldText) => FieldText | Refusal

/** What an edit has brought: a typed letter, a pasted text, "" when it only takes away. */
export function getInserted({ text: old, caret: end, start = end }: FieldText, { text }: FieldText): string {
  const [before, behind] = [old.slice(0, start), old.slice(end)]
  const length = text.length - before.length - behind.length
  if (length >= 0 && text.startsWith(before) && text.endsWith(behind)) return text.slice(start, start + length)
  // Backspace takes what stood before the caret; a keyboard's suggestion takes the place of whatever it likes.
  return text.length < old.length && old.startsWith(text.slice(0, text.length - behind.length)) ? '' : text
}

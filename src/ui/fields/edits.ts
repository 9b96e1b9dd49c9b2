/** What stands in a field, and where: the caret's place, and where a selection before it begins. */
export interface FieldText {
  text: string
  caret: number
  start?: number
  /** What is said of a text that is taken all the same, for as long as it stands there. */
  doubt?: string | undefined
}

/** The old text stays, and the field says why. */
export interface Refusal {
  why: string
  /** Whoever types a name looks up only at its end: what was left out is said until he leaves the field. */
  outlastsTyping?: boolean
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

/** What only takes away is never refused: he must be able to mend whatever stands there. */
export function format(
  formatters: readonly TextFormatter[] = [],
  old: FieldText,
  edited: FieldText,
): FieldText | Refusal {
  let taken = edited
  for (const formatter of formatters) {
    const next = formatter(old, taken)
    if ('why' in next) return getInserted(old, edited) ? next : edited
    taken = next
  }
  return taken
}

/** What is said of a text as it stands, whoever has put it there. */
export function getDoubt(formatters: readonly TextFormatter[] | undefined, text: string) {
  const standing = { text, caret: text.length }
  const taken = format(formatters, standing, standing)
  return 'why' in taken ? undefined : taken.doubt
}

/** What stands in a field, and where: the caret's place, and where a selection before it begins. */
export interface FieldText {
  text: string
  caret: number
  start?: number
  /** Digits behind the point of a whole number. They don't stand there, but what he types next goes on from them. */
  refused?: string | undefined
  /** What is said of a text that is taken all the same, for as long as it stands there. */
  doubt?: string | undefined
}

/** The old text stays, or what is named of it here, and the field says why. */
export interface Refusal extends Partial<FieldText> {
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
    if ('why' in next) return 'text' in next || getInserted(old, edited) ? next : edited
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

/** Formatters leave these in their order. Between them they add and drop commas, blanks and the like. */
const lasting = /[\p{L}\p{N}.]/gu

const countLasting = (text: string) => text.match(lasting)?.length ?? 0

/** Carries a caret's place in a text as it was typed over to the text that the formatters have made of it. */
export function findPlace(place: number, typed: string, text: string): number {
  if (typed === text) return place
  const behind = countLasting(typed.slice(place))
  let found = text.length
  while (found > 0 && countLasting(text.slice(found)) < behind) found--
  // A hyphen or blank that the formatters have let stand still lies behind the place, or before it.
  const [signs = ''] = /^[^\p{L}\p{N}.]*/u.exec(typed.slice(place)) ?? []
  for (const sign of [...signs].reverse()) {
    const at = text.lastIndexOf(sign, found - 1)
    if (at >= 0 && countLasting(text.slice(at, found)) === 0) found = at
  }
  return found
}

/**
 * A keyboard that composes a word brings the whole of it anew with each key, and until the word ends the field shows it
 * as typed. This gives the last key as an edit of `text`, which the formatters have made of what was `shown` before.
 */
export function getKeyOfWord(text: string, shown: string, typed: FieldText): { old: FieldText; edited: FieldText } {
  const shorter = Math.min(shown.length, typed.text.length)
  const mostBehind = Math.min(shorter, typed.text.length - typed.caret)
  let behind = 0
  while (behind < mostBehind && shown.at(-1 - behind) === typed.text.at(-1 - behind)) behind++
  let before = 0
  while (before < shorter - behind && shown[before] === typed.text[before]) before++
  const start = findPlace(before, shown, text)
  const caret = findPlace(shown.length - behind, shown, text)
  const key = typed.text.slice(before, typed.text.length - behind)
  return {
    old: { text, start, caret },
    edited: { text: text.slice(0, start) + key + text.slice(caret), caret: start + key.length },
  }
}

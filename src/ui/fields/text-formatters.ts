import { toLatinDigits } from '../../core/digits'
import { fill } from '../../texts/fill'
import { getString, type TextKey } from '../../texts/localization'
import { type FieldText, getInserted, type Refusal, type TextFormatter } from './edits'

export const refuse = (why: TextKey, value?: number): Refusal => ({
  why: value === undefined ? getString(why) : fill(getString(why), value),
})

/** Leaves out what says nothing in such a text, such as the blanks between the digits of an account's number. */
export const without = (unwanted: RegExp, { text, caret }: FieldText): FieldText => ({
  text: text.replace(unwanted, ''),
  caret: text.slice(0, caret).replace(unwanted, '').length,
})

export const atMost =
  (length: number): TextFormatter =>
  (_, edited) =>
    edited.text.length > length ? refuse('atMostCharacters', length) : edited

const only =
  (others: RegExp): TextFormatter =>
  (old, edited) => {
    const refusal = refuse('useEnglishLetters')
    if (others.test(getInserted(old, edited))) return refusal
    // Between two blanks a sign was refused, as in "Sharma & Sons": whoever has typed on still reads it.
    return / {2}/.test(edited.text) ? { ...edited, doubt: refusal.why } : edited
  }

/** For names as banks and offices write them. Whoever types anything else is told. */
export const lettersOnly = only(/[^a-z ]/i)
export const lettersAndDigits = only(/[^a-z\d ]/i)

/** The code of a bank's branch or of a tax card: letters and digits in one piece. */
export const codeOf = (length: number): readonly TextFormatter[] => [
  (_, { text, caret }) => {
    const code = without(/[\s\p{Pd}]/gu, { text: toLatinDigits(text), caret })
    return /[^a-z\d]/i.test(code.text) ? refuse('useEnglishLetters') : code
  },
  atMost(length),
]

export const inCapitals: TextFormatter = (_, { text, caret }) => ({ text: text.toUpperCase(), caret })

/** Keeps a unit such as "%" behind the number and the caret before it. */
export const withSuffix =
  (suffix: string): TextFormatter =>
  (_, { text, caret, doubt }) => {
    const number = text.replaceAll(suffix, '').trim()
    const before = text.slice(0, caret).replaceAll(suffix, '').trimStart()
    return { text: number + suffix, caret: Math.min(before.length, number.length), doubt }
  }

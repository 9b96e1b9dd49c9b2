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

/** Says which kind of sign can't stand there; nothing where there is none. */
function refuseAny(others: RegExp, text: string) {
  const [other] = others.exec(text) ?? []
  if (!other) return undefined
  if (/\d/.test(other)) return refuse('withoutDigits')
  return refuse(/[\p{L}\p{M}\p{N}]/u.test(other) ? 'useEnglishLetters' : 'withoutSigns')
}

const only =
  (others: RegExp): TextFormatter =>
  (old, edited) => {
    const refusal = refuseAny(others, getInserted(old, edited))
    return refusal ? { ...refusal, outlastsTyping: true } : edited
  }

/** For names as banks and offices write them. Whoever types anything else is told why it is missing. */
export const lettersOnly = only(/[^a-z ]/i)
export const lettersAndDigits = only(/[^a-z\d ]/i)

/** The code of a bank's branch or of a tax card: letters and digits in one piece. */
export const codeOf = (length: number): readonly TextFormatter[] => [
  (_, { text, caret }) => {
    const code = without(/[\s\p{Pd}]/gu, { text: toLatinDigits(text), caret })
    return refuseAny(/[^a-z\d]/i, code.text) ?? code
  },
  atMost(length),
]

export const inCapitals: TextFormatter = (_, { text, caret }) => ({ text: text.toUpperCase(), caret })

/** Keeps a unit such as "%" behind the number and the caret before it. */
export const withSuffix =
  (suffix: string): TextFormatter =>
  (_, { text, caret, doubt }) => {
    const number = text.replaceAll(suffix, '').trimStart()
    const before = text.slice(0, caret).replaceAll(suffix, '').trimStart()
    return { text: number + suffix, caret: Math.min(before.length, number.length), doubt }
  }

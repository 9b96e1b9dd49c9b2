import { toLatinDigits } from '../../core/digits'
import type { FieldText, TextFormatter } from './edits'
import { refuse, without } from './text-formatters'

/** Digits that name something, such as an account: leading zeros stay, blanks and hyphens between them say nothing. */
export const digitsUpTo =
  (count: number): TextFormatter =>
  (_, { text, caret }) => {
    const digits = without(/[\s\p{Pd}]/gu, { text: toLatinDigits(text), caret })
    if (/\D/.test(digits.text)) return refuse('onlyDigits')
    return digits.text.length > count ? refuse('atMostDigits', count) : digits
  }

const atEnd = (text: string): FieldText => ({ text, caret: text.length })

/** A one-time code, also out of the message that brings it. */
export const oneTimeCode = (length: number): TextFormatter => {
  const format = digitsUpTo(length)
  return (old, edited) => {
    const [, code = ''] = /^\D*?(\d(?:[\s-]?\d)*)\D*$/.exec(toLatinDigits(edited.text)) ?? []
    const digits = code.replace(/\D/g, '')
    return digits.length === length ? atEnd(digits) : format(old, edited)
  }
}

/** The country's code, for which "+91" stands before the field, or a zero. */
const prefix = /^(?:\+91|0091|0?91(?=\d{10}$)|0(?=\d{10}$))/

/** The country's code can't be told from the number's own first digits before this, nor a "+" from a slip. */
const isUnderWay = (text: string) => /^(?:\+9?|91[6-9]\d{8})$/.test(text)

/** The ten digits of an Indian mobile number, also typed with the country's code. */
export const mobileNumber: TextFormatter = (_, { text, caret }) => {
  const written = without(/[\s()\p{Pd}]/gu, { text: toLatinDigits(text), caret })
  if (isUnderWay(written.text)) return written
  const national = written.text.replace(prefix, '')
  if (national.length > 10 || /\D/.test(national)) return refuse('wrongMobileNumber')
  return { text: national, caret: Math.max(0, written.caret - (written.text.length - national.length)) }
}

import { toLatinDigits } from '../../core/digits'

/** What stands in a field, and how many characters stand before the caret. */
export interface FieldText {
  text: string
  caret: number
}

/** Decides what a field takes of an edit. Giving back the old text refuses it. */
export type TextFormatter = (old: FieldText, edited: FieldText) => FieldText

export const without =
  (unwanted: RegExp): TextFormatter =>
  (_, { text, caret }) => ({
    text: text.replace(unwanted, ''),
    caret: text.slice(0, caret).replace(unwanted, '').length,
  })

/** What is typed or pasted into a number may be written in any script of India. */
const forNumbers =
  (format: TextFormatter): TextFormatter =>
  (old, { text, caret }) =>
    format(old, { text: toLatinDigits(text), caret })

export const digitsOnly = forNumbers(without(/\D/g))
export const withoutBlanksAndHyphens = without(/[ -]/g)

/** Refuses an edit that makes the text longer than that. */
export const atMost =
  (length: number): TextFormatter =>
  (old, edited) =>
    edited.text.length > length ? old : edited

/** By threes: 1,234,567. Only shown amounts have Indian grouping. */
export const amountFormatter = (amount: string) => amount.replace(/\d(?=(?:\d{3})+(?!\d))/g, '$&,')

/** An amount as it is typed, or copied from a message: with "₹", "Rs." or blanks around it, and "/-" behind. */
const writtenAmount = /^((?:₹|rs\.?|\s)*)(,*(?:\d[\d,]*\.?)?)(?:₹|rs\.?|\/-|\s)*$/i

/**
 * Whole rupees, grouped while they are typed. Paise are not taken: a point ends the amount, and what is typed behind it
 * is refused, as is any edit that brings more than one amount. "1,250.50" must not become 125,050, nor "5000 200"
 * 5,000,200. The caret stays behind the digit that was typed, also in the middle.
 */
export const amountFilterFormatter: TextFormatter = forNumbers((old, { text, caret }) => {
  const [, before, amount] = writtenAmount.exec(text) ?? []
  if (before === undefined || amount === undefined) return old
  const grouped = amountFormatter(amount.replaceAll(',', ''))
  let left = amount.slice(0, Math.max(0, caret - before.length)).replaceAll(',', '').length
  let place = 0
  while (left > 0) if (grouped[place++] !== ',') left--
  return { text: grouped, caret: place }
})

/** Refuses more decimals than that; a lone point becomes "0.". */
export const customDecimalFormatter = (decimalRange: number): TextFormatter =>
  forNumbers((old, edited) => {
    const point = edited.text.indexOf('.')
    if (point >= 0 && edited.text.length - point - 1 > decimalRange) return old
    return edited.text === '.' ? { text: '0.', caret: 2 } : edited
  })

/** Keeps a unit such as "%" behind the number and the caret before it. */
export const withSuffix =
  (suffix: string): TextFormatter =>
  (_, { text, caret }) => {
    const number = text.replaceAll(suffix, '').trim()
    const before = text.slice(0, caret).replaceAll(suffix, '').trimStart()
    return { text: number + suffix, caret: Math.min(before.length, number.length) }
  }

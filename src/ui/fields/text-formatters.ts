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

export const digitsOnly = without(/\D/g)
export const withoutBlanksAndHyphens = without(/[ -]/g)

/** Refuses an edit that makes the text longer than that. */
export const atMost =
  (length: number): TextFormatter =>
  (old, edited) =>
    edited.text.length > length ? old : edited

/** By threes: 1,234,567. Only shown amounts have Indian grouping. */
const amountFormatter = (digits: string) => digits.replace(/\B(?=(...)+$)/g, ',')

/**
 * Whole rupees, grouped while they are typed. Paise are not taken: a point ends the amount, and what is typed behind it
 * is refused, as is any other edit that brings more than digits. "1,250.50" must not become 125,050. The caret stays
 * behind the digit that was typed, also in the middle.
 */
export const amountFilterFormatter: TextFormatter = (old, { text, caret }) => {
  const [, rupees, point = ''] = /^(\d*)(\.?)$/.exec(text.replaceAll(',', '')) ?? []
  if (rupees === undefined || (point && !rupees)) return old
  const grouped = amountFormatter(rupees) + point
  let left = text.slice(0, caret).replaceAll(',', '').length
  let place = 0
  while (left > 0) if (grouped[place++] !== ',') left--
  return { text: grouped, caret: place }
}

/** Refuses more decimals than that; a lone point becomes "0.". */
export const customDecimalFormatter =
  (decimalRange: number): TextFormatter =>
  (old, edited) => {
    const point = edited.text.indexOf('.')
    if (point >= 0 && edited.text.length - point - 1 > decimalRange) return old
    return edited.text === '.' ? { text: '0.', caret: 2 } : edited
  }

/** Keeps a unit such as "%" behind the number and the caret before it. */
export const withSuffix =
  (suffix: string): TextFormatter =>
  (_, { text, caret }) => {
    const number = text.replaceAll(suffix, '').trim()
    const before = text.slice(0, caret).replaceAll(suffix, '').trimStart()
    return { text: number + suffix, caret: Math.min(before.length, number.length) }
  }

import { isTorn, toTypedAmount } from '../../core/money'

/** What a field's text must be, and what is said when it isn't. */
export interface FieldRules {
  isRequired?: boolean | undefined
  maxTextLength?: number | undefined
  minValue?: number | undefined
  maxValue?: number | undefined
  /** Too long, too large, and too small where there is no text for that. */
  maxError?: string | undefined
  minError?: string | undefined
  emptyError?: string | undefined
}

/** The text without grouping and unit. */
export function getPlainText(text: string, suffixText = '') {
  const plain = (suffixText ? text.replaceAll(suffixText, '') : text).trim()
  return isTorn(plain) ? plain : plain.replaceAll(',', '')
}

export const getNumber = (plainText: string) => toTypedAmount(plainText)?.toNumber() ?? 0

/** What can be left empty is no number while he is still typing it: "12-", "1,5". */
export const isEmptyOrNumber = (plainText: string) => plainText === '' || toTypedAmount(plainText) !== undefined

/** What is wrong with a text; nothing when it will do. A least value also refuses an empty field. */
export function getFieldError(plainText: string, rules: FieldRules): string | undefined {
  const { isRequired, maxTextLength = 0, minValue = 0, maxValue = 0, maxError, minError, emptyError } = rules
  const value = getNumber(plainText)
  const isTooLarge = maxValue > 0 && value > maxValue
  if (minValue > 0) {
    if (isTooLarge) return maxError
    return value < minValue ? (minError ?? maxError) : undefined
  }
  if (plainText === '') return isRequired ? emptyError : undefined
  if (maxTextLength > 0) return plainText.length > maxTextLength ? maxError : undefined
  return isTooLarge ? maxError : undefined
}

import { customDecimalFormatter, type TextFormatter, withoutBlanksAndHyphens } from '../../ui/fields/text-formatters'

const isDecimal = (text: string) => /^[\d,]*\.?\d*%?$/.test(text)

/** A point too many, or a letter, would make the number 0. */
const onlyNumbers: TextFormatter = (old, edited) => (isDecimal(edited.text) ? edited : old)

/** For a rate or a percentage: at most two decimals. */
export const decimalFormatters = [customDecimalFormatter(2), withoutBlanksAndHyphens, onlyNumbers]

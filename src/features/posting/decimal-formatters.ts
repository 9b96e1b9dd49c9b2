import { atMost, customDecimalFormatter, type TextFormatter, without } from '../../ui/fields/text-formatters'

/** Any other edit is refused: "10-15" must not become 1015. */
const onlyOneNumber: TextFormatter = (old, edited) => (/^\s*-?[\d,]*\.?\d*\s*$/.test(edited.text) ? edited : old)

/** For a rate or a weight, also one that was copied with its commas: at most two decimals, and so many characters. */
export const getDecimalFormatters = (length: number) => [
  customDecimalFormatter(2),
  onlyOneNumber,
  without(/[\s,-]/g),
  atMost(length),
]

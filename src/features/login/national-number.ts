import type { TextFormatter } from '../../ui/text-formatters'

const digits = 10

/**
 * Takes the ten digits of a mobile number. One that comes whole, from the phone's suggestions or a paste, may begin
 * with the country's code or a zero.
 */
export const nationalNumber: TextFormatter = (old, { text, caret }) => {
  const typed = text.replace(/\D/g, '')
  const [, national] = /^(?:91|0)([6-9]\d{9})$/.exec(typed) ?? []
  if (national) return { text: national, caret: digits }
  if (typed.length > digits && old.text.length === digits) return old
  return { text: typed.slice(0, digits), caret: Math.min(digits, text.slice(0, caret).replace(/\D/g, '').length) }
}

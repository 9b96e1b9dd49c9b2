import { digitsOnly, type TextFormatter } from '../../ui/fields/text-formatters'

/** Takes that many digits. A pasted text that holds more is cut; once all are there, a further one is refused. */
export const digits =
  (count: number): TextFormatter =>
  (old, edited) => {
    const { text, caret } = digitsOnly(old, edited)
    if (text.length > count && old.text.length === count) return old
    return { text: text.slice(0, count), caret: Math.min(count, caret) }
  }

const mobileNumber = digits(10)

/**
 * Takes the ten digits of a mobile number. One that comes whole, from the phone's suggestions or a paste, may begin
 * with the country's code or a zero.
 */
export const nationalNumber: TextFormatter = (old, edited) => {
  const [, national] = /^(?:91|0)([6-9]\d{9})$/.exec(digitsOnly(old, edited).text) ?? []
  return national ? { text: national, caret: national.length } : mobileNumber(old, edited)
}

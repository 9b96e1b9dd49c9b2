const isDigit = (code: number) => /\p{Nd}/u.test(String.fromCodePoint(code))

/** Unicode lists the digits of every script together, from 0 to 9: how many stand before one tells its value. */
function digitValue(digit: string) {
  const code = digit.codePointAt(0)!
  let value = 0
  while (isDigit(code - value - 1)) value++
  return String(value % 10)
}

/** १२५० becomes 1250, without the unseen marks that phones copy with numbers; all else stays. */
export const toLatinDigits = (text: string) =>
  /[^ -~]/.test(text) ? text.replace(/\p{Cf}/gu, '').replace(/(?!\d)\p{Nd}/gu, digitValue) : text

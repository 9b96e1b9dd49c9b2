type AccountNumber = string | null | undefined

/** 1234-XXXX-XXXX-9012; of a short number 12-XXXX-45. */
export function formatAccountNumber(number: AccountNumber): string {
  if (!number?.trim()) return ''
  if (number.length < 4) return number
  const [shown, hidden] = number.length < 8 ? [2, '-XXXX-'] : [4, '-XXXX-XXXX-']
  return number.slice(0, shown) + hidden + number.slice(-shown)
}

/** As redemptions show it: 1234XXXXXXXX9012; of a short number only the end, of a very short one nothing. */
export function maskAccountNumber(number: AccountNumber): string {
  if (!number?.trim()) return ''
  return `${number.length < 8 ? 'XXXX' : number.slice(0, 4)}XXXXXXXX${number.length < 4 ? 'XXXX' : number.slice(-4)}`
}

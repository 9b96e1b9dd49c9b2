/** A colour as the back end writes it, "#RRGGBB" or "AARRGGBB", for CSS; anything unreadable gives the absent one. */
export function toColor(text: string | null | undefined, absent = '#198548'): string {
  const digits = (text ?? '').replaceAll('#', '')
  if (!/^([\da-f]{2})?[\da-f]{6}$/i.test(digits)) return absent
  const alpha = digits.slice(0, -6)
  return `#${digits.slice(-6)}${alpha}`
}

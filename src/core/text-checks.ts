type Text = string | null | undefined

const check = (pattern: RegExp) => (text: Text) => pattern.test(text ?? '')

const containNumber = check(/[0-9]/)
export const containSpecialChars = check(/[!@#$%&*()_+=|<>?{}[\]~-]/)
/** What a name may not hold. Full stop, comma and apostrophe are no special characters. */
export const containSpecialCharsOrNum = (text: Text) => containNumber(text) || containSpecialChars(text)

/** Pictures, and with them the signs between U+2000 and U+3300, such as "₹" and curly quotes. */
export const containEmoji = check(/[\u00a9\u00ae\u2000-\u3300]|[\ud83c-\ud83e][\ud000-\udfff]/)

export const validateEmail = check(
  /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[[0-9]{1,3}(\.[0-9]{1,3}){3}\])|(([a-zA-Z\-0-9]+\.)+[a-zA-Z]{2,}))$/,
)

/** Whether it is written in a script that banks and offices don't read. */
export const hasOtherLetters = (text: string) => /\p{L}/u.test(text.replace(/[a-z]/gi, ''))

/** A name as others look for it: "Raju  Kumar" has one blank. */
export const tidyName = (typed: string) => typed.trim().replace(/\s+/g, ' ')

/** The first letter large, all others small. */
export const capitalize = (text: Text) => (text ? text.charAt(0).toUpperCase() + text.slice(1).toLowerCase() : '')

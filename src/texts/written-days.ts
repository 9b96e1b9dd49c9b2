import { getLocaleCodeExceptHinglish } from './languages'
import { currentLanguage, getOwnString } from './localization'

interface Form {
  month?: 'long' | 'short'
  separator?: string
}

/** With which some languages end a shortened month: "02-ஜன.-2027" would read badly. */
const abbreviationMark = /[.॰ঃ]$/

/** Where browsers don't know the months of a language, they stand among its texts, from January on. */
function nameMonth(day: Date, month: 'long' | 'short') {
  const own = getOwnString(`${month}Months`)
  if (own) return own.split(' ')[day.getMonth()]
  const names = new Intl.DateTimeFormat([getLocaleCodeExceptHinglish(currentLanguage.value), 'en'], { month })
  return names.format(day).replace(abbreviationMark, '')
}

/** 05 March 2026, with the month in the trader's language. */
export const writeDay = (day: Date, { month = 'long', separator = ' ' }: Form = {}) =>
  [String(day.getDate()).padStart(2, '0'), nameMonth(day, month), day.getFullYear()].join(separator)

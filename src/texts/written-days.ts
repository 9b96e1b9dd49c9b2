import { formattedDateFromDateTime } from '../core/dates'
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
  if (own) return own.split(' ')[Number(formattedDateFromDateTime(day, 'MM')) - 1]
  const languages = [getLocaleCodeExceptHinglish(currentLanguage.value), 'en']
  const names = new Intl.DateTimeFormat(languages, { month, timeZone: 'Asia/Kolkata' })
  return names.format(day).replace(abbreviationMark, '')
}

/** 05 March 2026, with the month in the trader's language. */
export const writeDay = (day: Date, { month = 'long', separator = ' ' }: Form = {}) =>
  [formattedDateFromDateTime(day, 'dd'), nameMonth(day, month), formattedDateFromDateTime(day, 'yyyy')].join(separator)

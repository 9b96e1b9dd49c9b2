import { getLocaleCodeExceptHinglish } from './languages'
import { currentLanguage } from './localization'

interface Form {
  month?: 'long' | 'short'
  separator?: string
}

/** 05 March 2026, with the month in the trader's language. */
export function writeDay(day: Date, { month = 'long', separator = ' ' }: Form = {}) {
  const languages = [getLocaleCodeExceptHinglish(currentLanguage.value), 'en']
  const name = new Intl.DateTimeFormat(languages, { month }).format(day)
  return [String(day.getDate()).padStart(2, '0'), name, day.getFullYear()].join(separator)
}

/** The languages of the app with their English names. `hr` is Hinglish: Hindi in Latin letters. */
export const languageNames = {
  hi: 'Hindi',
  en: 'English',
  mr: 'Marathi',
  ta: 'Tamil',
  te: 'Telugu',
  kn: 'Kannada',
  pa: 'Punjabi',
  bn: 'Bengali',
  as: 'Assamese',
  gu: 'Gujarati',
  hr: 'Hinglish',
} as const

export type LanguageCode = keyof typeof languageNames
export type LocaleName = `${LanguageCode}_IN`

export const languageCodes = Object.keys(languageNames) as LanguageCode[]

export const isLanguageCode = (code: unknown): code is LanguageCode => languageCodes.includes(code as LanguageCode)

export const getLanguageNameFromCode = (code: string) => (isLanguageCode(code) ? languageNames[code] : '')

/** What a text says of its language; to a browser `hr` is Croatian. */
export const getLanguageTag = (code: LanguageCode) => (code === 'hr' ? 'hi-Latn' : code)

/** The code under which a browser knows the language for dates. */
export const getLocaleCodeExceptHinglish = (code: LanguageCode) => (code === 'hr' ? 'en' : code)

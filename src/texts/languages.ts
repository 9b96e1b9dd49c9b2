/** The languages of the app in the order in which they are offered, as their speakers write them and in English. */
export const languages = {
  hi: { name: 'Hindi', title: 'हिंदी', letter: 'आ' },
  en: { name: 'English', title: 'English', letter: 'A' },
  /** Hindi in Latin letters. */
  hr: { name: 'Hinglish', title: 'Hinglish', letter: 'आ-A' },
  mr: { name: 'Marathi', title: 'मराठी', letter: 'म' },
  ta: { name: 'Tamil', title: 'தமிழ்', letter: 'அ' },
  te: { name: 'Telugu', title: 'తెలుగు', letter: 'ఆ' },
  kn: { name: 'Kannada', title: 'ಕನ್ನಡ', letter: 'ಆ' },
  pa: { name: 'Punjabi', title: 'ਪੰਜਾਬੀ', letter: 'ੳ' },
  bn: { name: 'Bengali', title: 'বাঙ্গালী', letter: 'অ' },
  as: { name: 'Assamese', title: 'অসমীয়া', letter: 'অ' },
  gu: { name: 'Gujarati', title: 'ગુજરાતી', letter: 'અ' },
} as const

export type LanguageCode = keyof typeof languages
export type LocaleName = `${LanguageCode}_IN`

export const languageCodes = Object.keys(languages) as LanguageCode[]

export const isLanguageCode = (code: unknown): code is LanguageCode => languageCodes.includes(code as LanguageCode)

export const getLanguageNameFromCode = (code: string) => (isLanguageCode(code) ? languages[code].name : '')

/** What a text says of its language; to a browser `hr` is Croatian. */
export const getLanguageTag = (code: LanguageCode) => (code === 'hr' ? 'hi-Latn' : code)

/** The code under which a browser knows the language for dates. */
export const getLocaleCodeExceptHinglish = (code: LanguageCode) => (code === 'hr' ? 'en' : code)

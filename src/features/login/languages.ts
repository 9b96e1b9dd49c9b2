import type { LanguageCode } from '../../texts/languages'

export interface Language {
  code: LanguageCode
  /** In English; the card of the language is found by it. */
  name: string
  /** As its speakers write it. */
  title: string
  letter: string
}

/** In the order in which they are offered. */
export const languages: readonly Language[] = [
  { code: 'hi', name: 'Hindi', title: 'हिंदी', letter: 'आ' },
  { code: 'en', name: 'English', title: 'English', letter: 'A' },
  { code: 'hr', name: 'Hinglish', title: 'Hinglish', letter: 'आ-A' },
  { code: 'mr', name: 'Marathi', title: 'मराठी', letter: 'म' },
  { code: 'ta', name: 'Tamil', title: 'தமிழ்', letter: 'அ' },
  { code: 'te', name: 'Telugu', title: 'తెలుగు', letter: 'ఆ' },
  { code: 'kn', name: 'Kannada', title: 'ಕನ್ನಡ', letter: 'ಆ' },
  { code: 'pa', name: 'Punjabi', title: 'ਪੰਜਾਬੀ', letter: 'ੳ' },
  { code: 'bn', name: 'Bengali', title: 'বাঙ্গালী', letter: 'অ' },
  { code: 'as', name: 'Assamese', title: 'অসমীয়া', letter: 'অ' },
  { code: 'gu', name: 'gujarati', title: 'ગુજરાતી', letter: 'અ' },
]

import { type LanguageCode, languageCodes } from '../../src/texts/languages'

/** In English, Hindi and whatever other languages somebody has written it. */
export type Names = Partial<Readonly<Record<LanguageCode, string>>> & { readonly en: string; readonly hi: string }

/** A name as every service sends it: per language, and one for the languages that it lacks. */
export const nameMap = (names: Names): Record<string, string> => ({
  default_lang: names.en,
  ...Object.fromEntries(languageCodes.flatMap((code) => (names[code] ? [[code, names[code]]] : []))),
})

/** A name in a language or, where it has none there, in English; "" for what has none at all. */
export const nameIn = (names: Names | undefined, language = '') => names?.[language as LanguageCode] ?? names?.en ?? ''

/** Whether it is called so, or something that contains it, in any language. */
export const isCalled = (names: Names, text = '') =>
  languageCodes.some((code) => names[code]?.toLowerCase().includes(text.trim().toLowerCase()))

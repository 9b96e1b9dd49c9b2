export interface Names {
  en: string
  hi: string
}

/** A name as every service sends it: per language, and one for the languages that it lacks. */
export const nameMap = ({ en, hi }: Names) => ({ default_lang: en, en, hi })

/** A name in Hindi or, for every other language, in English; "" for what has none. */
export const nameIn = (names: Names | undefined, language?: string) => (language === 'hi' ? names?.hi : names?.en) ?? ''

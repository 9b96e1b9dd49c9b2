/** A name as every service sends it: per language, and one for the languages that it lacks. */
export const nameMap = ({ en, hi }: { en: string; hi: string }) => ({ default_lang: en, en, hi })

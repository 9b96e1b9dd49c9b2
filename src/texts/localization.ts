import { signal } from '@preact/signals'
import { after } from '../core/after'
import { FileGone } from '../platform/app-code'
import english from './en.json'
import { getLanguageTag, isLanguageCode, type LanguageCode, type LocaleName, languageCodes } from './languages'

export type TextKey = keyof typeof english | 'no_internet'
export type Texts = Readonly<Record<string, string>>
/** Locale name, as in `hi_IN`, to its texts. */
export type Translations = Readonly<Record<string, Texts>>

const files = import.meta.glob<Texts>(['./*.json', '!./en.json'], { import: 'default' })

const builtIn = signal<Translations>({ en_IN: english })
const fromServer = signal<Translations>({})

/** The language in which the app speaks. Whatever has looked up a text is drawn anew when it changes. */
export const currentLanguage = signal<LanguageCode>('hi')

/** The texts that the app itself brings in a language: the file is fetched when the language is first used. */
export async function loadBuiltInTexts(code: LanguageCode): Promise<Texts> {
  const locale: LocaleName = `${code}_IN`
  const held = builtIn.peek()[locale]
  if (held) return held
  const texts = await files[`./${code}.json`]?.()
  if (!texts) return {}
  builtIn.value = { ...builtIn.peek(), [locale]: texts }
  return texts
}

export const Localization = {
  /** The whole table, newly made for each caller. The app itself asks for one language at a time. */
  async keys(): Promise<Record<LocaleName, Record<string, string>>> {
    const tables = await Promise.all(
      languageCodes.map(async (code) => [`${code}_IN`, { ...(await loadBuiltInTexts(code)) }]),
    )
    return Object.fromEntries(tables)
  },
}

/**
 * Lays the server's texts over ours, key by key. They take the place of those that it sent before: what it has withdrawn
 * is ours again.
 */
export function layTranslations(translations: Translations) {
  fromServer.value = translations
}

const own = (texts: Texts | undefined, key: string) => (texts && Object.hasOwn(texts, key) ? texts[key] : undefined)

function lookUp(locale: string, key: string): string | undefined {
  return own(fromServer.value[locale], key) ?? own(builtIn.value[locale], key)
}

/** A text in a language that need not be the current one; the key itself when nobody has a text for it. */
export function getStringIn(code: LanguageCode, key: string): string {
  return (
    lookUp(`${code}_IN`, key) ??
    lookUp(code, key) ??
    lookUp('en_IN', key) ??
    lookUp('en', key) ??
    (key === 'no_internet' ? getStringIn(code, 'noInternetMessage') : key)
  )
}

export const getString = (key: TextKey) => getStringIn(currentLanguage.value, key)

/** A text that only some languages need. */
export const getOwnString = (key: string) => lookUp(`${currentLanguage.value}_IN`, key)

/** For a key that the back end chose. */
export const getServerChosenString = (key: string) => getStringIn(currentLanguage.value, key)

/** The latest choice: a file that comes late doesn't bring its language back. */
let chosen: LanguageCode | undefined

/** Where the file of a language didn't come through, the trader reads English until it does. */
async function loadLater(code: LanguageCode) {
  await after(3000)
  if (chosen !== code) return
  await loadBuiltInTexts(code).catch((error) => {
    if (!(error instanceof FileGone)) void loadLater(code)
  })
}

/** Shows every open page in another language; what was typed stays. Fails when its texts are gone from the server. */
export async function switchLanguage(code: string) {
  if (!isLanguageCode(code)) return
  chosen = code
  await loadBuiltInTexts(code).catch((error) => {
    if (error instanceof FileGone) throw error
    void loadLater(code)
  })
  if (chosen !== code) return
  currentLanguage.value = code
  if (typeof document !== 'undefined') document.documentElement.lang = getLanguageTag(code)
}

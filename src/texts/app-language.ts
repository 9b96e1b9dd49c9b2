import { AppPreferences } from '../core/app-preferences'
import { isJsonMap, onlyTexts, parseJsonMap } from '../core/json-readers'
import { followTopics } from '../platform/push-topics'
import { tellPlainFailure } from './failure-reason'
import { isLanguageCode } from './languages'
import { layTranslations, switchLanguage, type Translations } from './localization'

/** The server's translation document: locale name to text key to text. Anything else in it is no translation. */
export function convertDynamicToMap(document: unknown): Translations {
  const locales = isJsonMap(document) ? Object.entries(document) : []
  return Object.fromEntries(locales.map(([locale, texts]) => [locale, onlyTexts(isJsonMap(texts) ? texts : {})]))
}

/** The server's texts as the last answer brought them. */
const getLocaleStrings = () => convertDynamicToMap(parseJsonMap(AppPreferences.languageStrings))

/** Keeps the server's texts for the next start and lays them over ours. */
export function keepTranslations(translations: Translations) {
  AppPreferences.languageStrings = JSON.stringify(translations)
  layTranslations(translations)
}

/** Shows the app as the trader left it. */
export function fetchLocale() {
  layTranslations(getLocaleStrings())
  return switchLanguage(AppPreferences.languageCode).catch(() => {})
}

function choose(code: string) {
  AppPreferences.languageCode = code
  followTopics()
}

/** Speaks another language from now on. A code that the app doesn't know changes nothing, nor does one without texts. */
export async function changeLanguage(code: string) {
  if (!isLanguageCode(code)) return
  const before = AppPreferences.languageCode
  choose(code)
  await switchLanguage(code).catch(() => {
    choose(before)
    tellPlainFailure()
  })
}

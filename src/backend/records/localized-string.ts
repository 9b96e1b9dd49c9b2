import { type JsonMap, onlyTexts } from '../../core/json-readers'
import { currentLanguage } from '../../texts/localization'

/** A text in several languages by their codes; "default_lang" holds the one for all others. */
export type LocalizedString = Readonly<Record<string, string>>

export const readLocalizedString: (map: JsonMap) => LocalizedString = onlyTexts

/** The text in the app's language, or in another one that is asked for. */
export const getDisplayName = (name: LocalizedString, languageCode: string = currentLanguage.value) =>
  name[languageCode] || name.default_lang || ''

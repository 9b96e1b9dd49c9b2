import { getMapCheckedMap, type JsonMap } from '../../core/json-readers'
import type { Translations } from '../../texts/localization'
import { inside, recordReader, rows, text } from './fields'
import { readLocalizedString } from './localized-string'

export type IntroProgressModel = ReturnType<typeof readIntroProgressModel>

/** A slide that introduces the app. */
export const readIntroProgressModel = recordReader({
  id: text('id'),
  title: text('title'),
  image: text('image'),
  /** IMAGE or LOTTIE. */
  mediaType: text('media_type'),
})

const readTranslations = (locales: JsonMap): Translations =>
  Object.fromEntries(
    Object.keys(locales).map((locale) => [locale, readLocalizedString(getMapCheckedMap(locales, locale))]),
  )

export type LocalizationModel = ReturnType<typeof readLocalizationModel>

/** The texts that the server lays over ours. */
export const readLocalizationModel = recordReader({
  localization: inside('localization', readTranslations),
  intro: rows('intro', readIntroProgressModel),
})

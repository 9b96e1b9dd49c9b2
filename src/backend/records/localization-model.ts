import { convertDynamicToMap } from '../../texts/app-language'
import { inside, recordReader, rows, text } from './fields'

export type IntroProgressModel = ReturnType<typeof readIntroProgressModel>

/** A slide that introduces the app. */
const readIntroProgressModel = recordReader({
  id: text('id'),
  title: text('title'),
  image: text('image'),
  /** IMAGE or LOTTIE. */
  mediaType: text('media_type'),
})

export type LocalizationModel = ReturnType<typeof readLocalizationModel>

/** The texts that the server lays over ours. */
export const readLocalizationModel = recordReader({
  localization: inside('localization', convertDynamicToMap),
  intro: rows('intro', readIntroProgressModel),
})

import { signal } from '@preact/signals'
import { showToast } from '../core/messages'
import { getString, type Translations } from '../texts/localization'
import type { IntroProgressModel } from './records/localization-model'
import { getLocalizationData } from './rest-client/configuration'

/** The slides that introduce the app to somebody new. They travel with the translations. */
export const introSlides = signal<readonly IntroProgressModel[]>([])

/** Only the first two, so that the introduction begins with its pictures. */
function preloadPictures(slides: readonly IntroProgressModel[]) {
  for (const { image, mediaType } of slides.slice(0, 2)) if (mediaType === 'IMAGE') new Image().src = image
}

let latestLanguage = ''

/** What the server lays over our texts in a language; nothing when it can't be had: ours stay. */
export async function fetchTranslations(languageCode: string): Promise<Translations | undefined> {
  latestLanguage = languageCode
  const outcome = await getLocalizationData(languageCode)
  if (outcome.status === 'refused') showToast(getString('somethingWentWrong'))
  if (outcome.status !== 'done') return undefined
  if (languageCode === latestLanguage) {
    introSlides.value = outcome.value.intro
    preloadPictures(outcome.value.intro)
  }
  return outcome.value.localization
}

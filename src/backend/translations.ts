import { Loading } from '../core/loading/loading'
import type { Outcome } from '../core/outcome'
import { keepTranslations } from '../texts/app-language'
import { tellFailure } from '../texts/failure-reason'
import type { IntroProgressModel, LocalizationModel } from './records/localization-model'
import { getTranslations } from './rest-client/configuration'

type Answer = Promise<Outcome<LocalizationModel>>

/** Fetches the server's texts and slides in a language, without using them yet. */
export async function fetchTranslations(languageCode: string): Answer {
  const outcome = await getTranslations(languageCode)
  if (outcome.status === 'refused') tellFailure(outcome)
  return outcome
}

/** Only the first two, so that the introduction begins with its pictures. */
function preloadPictures(slides: readonly IntroProgressModel[]) {
  for (const { image, mediaType } of slides.slice(0, 2)) if (mediaType === 'IMAGE') new Image().src = image
}

/**
 * The slides that introduce the app to somebody new. With them travel the texts that the server lays over ours: they
 * are laid when the slides are there.
 */
class Introduction extends Loading<readonly IntroProgressModel[]> {
  private languageCode = ''

  /** For the language that the app speaks from now on. `answer`: the request, if the language picker has begun it. */
  readonly load = (languageCode: string, answer?: Answer) => {
    this.languageCode = languageCode
    return this.ask(
      () => answer ?? fetchTranslations(languageCode),
      ({ intro, localization }) => {
        this.value.value = intro
        preloadPictures(intro)
        keepTranslations(localization)
      },
    )
  }

  readonly retry = () => this.load(this.languageCode)
}

export const introduction = new Introduction([])

import { type Signal, signal } from '@preact/signals'
import { fetchTranslations, introSlides } from '../../backend/translations'
import { after } from '../../core/after'
import { keepTranslations } from '../../texts/app-language'
import type { LanguageCode } from '../../texts/languages'
import { getStringIn, loadBuiltInTexts, type TextKey } from '../../texts/localization'

/** For this long a choice waits for the server's texts and slides; the app's own texts are there at once. */
const patience = 3000

/** The language that a trader is about to choose. */
export class LanguagePickerController {
  readonly selected: Signal<LanguageCode>
  /** The picker speaks the chosen language as soon as the texts are there, before the choice is confirmed. */
  private readonly spoken: Signal<LanguageCode>
  private fetched: Promise<unknown> = Promise.resolve()

  constructor(private readonly oldLang: LanguageCode) {
    this.selected = signal(oldLang)
    this.spoken = signal(oldLang)
  }

  /** The introduction's slides come with the translations; without them the start has received neither. */
  fetchMissing() {
    if (introSlides.peek().length === 0) this.fetch(this.oldLang)
  }

  getString(key: TextKey) {
    return getStringIn(this.spoken.value, key)
  }

  readonly select = async (code: LanguageCode) => {
    if (code === this.selected.peek()) return
    this.selected.value = code
    this.fetch(code)
    await loadBuiltInTexts(code).catch(() => undefined)
    if (this.selected.peek() === code) this.spoken.value = code
  }

  /** Done when what the server has for the chosen language is there, or when it takes too long. */
  readonly settle = () => Promise.race([this.fetched, after(patience)])

  /** One after the other, so that the slides are those of the latest choice. */
  private fetch(code: LanguageCode) {
    this.fetched = this.fetched.then(async () => {
      if (this.selected.peek() !== code) return
      const translations = await fetchTranslations(code)
      if (translations) keepTranslations(translations)
    })
  }
}

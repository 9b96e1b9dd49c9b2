import { type Signal, signal } from '@preact/signals'
import { fetchTranslations, introduction } from '../../backend/translations'
import { after } from '../../core/after'
import type { LanguageCode } from '../../texts/languages'
import { getStringIn, loadBuiltInTexts, type TextKey, type Texts } from '../../texts/localization'

/** For this long a choice waits for the server's texts and slides; the app's own texts are there at once. */
const patience = 3000

/** The language that a trader is about to choose. Until he has confirmed it, only the picker itself speaks it. */
export class LanguagePickerController {
  readonly selected: Signal<LanguageCode>
  readonly spoken: Signal<LanguageCode>
  /** What the server has for the selected language, once another one than before is selected. */
  private answer?: ReturnType<typeof fetchTranslations>
  private readonly serverTexts = signal<Texts>({})

  constructor(private readonly oldLang: LanguageCode) {
    this.selected = signal(oldLang)
    this.spoken = signal(oldLang)
  }

  /** The introduction comes with the texts of its language; without a network the start has received neither. */
  fetchMissing() {
    if (introduction.state.peek() !== 'ready' && !introduction.isLoading.peek()) void introduction.load(this.oldLang)
  }

  getString(key: TextKey) {
    return this.serverTexts.value[key] ?? getStringIn(this.spoken.value, key)
  }

  readonly select = async (code: LanguageCode) => {
    if (code === this.selected.peek()) return
    this.selected.value = code
    const answer = fetchTranslations(code)
    this.answer = answer
    await loadBuiltInTexts(code).catch(() => undefined)
    if (this.answer !== answer) return
    this.spoken.value = code
    this.serverTexts.value = {}
    const outcome = await answer
    if (this.answer === answer && outcome.status === 'done')
      this.serverTexts.value = outcome.value.localization[`${code}_IN`] ?? {}
  }

  /** The choice counts everywhere. Done when what the server has for it is there, or when that takes too long. */
  readonly settle = async () => {
    if (this.answer) await Promise.race([introduction.load(this.selected.peek(), this.answer), after(patience)])
  }
}

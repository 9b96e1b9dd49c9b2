import { changeLanguage } from '../texts/app-language'
import type { LanguageCode } from '../texts/languages'
import { currentLanguage } from '../texts/localization'
import { LazyScreen, type ScreenLoader } from './lazy-screen'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

export interface LanguagePickerProps {
  oldLang: LanguageCode
  /** At the first start it greets the trader; later it is a page of its own or a sheet. */
  look: 'firstStart' | 'page' | 'sheet'
  /** Where it was opened, as the events name it. */
  screen: string
  /** Without it the picker closes with the code. */
  onLanguageSelected?: (code: LanguageCode) => void
}

const loadPicker = () => import('../features/login/language-picker').then(({ LanguagePicker }) => LanguagePicker)

/** The list of languages as a page. Gives the code that was chosen, or nothing; the opener changes the language. */
export const languagePickerIntent = () =>
  openScreen<LanguageCode, LanguagePickerProps>(loadPicker, {
    oldLang: currentLanguage.peek(),
    look: 'page',
    screen: 'profile',
  }).closed

/** The same as a sheet, from the tool bar of a screen before the home screen: the app speaks the chosen language. */
export async function languageSheetIntent(screen: string) {
  const props: LanguagePickerProps = { oldLang: currentLanguage.peek(), look: 'sheet', screen }
  const sheet = pageStack.open<LanguageCode>(
    <div class="h-[85dvh]">
      <LazyScreen load={loadPicker as ScreenLoader<object>} props={props} />
    </div>,
    { kind: 'sheet' },
  )
  const code = await sheet.closed
  if (code) await changeLanguage(code)
  return code
}

import { AppPreferences } from '../../core/app-preferences'
import { openFirstScreen } from '../../navigation/start-intents'
import { changeLanguage } from '../../texts/app-language'
import type { LanguageCode } from '../../texts/languages'
import { currentLanguage } from '../../texts/localization'
import { LanguagePickerWidget } from './language-picker-widget'

async function goOnIn(code: LanguageCode) {
  await changeLanguage(code)
  AppPreferences.isLanguageSelected = true
  openFirstScreen('intro')
}

/** The first page that a new trader sees. */
export const LanguageScreen = () => (
  <LanguagePickerWidget
    oldLang={currentLanguage.peek()}
    look="firstStart"
    screen="onboarding"
    onLanguageSelected={goOnIn}
  />
)

/*
 * Shows the language picker on a first start and goes on to the introduction in the confirmed
 * language.
 */
import { AppPreferences } from '../../core/app-preferences'
import { openFirstScreen } from '../../navigation/start-intents'
import { changeLanguage } from '../../texts/app-language'
import type { LanguageCode } from '../../texts/languages'
import { currentLanguage } from '../../texts/localization'
import { LanguagePicker } from './language-picker'

async function goOnIn(code: LanguageCode) {
  // Has to finish first: if it throws, the language is not marked as selected and the introduction
  // does not open.
  await changeLanguage(code)
  AppPreferences.isLanguageSelected = true
  openFirstScreen('intro')
}

/** The first page that a new trader sees. */
export const LanguageScreen = () => (
  <LanguagePicker oldLang={currentLanguage.peek()} look="firstStart" screen="onboarding" onLanguageSelected={goOnIn} />
)

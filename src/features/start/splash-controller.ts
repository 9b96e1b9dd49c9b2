import { copyGlobalConfigToPreferences } from '../../backend/records/copy-to-preferences'
import { GenericConfigController, readGenericConfig } from '../../backend/records/generic-config-controller'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getGlobalConfigData, restoreUserConfigData } from '../../backend/rest-client/configuration'
import { introduction } from '../../backend/translations'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { readDocument } from '../../core/document-store'
import type { JsonMap } from '../../core/json-readers'
import { takeStartLink } from '../../core/start-link'
import { renewStartPrompts } from '../../core/start-prompts'
import { isLoginLink, keepLink, waitingLink } from '../../navigation/deep-link'
import type { FirstScreen } from '../../navigation/start-intents'
import { fetchRemoteConfig, getRemoteDocument } from '../../platform/remote-config'
import { changeLanguage } from '../../texts/app-language'
import { isLanguageCode } from '../../texts/languages'

/** Brings the app from nothing to the screen on which this trader goes on. */
export class SplashController {
  /** The link that signs a trader in, when one has opened the app. */
  loginLink = ''

  /** The operator's notice that the app is closed for a while; nothing when it is open. */
  maintenance: JsonMap | undefined

  /** What the last start left, so that the first screens have something to show. */
  restore() {
    UserConfigSingleton.userData.value = restoreUserConfigData()
    UserProfileSingleton.userData.value = readUserProfileData(readDocument('userSelfDataKeyGet'))
  }

  /** Asks for everything at once; each answer is used when it comes, also after the splash has gone. */
  async load() {
    renewStartPrompts()
    AppPreferences.isDeviceInfoUpdatedToServer = false
    AppPreferences.openFirstTimeForSecurityConfig = true
    const translations = introduction.load(AppPreferences.languageCode)
    if (isOnline.peek()) await Promise.all([this.loadGlobalConfig(), this.loadRemoteConfig(), translations])
  }

  /** A login link is taken here; any other waits for the home screen, until a newer one comes. */
  async takeLink() {
    const startLink = takeStartLink()
    if (startLink) keepLink(startLink)
    const link = waitingLink.peek()
    if (!link || !isLoginLink(link)) return
    waitingLink.value = undefined
    this.loginLink = link.link
    const language = new URLSearchParams(link.link.replace(/^[^?]*/, '')).get('hl')
    if (!isLanguageCode(language)) return
    await changeLanguage(language)
    AppPreferences.isLanguageSelected = true
  }

  get firstScreen(): FirstScreen {
    if (AppPreferences.isUserRegistered) return 'home'
    if (AppPreferences.apiToken && AppPreferences.userId) return 'onboarding'
    if (this.loginLink) return 'login'
    return AppPreferences.isLanguageSelected ? 'intro' : 'language'
  }

  private async loadGlobalConfig() {
    const outcome = await getGlobalConfigData()
    if (outcome.status === 'done') copyGlobalConfigToPreferences(outcome.value)
  }

  private async loadRemoteConfig() {
    await fetchRemoteConfig()
    const notice = getRemoteDocument('app_maintenance')
    if (notice?.active === true) this.maintenance = notice
    const pictures = getRemoteDocument('generic_config')
    if (pictures) GenericConfigController.config.value = readGenericConfig(pictures)
  }
}

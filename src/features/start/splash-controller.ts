import { copyGlobalConfigToPreferences } from '../../backend/records/copy-to-preferences'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getGlobalConfig, restoreUserConfig } from '../../backend/rest-client/configuration'
import { introduction } from '../../backend/translations'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { readDocument } from '../../core/document-store'
import { findCopyKeys } from '../../core/forms/open-forms'
import type { JsonMap } from '../../core/json-readers'
import { takeStartLink } from '../../core/start-link'
import { renewStartPrompts } from '../../core/start-prompts'
import { isLoginLink, keepLink, waitingLinks } from '../../navigation/deep-link'
import type { FirstScreen } from '../../navigation/start-intents'
import { isConnected } from '../../platform/connection'
import { fetchRemoteConfig, maintenanceNotice } from '../../platform/remote-config'
import { changeLanguage } from '../../texts/app-language'
import { isLanguageCode } from '../../texts/languages'
import { waitBehindMark } from './splash-time'

/** Brings the app from nothing to the screen on which this trader goes on. */
export class SplashController {
  /** At which somebody was when the phone threw the page away: he was looking for the message. */
  codeStep: JsonMap | undefined

  private firstTry: Promise<void> | undefined
  private isSettled = false

  /** `loginLink` signs a trader in, when such a link has opened the app: at this start or at an earlier one. */
  constructor(public loginLink = '') {}

  /** What the last start left, so that the first screens have something to show. */
  restore() {
    UserConfigSingleton.userData.value = restoreUserConfig()
    UserProfileSingleton.userData.value = readUserProfileData(readDocument('userSelfDataKeyGet'))
  }

  /** Asks for everything at once; each answer is used when it comes, also after the splash has gone. */
  async load() {
    renewStartPrompts()
    AppPreferences.isDeviceInfoUpdatedToServer = false
    AppPreferences.openFirstTimeForSecurityConfig = true
    const translations = introduction.load(AppPreferences.languageCode)
    this.firstTry = this.loadRemoteConfig()
    if (isOnline.peek()) await Promise.all([this.loadGlobalConfig(), this.firstTry, translations])
  }

  /** Until the operator's settings are there: on a bad line long after the splash. */
  async untilSettled() {
    await this.firstTry
    for (let pause = 5000; !this.isSettled; pause *= 2) {
      await after(pause)
      await this.loadRemoteConfig()
    }
  }

  /** What keeps him out. A notice of an earlier start does so where the newer settings could come, but haven't. */
  async findMaintenance(): Promise<JsonMap | undefined> {
    const notice = maintenanceNotice.peek()
    return notice && (this.isSettled || (await isConnected())) ? notice : undefined
  }

  /** A login link is taken here; any other waits for the home screen. */
  async takeLink() {
    if (findCopyKeys().length > 0)
      this.codeStep = await import('../../core/forms/kept-forms').then(
        ({ takeContent }) => takeContent('code'),
        () => undefined,
      )
    const startLink = takeStartLink()
    if (startLink) keepLink(startLink)
    const link = waitingLinks.peek().findLast(isLoginLink)
    if (!link) return
    waitingLinks.value = waitingLinks.peek().filter((other) => !isLoginLink(other))
    this.loginLink = link.link
    const language = new URLSearchParams(link.link.replace(/^[^?]*/, '')).get('hl')
    if (!isLanguageCode(language)) return
    await waitBehindMark(changeLanguage(language))
    AppPreferences.isLanguageSelected = true
  }

  get firstScreen(): FirstScreen {
    if (AppPreferences.isUserRegistered) return 'home'
    if (AppPreferences.apiToken && AppPreferences.userId) return 'onboarding'
    if (this.loginLink || this.codeStep) return 'login'
    return AppPreferences.isLanguageSelected ? 'intro' : 'language'
  }

  private async loadGlobalConfig() {
    const outcome = await getGlobalConfig()
    if (outcome.status === 'done') copyGlobalConfigToPreferences(outcome.value)
  }

  private async loadRemoteConfig() {
    this.isSettled = await fetchRemoteConfig()
  }
}

// A logout must empty these even when nothing has used them since the start.
import '../../backend/database/database-helper'
import '../../core/once/sent-wishes'
import { AppPreferences, onSignInElsewhere } from '../../core/app-preferences'
import { AppSecretConfig } from '../../core/app-secret-config'
import { showSnackBar, showToast } from '../../core/messages'
import { sessionExpired, signedOut } from '../../core/session'
import { startLink } from '../../core/start-link'
import { keepLink } from '../../navigation/deep-link'
import '../../navigation/newer-version'
import { startAnalyticsSession } from '../../platform/analytics'
import { updateNews } from '../../platform/app-update'
import { nameTraderToAttribution } from '../../platform/attribution'
import { startCrashReporter } from '../../platform/crash-reporter'
import { downloadNews } from '../../platform/download-news'
import { notificationTapped } from '../../platform/notifications'
import { fetchLocale } from '../../texts/app-language'
import { getString } from '../../texts/localization'
import { keepInvitation } from './keep-invitation'
import { splashScreenIntent } from './splash-screen'
import { waitBehindMark } from './splash-time'

/** Brings the app up in its fixed order and opens the splash. */
export async function startUp() {
  startCrashReporter()
  AppPreferences.isInternalTesting = false
  AppPreferences.referralPrefix = AppSecretConfig.values.referralPrefix || location.origin
  keepInvitation(startLink)
  nameTraderToAttribution()
  startAnalyticsSession()
  updateNews.listen((key) => showToast(getString(key)))
  // Each message takes the place of the one before.
  downloadNews.listen((key) => showToast(getString(key), { showAsSnackBar: false }))
  notificationTapped.listen(keepLink)
  signedOut.listen(() => splashScreenIntent())
  // He is in the middle of something else, and may not look at once.
  sessionExpired.listen(() => showSnackBar(getString('signInAgain'), 10))
  // Whatever this tab still holds belongs to a session that is over.
  onSignInElsewhere(() => location.reload())
  await waitBehindMark(fetchLocale())
  splashScreenIntent()
}

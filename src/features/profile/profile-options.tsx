/*
 * Builds the rows of the profile page: the account, support and policies, each row with its texts,
 * its icon and what a tap does. Account and support rows are made by functions that read the
 * preferences at the call, so a row switched on or off shows at the next one; the policy rows are
 * a constant made when the module loads. Taps that need a connection go through `online`, which
 * tells the trader when there is none and otherwise runs the action. The same wrapper serves other
 * profile screens.
 */
import {
  BadgeIndianRupee,
  CircleHelp,
  Gift,
  IdCard,
  Landmark,
  Languages,
  LogOut,
  MessageCircle,
  Phone,
  ScrollText,
  ShieldCheck,
  Star,
} from 'lucide-preact'
import { loadOwnConfig } from '../../backend/own-config'
import { ownProfile } from '../../backend/own-profile'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import { AppPreferences } from '../../core/app-preferences'
import { AppSecretConfig } from '../../core/app-secret-config'
import { endChange } from '../../core/loading/changes'
import { bankAccountDetailsIntent } from '../../navigation/bank-intents'
import { ratingFeedbackIntent } from '../../navigation/feedback-intents'
import { checkKycStatus } from '../../navigation/kyc-intents'
import { languagePickerIntent } from '../../navigation/language-intents'
import { referralScreenIntent } from '../../navigation/referral-intents'
import { webViewIntent } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { launchPhoneIntent, launchURL } from '../../platform/launchers'
import { changeLanguage } from '../../texts/app-language'
import { type OfflineText, tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { openSheet } from '../../ui/overlays/open-overlay'
import { LogOutSheet } from './logout-sheet'
import type { Option } from './profile-menu'

const source = { screen: 'profile' }

/** Without a connection the tap only says so. */
export const online = (act: () => unknown, offlineText?: OfflineText) => () => tellIfOffline(offlineText) || act()

/** What the back end writes comes in the new language too. */
async function chooseLanguage() {
  // No code means that he left the picker, and everything stays as it was.
  const code = await languagePickerIntent()
  if (!code) return
  // Has to be finished before the reloads start, or they could still ask for texts in the old
  // language. The reloads themselves aren't awaited: they run side by side while he goes on.
  await changeLanguage(code)
  endChange()
  void loadOwnConfig()
  void ownProfile.reload()
}

function openKyc() {
  sendGlobalEvent('app_kyc', 'CLICK', source)
  return checkKycStatus('profile')
}

function rate() {
  sendGlobalEvent('app_feedback', 'CLICK', source)
  ratingFeedbackIntent(source)
}

/** Nobody is asked for what he has sent. */
function getKycNews({ kyc, dataUploadCompleted }: UserProfileData): TextKey {
  // An approved KYC counts whatever the upload flag says. A pending one counts as received only
  // once the upload is complete; pending with papers still to come asks for them again. The edit
  // form locks the names under the same conditions.
  if (kyc === 'APPROVED') return 'kyc_successful'
  return kyc === 'PENDING' && dataUploadCompleted ? 'kyc_details_recieved_zorvi' : 'needKyc'
}

/** What belongs to the trader's account. The page itself knows how his lock stands. */
export const getAccountOptions = (profile: UserProfileData, lock: Option): readonly Option[] => {
  // The operator's switches become `isShown` and `isNew` below. A row without `isShown` is shown,
  // as the menu takes a missing value for true; only false hides it.
  const { referEarnVisible, referEarnNew, cashBackVisible, cashBackNew } = AppPreferences
  return [
    {
      icon: Languages,
      title: 'selectPreferredLanguage',
      subtitle: 'selectYourPreferredLanguage',
      id: 'optionChangeLanguage',
      onTap: online(chooseLanguage, 'offline_message'),
    },
    { icon: IdCard, title: 'labelKyc', subtitle: getKycNews(profile), id: 'optionKyc', onTap: openKyc },
    {
      icon: Landmark,
      title: 'bankDetails',
      subtitle: 'bankAccountsSubText',
      id: 'optionBankDetails',
      onTap: online(() => bankAccountDetailsIntent()),
    },
    {
      icon: Gift,
      title: 'refer_and_earn',
      subtitle: 'invite_friends_and_earn_cash',
      id: 'optionReferAndEarn',
      isShown: referEarnVisible,
      isNew: referEarnNew,
      onTap: online(() => referralScreenIntent('profile')),
    },
    {
      icon: BadgeIndianRupee,
      title: 'textCashbackEarnings',
      subtitle: 'textEarnCashbackTransactions',
      id: 'optionCashbackEarnings',
      isShown: cashBackVisible,
      isNew: cashBackNew,
      onTap: online(() => referralScreenIntent('CashBack')),
    },
    lock,
    { icon: Star, title: 'feedbackRating', subtitle: 'likeOurApp', id: 'optionFeedbackRating', onTap: online(rate) },
  ]
}

/**
 * The link is read again at the tap, so it is the current one even if the rows were made earlier.
 */
function chat() {
  sendGlobalEvent('app_help_popup_action', 'CLICK', { ...source, action: 'whatsapp' })
  launchURL(AppPreferences.whatsAppLink)
}

function call() {
  // Read once, so that the number reported and the number dialled are the same. A phone call needs
  // no internet, which is why this row doesn't go through `online`.
  const { helpNumber } = AppPreferences
  sendGlobalEvent('app_help_popup_action', 'CLICK', { ...source, action: 'call', helpline_no: helpNumber })
  launchPhoneIntent(helpNumber)
}

/** Where the trader finds an answer. */
export const getSupportOptions = (): readonly Option[] => {
  // Chat needs two things: the operator's switch and a link. With the switch on and an empty link
  // the row is hidden, as a tap would have nowhere to go.
  const { faqVisible, faqNew, chatUsVisible, chatUsNew, callUsVisible, callUsNew, whatsAppLink } = AppPreferences
  return [
    {
      icon: CircleHelp,
      title: 'textFAQs',
      subtitle: 'textFrequentlyAskedQuestions',
      id: 'optionFAQs',
      isShown: faqVisible,
      isNew: faqNew,
      onTap: online(() => webViewIntent(undefined, AppSecretConfig.values.faqUrl)),
    },
    {
      icon: MessageCircle,
      title: 'textChatWithUs',
      subtitle: 'textIfHaveQuery',
      id: 'optionChatWithUs',
      isShown: chatUsVisible && whatsAppLink !== '',
      isNew: chatUsNew,
      onTap: online(chat),
    },
    {
      icon: Phone,
      title: 'textCallUs',
      subtitle: 'textTalkToOurTeam',
      id: 'optionCallUs',
      isShown: callUsVisible,
      isNew: callUsNew,
      onTap: call,
    },
  ]
}

/**
 * Makes the tap handler for a page of text. The title is looked up at the tap and so comes in the
 * language of that moment, though the rows are made only once. One name gives two events:
 * "app_profile_tnc" for the tap and "app_profile_tnc_screen" for the page.
 */
const readPage = (title: TextKey, address: string, event: string) =>
  online(() => {
    sendGlobalEvent(event, 'CLICK')
    webViewIntent(getString(title), address)
    sendGlobalEvent(`${event}_screen`, 'PAGE_LOAD')
  })

/**
 * Read once when the module loads, so the configuration has to be filled by then; a later change
 * doesn't reach these two rows. The address of the FAQs, in contrast, is read at the tap.
 */
const { privacyUrl, termsUrl } = AppSecretConfig.values

/** What was agreed upon, and the way out. */
export const policyOptions: readonly Option[] = [
  {
    icon: ShieldCheck,
    title: 'textPrivacyPolicy',
    id: 'optionPrivacyPolicy',
    onTap: readPage('textPrivacyPolicy', privacyUrl, 'app_profile_privacy_policy'),
  },
  {
    icon: ScrollText,
    title: 'textTermsConditions',
    id: 'optionTermAndCondition',
    onTap: readPage('textTermsConditions', termsUrl, 'app_profile_tnc'),
  },
  {
    icon: LogOut,
    title: 'buttonTextLogout',
    id: 'tvLogOut',
    // Only opens the question; the session ends in the sheet, after a yes. It doesn't ask for a
    // connection, so the sheet opens offline too.
    onTap: () => {
      sendGlobalEvent('app_profile_logout', 'CLICK')
      openSheet(<LogOutSheet />)
    },
  },
]

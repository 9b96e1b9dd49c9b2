import { preferencesStore } from './preferences-store'

interface Setting<Value> {
  key: string
  absent: Value
  fits: (value: unknown) => boolean
}

const kind =
  <Value>(name: string) =>
  <Absent extends Value | null>(key: string, absent: Absent): Setting<Value | Absent> => ({
    key,
    absent,
    fits: (value) => typeof value === name,
  })

const text = kind<string>('string')
const whole = kind<number>('number')
const flag = kind<boolean>('boolean')
const texts = (key: string): Setting<readonly string[]> => ({ key, absent: [], fits: Array.isArray })

/** What belongs to the phone, or came with the link that led to the app: it stays when another trader signs in. */
const deviceSettings = {
  languageCode: text('languageCode', 'hi'),
  isLanguageSelected: flag('languageSelected', false),
  /** The server's texts of the last start, as JSON. */
  languageStrings: text('language_data', ''),
  isInternalTesting: flag('isInternalTesting', false),
  referralPrefix: text('firebaseReferralPrefix', ''),
  uuid: text('uuid_key', ''),
  deviceName: text('device_name', ''),
  packageName: text('package_name', ''),
  systemVersion: text('system_version', ''),
  fcmId: text('fcm_id_key', ''),
  advertisingId: text('Advertising_ID', null),
  isDeviceInfoUpdatedToServer: flag('Device_info_updated', null),
  sessionId: text('session_id', null),
  funnel: text('funnel', null),
  acquisitionSource: text('BRANCH_ACQUISITION_SOURCE', ''),
  /** A link that waits for the home screen, as JSON. */
  deepLinkObject: text('DEEP_LINK_OBJECT', null),
  moEngageFlag: flag('MoEngageFLAG', false),
  isTrueCallerEnabled: flag('TRUECALLER_ENABLE', false),
  isUserReferThroughLink: flag('FIREBASE_REFER', false),
  referredByCode: text('USER_REFERRED_BY_CODE', ''),
  /** The id of the trader who was invited, where his session has expired before his inviter was told. */
  invitedUserId: text('invited_user_id', ''),
  isOnBoardingSearchEnabled: flag('on_boarding_voice_search', false),
  whatsAppLink: text('whatsAppLink', ''),
  helpContactNumber: text('helpContact', ''),
  creditHelpContactNumber: text('creditHelpContact', ''),
  remindViaWhatsApp: text('RemindViaWhatsApp', ''),
  referViaWhatsApp: text('ReferViaWhatsApp', ''),
  postSellCommodityInBetween: text('postSellCommoditiesInBetween', 'false'),
  paymentsListWithShare: text('paymentsListWithShare', ''),
  useNetworkCacheImages: flag('network_cache_images_commodity_picker', false),
  dsFeedFilterAB: flag('ds_feed_filter_ab', true),
  mandiRateBannersConfig: text('mandi_rate_banners_config', ''),
  /** The operator's last word on whether the app is open, as JSON. */
  maintenanceNotice: text('app_maintenance', ''),
}

/** What belongs to the trader who is signed in: his identity, and what the back end allows and shows him. */
const traderSettings = {
  userId: text('user_id_key', ''),
  apiToken: text('user_auth_key', ''),
  userRole: text('user_role_key', 'la'),
  userName: text('user_name_key', ''),
  businessName: text('business_name_key', ''),
  isFarmer: flag('is_farmer', false),
  /** The account is a managed client. */
  isManagedClient: flag('is_MQ', false),
  isUserRegistered: flag('user_is_registered_key', false),
  isUserNewSignUp: flag('USER_LOGIN_OR_SIGNUP', false),
  userLastLogin: whole('last_login_key', 0),
  userType: text('user_type', 'default'),
  userRating: text('user_rating', '--'),
  roleChangeReason: text('role_change_reason', ''),
  location: text('location', ''),
  city: text('locationCity', ''),
  state: text('locationState', ''),
  userLatitude: text('userLatitude', ''),
  userLongitude: text('userLongitude', ''),
  userFilledSteps: text('userFilledStepsPref', ''),
  zorviAssured: flag('pref_zorvi_assured', false),
  kycStatus: flag('kycStatus', false),
  kycStatusString: text('kycStatusString', ''),
  creditFacility: flag('SET_CREDIT_FACILITY', false),
  analyticsDisabled: flag('disabled_analytics', false),
  /** Until then he has read of all that he has sent that it may exist. */
  doubtsReadUntil: whole('doubts_read_until', 0),
  /** What onboarding knows of the trader so far, as JSON. */
  userModel: text('user_view_model', null),

  profileUserId: text('user_id', null),
  profileName: text('name', ''),
  profileBusinessName: text('business_name', ''),
  profileOrderCount: text('order_count', ''),
  profilePaymentCount: text('payment_count', ''),
  profileLocation: text('user_location', ''),
  profileDistrictId: text('user_district_id', ''),

  versionCodeFromApi: whole('versionCodeApi', 0),
  helpNumber: text('helpNumber', import.meta.env.VITE_HELP_NUMBER),
  opsCareNumber: text('opsCareNumber', ''),
  /** What stood at the head of the market the last time: a line of the operator's, and the ways to his own lists. */
  hasFeedTicker: flag('dsFeedTicker', true),
  hasOwnLists: flag('dsOwnLists', false),
  maxAmountAllowed: whole('MAX_TRANSACTION_AMOUNT', 10_000_000),
  minAmountAllowed: whole('MIN_TRANSACTION_AMOUNT', 1),
  maxImagesAllowed: whole('MAX_IMAGES_ALLOWED', 8),
  minAccountNameLimit: whole('BANK_NAME_MIN_LIMIT', 4),
  maxAccountNameLimit: whole('BANK_NAME_MAX_LIMIT', 14),
  minAccountNumberLimit: whole('BANK_NUMBER_MIN_LIMIT', 7),
  maxAccountNumberLimit: whole('BANK_NUMBER_MAX_LIMIT', 18),
  pdfSizeLimit: whole('PDF_SIZE_LIMIT', 2),
  imageCompressionLimit: whole('IMAGE_COMPRESSION_LIMIT', 50),
  hapticVibrationDuration: whole('HAPTIC_VIBRATION_DURATION', 800),
  snackBarTime: whole('SNACK_BAR_TIME', 3),
  helpToolTipTime: whole('TOOL_TIP_ON_HELP_TIME', 5),
  appLink: text('app_link', null),
  marketPlaceUrl: text('market_place_image_url', import.meta.env.VITE_STORE_BADGE_URL),
  /** Still enciphered, as the server delivered it. */
  appGatewayApiKey: text('appGatewayApiKey', ''),
  appShortCuts: text('APP_SHORTCUTS', null),
  paymentTerms: text('PaymentTerms', null),
  referralTermWebUrl: text('referralTermWebUrl', ''),
  ratingPopUpScreens: text('ratingPopUpScreen', ''),
  ratingThreshold: whole('rating_threshold', null),
  feedbackTags: texts('feedback_tags'),

  referEarnVisible: flag('flagReferEarnVisible', false),
  referEarnNew: flag('flagReferEarnNew', false),
  callUsVisible: flag('flagCallUsVisible', false),
  callUsNew: flag('flagCallUsNew', false),
  faqVisible: flag('flagFaqVisible', false),
  faqNew: flag('flagFaqNew', false),
  chatUsVisible: flag('flagChatUsVisible', false),
  chatUsNew: flag('flagChatUsNew', false),
  videoTutorialVisible: flag('flagVideoTutorialVisible', false),
  videoTutorialNew: flag('flagVideoTutorialNew', false),
  cashBackVisible: flag('flagCashBackVisible', false),
  cashBackNew: flag('flagCashBackNew', false),
  notificationVisible: flag('flagNotificationVisible', false),
  notificationNew: flag('flagNotificationNew', false),
  securityVisible: flag('flagSecurityVisible', false),
  securityNew: flag('flagSecurityNew', false),

  isDSFeedVoiceSearchEnabled: flag('ds_feed_voice_search', false),
  isCounterPartyVoiceSearchEnabled: flag('counter_party_voice_search', false),
  isPartyPickerVoiceSearchEnabled: flag('party_picker_voice_search', false),
  isPhoneBookVoiceSearchEnabled: flag('phone_book_voice_search', false),
  isCommodityPickerVoiceSearchEnabled: flag('commodity_picker_voice_search', false),
  isMandiListVoiceSearchEnabled: flag('mandi_list_voice_search', false),

  hapticVibrationFlag: flag('IS_HAPTIC_VIBRATION_NEEDED', true),
  hapticAudioFlag: flag('IS_HAPTIC_AUDIO_NEEDED', true),
  isToastShowAsSnackBar: flag('TOAST_AS_SNACK_BAR', false),
  isInAppUpdateDisable: flag('DISABLE_IN_APP_UPDATE', true),
  inAppReviewFlag: flag('IN_APP_REVIEW_FLAG', false),
  pdfAttachmentFlag: flag('PDF_ATTACHMENT_FLAG', false),
  enableEmptyStateFeature: flag('ENABLED_EMPTY_STATE_CONFIG', false),
  logisticCounterPartyAdditionEnabled: flag('IS_LOGISTICS_COUNTER_PARTY_ADDITION_ENABLED', false),
  callRecordFacility: flag('CallRecordFacility', false),
  showMobileNoOnPayment: flag('showNumberOnPayment', false),
  showMobileNoOrder: flag('showNumberOnOrder', false),
  logisticCardEnabled: flag('logistic_card_enabled', false),

  securityEnableOnAppLevel: flag('SET_SECURITY_ENABLE_ON_APP_LEVEL', false),
  securityCheckEnabledFromBackend: flag('SET_SECURITY_ENABLE_FROM_BACKEND', false),
  securityDisableByUser: flag('SET_SECURITY_DISABLE_BY_USER', false),
  bioMetricSecurityOnDevice: flag('SET_BIO_METRIC_ON_DEVICE', false),
  openFirstTimeForSecurityConfig: flag('open_first_time_security_config', false),

  isTruckBookingToolTipSelected: flag('IS_TOOLTIP_SELECTED', false),
  tooltipFirstShownAt: whole('TOOL_TIP_FIRST_SHOWN_AT', 0),
  tooltipLastShownAt: whole('TOOL_TIP_LAST_SHOWN_AT', 0),
  addLotTutorialStatus: flag('addLotTutorialStatus', false),

  referralCode: text('USER_REFERRAL_CODE', ''),
  referralLink: text('USER_REFERRAL_LINK', ''),
  referralMessage: text('referMessage', ''),
  referralImageMessage: text('referImageMessage', ''),
  referralAmount: whole('referralAmount', 0),
  referralCount: whole('referralCount', 0),
  referralCurrency: text('referralCurrency', ''),
  remindMessage: text('remindMessage', ''),
  remindImageMessage: text('remindImageMessage', ''),
  remindHeaderMessage: text('remindHeaderMessage', ''),
  cbText: text('cbText', ''),
  cbValidTillText: text('cbValidTillText', ''),
  cbIsEligibleCreditOrder: flag('cbIsEligibleCreditOrder', false),
  cbIsEligibleCreditLimit: flag('cbIsEligibleCreditLimit', false),
  cbIsEligibleAdvance: flag('cbIsEligibleAdvance', false),
  cbIsEligibleOnline: flag('cbIsEligibleOnline', false),

  agentsFilterData: text('agents_filter_data', ''),
  loaderOrBuyerTotalCount: whole('loader_or_buyer_total_count', 0),
}

const settings = { ...deviceSettings, ...traderSettings }
type Settings = typeof settings
type Values = { -readonly [Name in keyof Settings]: Settings[Name] extends Setting<infer Value> ? Value : never }

function accessors() {
  const properties: PropertyDescriptorMap = {}
  for (const [name, { key, absent, fits }] of Object.entries<Setting<unknown>>(settings))
    properties[name] = {
      enumerable: true,
      get: () => {
        const value = preferencesStore.get(key)
        return fits(value) ? value : absent
      },
      set: (value: string | null) => (value === null ? preferencesStore.remove(key) : preferencesStore.set(key, value)),
    }
  return properties
}

/** The settings that stay when the app is closed, each under its own name: `AppPreferences.userRole = 'ca'`. */
export const AppPreferences = Object.defineProperties({} as Values & { mobileNumber: string }, {
  ...accessors(),
  languageCode: {
    enumerable: true,
    get: () => preferencesStore.get('languageCode') || 'hi',
    set: (code: string) => preferencesStore.set('languageCode', code),
  },
  mobileNumber: {
    enumerable: true,
    get: () => preferencesStore.get('mobile_number_key') ?? '',
    set: (number: string) => {
      preferencesStore.set('mobile_number_key', number)
      preferencesStore.set('phone', number)
    },
  },
})

export type RoleEnum = 'ca' | 'la'

/** Only the stored role "ca" is the buyers' side. */
export const getUserRoleEnum = (): RoleEnum => (AppPreferences.userRole === 'ca' ? 'ca' : 'la')

/** On which side a trader's counterparties are: buyers have suppliers, suppliers have buyers. */
export const getPartyRole = (ownRole = getUserRoleEnum()): RoleEnum => (ownRole === 'ca' ? 'la' : 'ca')

/** Tells when a trader has signed in or out in another tab. */
export const onSignInElsewhere = (act: () => void) =>
  window.addEventListener('storage', ({ key }) => {
    if (key === null || key === traderSettings.apiToken.key) act()
  })

/** Takes away what belongs to a trader; the phone's own facts and an invitation stay. */
export function clearTraderPreferences() {
  for (const { key } of Object.values(traderSettings)) preferencesStore.remove(key)
  for (const key of ['mobile_number_key', 'phone']) preferencesStore.remove(key)
}

/** Empties the store at logout; the language and what else isn't a trader's are written back. */
export function clearPreferences() {
  const { languageCode, isInternalTesting, referralPrefix, maintenanceNotice } = AppPreferences
  for (const { key } of Object.values(deviceSettings)) preferencesStore.remove(key)
  clearTraderPreferences()
  AppPreferences.languageCode = languageCode
  AppPreferences.isLanguageSelected = true
  AppPreferences.isInternalTesting = isInternalTesting
  AppPreferences.referralPrefix = referralPrefix
  AppPreferences.maintenanceNotice = maintenanceNotice
}

/** The same where he hasn't signed out himself: whoever was invited stays so until his inviter has been told. */
export function clearExpiredPreferences() {
  const { isUserNewSignUp, userId: invitedUserId, referredByCode, isUserReferThroughLink } = AppPreferences
  clearPreferences()
  if (isUserNewSignUp && referredByCode)
    Object.assign(AppPreferences, { invitedUserId, referredByCode, isUserReferThroughLink })
}

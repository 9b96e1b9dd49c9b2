/*
 * Turns the configuration map of the back end into a record whose fields have fallbacks, and marks
 * which of them are also kept as preferences. The entries of `preferences` carry the names used in
 * `AppPreferences`; they are spread into the full reader, and their keys form the list by which
 * `copyConfigToPreferences` picks values from the record. An entry added there is thus both read
 * and stored, while one added only to the full reader stays in the record. A preference that the
 * back end leaves out is overwritten with its fallback at the next copy, not kept as it was.
 */
import type { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedInt } from '../../core/json-readers'
import { readEmptyVideoModel } from './empty-video-model'
import { type Field, flag, inside, recordReader, rows, text, texts, whole } from './fields'

/** A limit of 0 would let nothing through, so it counts as absent. */
const limit =
  (key: string, absent: number): Field<number> =>
  (map) => {
    // A negative number gives way as well: with 8 as the fallback, 0 and -3 both read as 8, while
    // 12 stays 12. Fields where 0 is a meaningful setting, such as `imageCompressionLimit`, are
    // therefore read with `whole` instead.
    const value = getMapCheckedInt(map, key)
    return value > 0 ? value : absent
  }

/**
 * Looks one level down: for 'security_setting' it reads `is_visible` within that map. A setting
 * that comes as something else, such as the text 'yes', counts as not visible.
 */
const isVisible = (entry: string) => inside(entry, flag('is_visible'))
/**
 * Read independently of `is_visible`: a setting that says only that it is visible is not new.
 */
const isNew = (entry: string) => inside(entry, flag('is_new'))

/**
 * Serves the `satisfies` check at the end of `preferences`: a reader whose name is no preference,
 * or whose result has the wrong type, fails to compile. Unlike an annotation, `satisfies` keeps
 * the exact set of names, on which the list of keys below relies.
 */
type Preferences = typeof AppPreferences

/** What is kept as a preference, under the name that it has there. */
const preferences = {
  versionCodeFromApi: whole('android_version'),
  isInAppUpdateDisable: flag('disable_in_app_update', true),
  appLink: text('appLink', import.meta.env.VITE_STORE_PAGE_URL),
  marketPlaceUrl: text('market_place_image_url', import.meta.env.VITE_STORE_BADGE_URL),
  helpNumber: text('help_contact', import.meta.env.VITE_HELP_NUMBER),
  whatsAppLink: text('whatsapp_link'),
  /** Enciphered. */
  appGatewayApiKey: text('app_gateway_api_key'),
  paymentTerms: text('payment_terms'),
  referralTermWebUrl: text('referral_terms_webview_url'),
  // The preference holds a single string, so the list is stored as JSON: the shortcuts market and
  // orders become '["market","orders"]'. Whoever reads it has to parse it again. The type of `map`
  // comes from the `satisfies` clause.
  appShortCuts: (map) => JSON.stringify(texts('app_shortcuts')(map)),

  ratingPopUpScreens: text('rating_actions'),
  ratingThreshold: whole('rating_threshold'),
  feedbackTags: texts('feedback_tags'),
  inAppReviewFlag: flag('in_app_review_flag'),

  maxAmountAllowed: limit('max_transaction_amount', 10_000_000),
  minAmountAllowed: limit('min_transaction_amount', 1),
  maxImagesAllowed: limit('max_images_instance', 8),
  pdfSizeLimit: limit('pdf_size_limit', 2),
  pdfAttachmentFlag: flag('pdf_flag'),
  imageCompressionLimit: whole('image_compression', 50),
  minAccountNameLimit: whole('bank_account_name_min_limit', 4),
  maxAccountNameLimit: limit('bank_account_name_limit', 14),
  minAccountNumberLimit: whole('bank_account_number_min_length', 7),
  maxAccountNumberLimit: limit('bank_account_number_max_length', 18),

  snackBarTime: whole('app_snake_bar_time', 3),
  isToastShowAsSnackBar: flag('is_toast_show_as_snack_bar'),
  helpToolTipTime: whole('help_tool_tip_time', 5),
  hapticVibrationFlag: flag('is_haptic_vibration_needed', true),
  hapticAudioFlag: flag('is_haptic_audio_needed', true),
  hapticVibrationDuration: whole('haptic_vibration_duration', 800),

  enableEmptyStateFeature: flag('enable_empty_state_feature'),
  showMobileNoOnPayment: flag('show_mobile_on_payment'),
  showMobileNoOrder: flag('show_mobile_on_order'),
  callRecordFacility: flag('allowed_call_recording'),
  logisticCounterPartyAdditionEnabled: flag('is_logistics_counter_party_addition_enabled'),

  referEarnVisible: isVisible('refer_and_earn_setting'),
  referEarnNew: isNew('refer_and_earn_setting'),
  callUsVisible: isVisible('call_us_setting'),
  callUsNew: isNew('call_us_setting'),
  faqVisible: isVisible('faqs_setting'),
  faqNew: isNew('faqs_setting'),
  chatUsVisible: isVisible('chat_with_us_setting'),
  chatUsNew: isNew('chat_with_us_setting'),
  videoTutorialVisible: isVisible('video_tutorials_setting'),
  videoTutorialNew: isNew('video_tutorials_setting'),
  cashBackVisible: isVisible('cashback_earning_setting'),
  cashBackNew: isNew('cashback_earning_setting'),
  notificationVisible: isVisible('notification_setting'),
  notificationNew: isNew('notification_setting'),
  securityVisible: isVisible('security_setting'),
  securityNew: isNew('security_setting'),

  isDSFeedVoiceSearchEnabled: flag('is_ds_feed_voice_search'),
  isCounterPartyVoiceSearchEnabled: flag('is_counter_party_voice_search'),
  isPartyPickerVoiceSearchEnabled: flag('is_party_picker_voice_search'),
  isPhoneBookVoiceSearchEnabled: flag('is_phone_book_voice_search'),
  isCommodityPickerVoiceSearchEnabled: flag('is_commodity_picker_voice_search'),
  isMandiListVoiceSearchEnabled: flag('is_mandi_list_voice_search'),
  isOnBoardingSearchEnabled: flag('is_on_board_voice_search'),
} satisfies { [Name in keyof Preferences]?: Field<Preferences[Name]> }

/**
 * `Object.keys` is typed as plain strings, hence the cast; it holds because the object is written
 * out above. Copying goes by this list and not by the whole record, which would also put fields
 * such as `forceAndroidVersion` and `quantityUnits` into the preferences.
 */
export const preferencesFromConfig = Object.keys(preferences) as (keyof typeof preferences)[]

/**
 * Derived from the reader, so a field added there appears in the type by itself. A unit looks like
 * { id: 1, value: 'Tonne' }.
 */
export type UnitModel = ReturnType<typeof readUnitModel>

/** A unit in which quantities are given. */
export const readUnitModel = recordReader({ id: whole('id'), value: text('value') })

/**
 * Includes the preferences under their own names, which lets copying index the record by them. The
 * configurations for empty screens are undefined when the back end sends an empty map, so a screen
 * has to check before using one.
 */
export type DashBoardConfigModel = ReturnType<typeof readDashBoardConfigModel>

/** What the back end allows and shows the signed-in trader. */
export const readDashBoardConfigModel = recordReader({
  ...preferences,
  forceAndroidVersion: whole('force_android_version'),
  updateType: whole('update_type'),
  updateLottieAndroid: inside('app_update_text', text('update_lottie_android')),
  updateChangeLogAndroid: inside('app_update_text', text('update_change_log_android')),
  updateAndroidVersionName: inside('app_update_text', text('update_android_version_name')),

  backgroundSticky: flag('dashboard_background_sticky'),
  backgroundTopLeftUrl: text('dashboard_background_tl_url'),
  backgroundTopRightUrl: text('dashboard_background_tr_url'),
  backgroundBottomLeftUrl: text('dashboard_background_bl_url'),
  backgroundBottomRightUrl: text('dashboard_background_br_url'),
  backgroundCenterUrl: text('dashboard_background_center_url'),

  quantityUnits: rows('quantity_units', readUnitModel),
  emptyCpConfig: inside('empty_cp_config', readEmptyVideoModel),
  emptyOrderConfig: inside('empty_order_config', readEmptyVideoModel),
  emptyPaymentConfig: inside('empty_payment_config', readEmptyVideoModel),
})

/*
 * Checks how loosely formed answers of the back end are read and then copied into
 * `AppPreferences`. A raw map goes through its reader, which replaces unusable fields one by one,
 * and the copying functions then store the result under the preferences' own names.
 */
import { beforeEach, expect, it } from 'vitest'
import { AppPreferences, clearPreferences } from '../../core/app-preferences'
import { copyConfigToPreferences, copyProfileToPreferences } from './copy-to-preferences'
import { readDashBoardConfigModel } from './dash-board-config-model'
import { getDisplayAddress } from './district'
import { readUserProfileData } from './user-profile-data'

// The preferences are one shared object: what one test copies would otherwise still be there in
// the next.
beforeEach(clearPreferences)

it('keeps what a configuration says and loses only the fields that came in a wrong kind', () => {
  const config = readDashBoardConfigModel({
    android_version: '10203',
    max_transaction_amount: 500000,
    min_transaction_amount: 0,
    max_images_instance: 'many',
    image_compression: 0,
    haptic_vibration_duration: {},
    is_haptic_audio_needed: 'no',
    is_haptic_vibration_needed: false,
    help_contact: null,
    feedback_tags: ['Slow', null, 5],
    app_shortcuts: ['market', 'orders'],
    rating_actions: ['ORDER_CREATED'],
    security_setting: { is_visible: true },
    call_us_setting: 'yes',
    quantity_units: [{ id: 1, value: 'Tonne' }, null, 'Quintal'],
    app_update_text: '',
    empty_order_config: {},
    empty_cp_config: { video_title: 'Parties', description: 'none', video_link: { link: 'https://zorvi.test/v' } },
  })
  // `app_update_text` is no map here, so the text inside it reads as empty. Units that aren't maps
  // are dropped from their list.
  expect(config).toMatchObject({ updateChangeLogAndroid: '', quantityUnits: [{ id: 1, value: 'Tonne' }] })
  expect(config.emptyOrderConfig).toBeUndefined()
  expect(config.emptyCpConfig).toMatchObject({ description: [], videoLink: { link: 'https://zorvi.test/v' } })

  copyConfigToPreferences(config)
  // The 0 for `min_transaction_amount` becomes 1, while `image_compression` keeps its 0: only the
  // former is read as a limit. 'no' is not a flag, so the audio flag falls back to true.
  expect(AppPreferences).toMatchObject({
    versionCodeFromApi: 10203,
    maxAmountAllowed: 500_000,
    minAmountAllowed: 1,
    maxImagesAllowed: 8,
    imageCompressionLimit: 0,
    hapticVibrationDuration: 800,
    hapticAudioFlag: true,
    hapticVibrationFlag: false,
    helpNumber: import.meta.env.VITE_HELP_NUMBER,
    feedbackTags: ['Slow', '5'],
    appShortCuts: '["market","orders"]',
    ratingPopUpScreens: '["ORDER_CREATED"]',
    securityVisible: true,
    securityNew: false,
    callUsVisible: false,
  })
})

it('lets amounts and photos through when the configuration names no limits', () => {
  copyConfigToPreferences(readDashBoardConfigModel({}))
  const { maxAmountAllowed, minAmountAllowed, maxImagesAllowed, maxAccountNumberLimit } = AppPreferences
  // These numbers repeat the fallbacks in the configuration's reader and have to change with them.
  expect([maxAmountAllowed, minAmountAllowed, maxImagesAllowed, maxAccountNumberLimit]).toEqual([10_000_000, 1, 8, 18])
})

it('copies a profile without a district, and never takes the id away', () => {
  // Set beforehand because the profile below has no `user_id`; copying must fall back on this one.
  AppPreferences.userId = '42'
  const profile = readUserProfileData({
    first_name: 'Ramesh',
    username: 9876543210,
    role: 'ca',
    ca_rating: 4.5,
    la_rating: '3.0',
    kyc_status: 'success',
    order_count: 7,
    total_zorvi_credit: '15000.75',
    business_items: [{ id: 12, commodity_name: { en: 'Onion' } }, { commodity_name: {} }, null],
    virtual_account: {},
  })!
  // The credit loses its fraction, and the commodity without an id is dropped along with the null.
  expect(profile).toMatchObject({ totalZorviCredit: 15000, businessItems: [{ id: 12 }], virtualAccount: undefined })
  expect(getDisplayAddress(profile.district)).toBe('')

  copyProfileToPreferences(profile)
  // The number given as `username` is stored as text, and the rating is the one for the role 'ca',
  // not the 3.0 beside it.
  expect(AppPreferences).toMatchObject({
    userId: '42',
    mobileNumber: '9876543210',
    userRating: '4.5',
    kycStatus: true,
    profileOrderCount: '7',
    profileDistrictId: '',
  })
  // An empty map gives no profile at all, so callers have to deal with undefined.
  expect(readUserProfileData({})).toBeUndefined()
})

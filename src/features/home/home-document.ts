import { fetchOwnProfile, takeOverProfileDocument } from '../../backend/own-profile'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getCityName, getStateName } from '../../backend/records/district'
import { code, flag, inside, recordReader, text, whole } from '../../backend/records/fields'
import { getDisplayRating } from '../../backend/records/ratings'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedMap, type JsonMap } from '../../core/json-readers'
import { hasChangedSince, type Moment } from '../../core/loading/changes'
import { addQuery } from '../../platform/launchers'
import { updateUserProperties } from '../../platform/user-properties'
import { getLanguageNameFromCode } from '../../texts/languages'

const readCashBack = recordReader({
  cbText: text('cb_text'),
  cbValidTillText: text('cb_valid_till_text'),
  cbIsEligibleCreditOrder: flag('cb_is_eligible_credit_order'),
  cbIsEligibleCreditLimit: flag('cb_is_eligible_creditlimit'),
  cbIsEligibleAdvance: flag('cb_is_eligible_advance'),
  cbIsEligibleOnline: flag('cb_is_eligible_online'),
})

const readReferralTexts = recordReader({
  referralAmount: whole('referral_amount'),
  referralCurrency: text('currency'),
  referralMessage: text('refer_message'),
  referralImageMessage: text('refer_image_message'),
  remindMessage: text('remind_message'),
  remindImageMessage: text('remind_image_message'),
  remindHeaderMessage: text('whatsapp_reminder_header'),
})

/** The link with which the trader invites others: whoever signs up through it brings him the reward. */
const createDynamicLink = (referralCode: string) =>
  addQuery(`${AppPreferences.referralPrefix}/`, { invitedby: referralCode })

function copyHomeToPreferences(home: JsonMap) {
  const referralCode = inside('refer_code', text('referral_code'))(home)
  const values: Partial<typeof AppPreferences> = {
    ...inside('cashback_config', readCashBack)(home),
    ...inside('refer_config', readReferralTexts)(home),
    referralCount: inside('refer_count', whole('total_count'))(home),
    // Without it, whoever he invites would bring him no reward.
    ...(referralCode && { referralCode, referralLink: createDynamicLink(referralCode) }),
  }
  Object.assign(AppPreferences, values)
}

/** Places and goods go to the analytics services under their English names. */
function tellWhoTrades(profile: UserProfileData) {
  updateUserProperties({
    ...profile,
    displayRating: getDisplayRating(profile),
    cityName: getCityName(profile.district, 'en'),
    stateName: getStateName(profile.district, 'en'),
    commodityNames: profile.businessItems.map((item) => getCommodityName(item, 'en')),
    languageName: getLanguageNameFromCode(AppPreferences.languageCode),
  })
}

function takeOverHomeProfile(document: JsonMap, since: Moment) {
  // His last change may have been one of his profile, which the phone has as he left it.
  if (UserProfileSingleton.userData.peek() && hasChangedSince(since)) return
  // After a change of role the home service names the old one for a while: his profile itself decides.
  const role = code('role')(document)
  const { userRole } = AppPreferences
  if (role && userRole && role !== userRole) return void fetchOwnProfile()
  const profile = takeOverProfileDocument(document, since)
  if (profile) tellWhoTrades(profile)
}

/**
 * Keeps what the home document says of the trader, his rewards and his invitations where every screen finds it. It was
 * asked for at `since`.
 */
export function keepHomeDocument(home: JsonMap, since: Moment) {
  copyHomeToPreferences(home)
  takeOverHomeProfile(getMapCheckedMap(home, 'profile'), since)
}

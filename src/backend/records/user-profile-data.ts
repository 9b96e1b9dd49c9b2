import { getMapCheckedTruth, type JsonMap, nonNullNotEmpty } from '../../core/json-readers'
import { readCommodityPickerModel } from './commodity-picker-model'
import { readDistrict } from './district'
import {
  choice,
  code,
  type Field,
  flag,
  inside,
  recordReader,
  rows,
  text,
  toldWhole,
  unlessEmpty,
  whole,
} from './fields'
import { readVirtualCardModel } from './virtual-card-model'

type KycEnum = 'APPROVED' | 'PENDING' | 'REJECTED' | 'NULL'

/** For each field that an edit sends back: whether the back end has told its value. */
const isTold: Readonly<Record<string, Field<boolean>>> = {
  first_name: ({ first_name }) => first_name != null,
  business_name: ({ business_name }) => business_name != null,
  location: inside('district', ({ city_name }) => nonNullNotEmpty(city_name)),
  // One commodity that can't be read would be missing from those that are sent back.
  business_items: (map) =>
    Array.isArray(map.business_items) &&
    map.business_items.length === rows('business_items', readCommodityPickerModel)(map).length,
  role: ({ role }) => nonNullNotEmpty(role),
  is_farmer: (map) => getMapCheckedTruth(map, 'is_farmer', undefined) !== undefined,
  district_id: inside('district', ({ district_id }) => district_id != null),
}

/** The fields of an edit whose values an answer doesn't tell, or not whole. */
export const getUntold = (map: JsonMap): readonly string[] => Object.keys(isTold).filter((key) => !isTold[key]!(map))

/** The part of a credit line that is used, or that is left. One that isn't sent is the whole line less the other. */
const partOfCredit =
  (key: string, otherKey: string): Field<number | undefined> =>
  (map) => {
    const [part, other, total] = [key, otherKey, 'total_zorvi_credit'].map((name) => toldWhole(name)(map))
    return part ?? (total === undefined || other === undefined ? undefined : Math.max(0, total - other))
  }

/** The signed-in trader's own profile; none when nothing was sent for it. */
export const readUserProfileData = unlessEmpty(
  recordReader({
    userId: text('user_id'),
    firstName: text('first_name'),
    businessName: text('business_name'),
    role: code('role', 'la'),
    /** His mobile number. */
    username: text('username'),
    location: text('location'),
    district: inside('district', readDistrict),
    profileImage: text('profile_image'),
    userType: text('user_type', 'default'),
    isFarmer: flag('is_farmer'),
    isManagedClient: flag('is_mq'),
    zorviAssured: flag('zorvi_assured'),
    caRating: text('ca_rating'),
    laRating: text('la_rating'),
    roleChangeAllowed: flag('role_change_allowed'),
    roleChangeReason: text('role_change_reason'),
    dataUploadCompleted: flag('data_upload_completed'),
    disabledAnalytics: flag('disabled_analytics'),
    whatsappConsent: flag('whatsapp_consent'),
    securityCheckEnabled: flag('security_check_enabled'),

    kycStatus: code('kyc_status'),
    kyc: choice<KycEnum>('kyc_status', { success: 'APPROVED', pending: 'PENDING', failed: 'REJECTED' }, 'NULL'),
    businessItems: rows('business_items', readCommodityPickerModel),
    virtualAccount: inside('virtual_account', readVirtualCardModel),

    orderCount: whole('order_count'),
    paymentCount: whole('payment_count'),
    partyCount: toldWhole('party_count'),

    creditFacility: flag('credit_facility'),
    totalZorviCredit: whole('total_zorvi_credit'),
    zorviCreditLeft: partOfCredit('zorvi_credit_left', 'zorvi_credit_used'),
    zorviCreditUsed: partOfCredit('zorvi_credit_used', 'zorvi_credit_left'),
    zorviCreditAdvance: whole('zorvi_credit_advance'),

    cbText: text('cb_text'),
    cbValidTillText: text('cb_valid_till_text'),
    cbIsEligibleCreditLimit: flag('cb_is_eligible_creditlimit'),
    cbIsEligibleCreditOrder: flag('cb_is_eligible_credit_order'),

    /** By the newest answer alone: sent back, an older value might undo what was changed elsewhere. */
    untold: getUntold,
  }),
)

export type UserProfileData = NonNullable<ReturnType<typeof readUserProfileData>>

/** What a card with his own name shows. */
export type UserInfoModel = Pick<
  UserProfileData,
  'profileImage' | 'firstName' | 'businessName' | 'username' | 'district'
>

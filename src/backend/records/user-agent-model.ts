import { getPartyRole, type RoleEnum } from '../../core/app-preferences'
import { type JsonMap, nonNullNotEmpty } from '../../core/json-readers'
import { capitalize } from '../../core/text-checks'
import { getCommodityName, readCommodityPickerModel } from './commodity-picker-model'
import { readDistrict } from './district'
import { code, flag, inside, recordReader, rows, text, texts, unlessEmpty } from './fields'
import { mergingReader } from './merging'
import { showRating } from './ratings'
import { readVirtualCardModel } from './virtual-card-model'

export type UserAgentModel = ReturnType<typeof readUserAgentModel>

/** A trader: whoever signs in, and every counterparty. */
export const readUserAgentModel = recordReader({
  userId: text('user_id'),
  firstName: text('first_name'),
  businessName: text('business_name'),
  /** His mobile number. */
  username: text('username'),
  role: code('role'),
  userType: text('user_type', 'default'),
  isFarmer: flag('is_farmer'),
  isManagedClient: flag('is_mq'),
  /** He is a counterparty already. */
  isParty: flag('is_party'),
  zorviAssured: flag('zorvi_assured'),
  hasInvalidNumber: flag('has_invalid_number'),
  profileImage: text('profile_image'),
  profileStatus: text('profile_status'),
  location: text('location'),
  mappedLocation: text('mapped_location'),
  district: inside('district', unlessEmpty(readDistrict)),
  businessItems: rows('business_items', readCommodityPickerModel),
  caRating: text('ca_rating'),
  laRating: text('la_rating'),
  globalCa: text('global_ca'),
  globalLa: text('global_la'),
  /** What is due: the first as lists bring it, the second as his profile does. */
  pendingAmount: text('pending_amount'),
  totalDue: text('total_due'),
  virtualAccount: inside('virtual_account', readVirtualCardModel),

  /** Only when he signs in. */
  authToken: text('auth_token'),
  isRegistered: flag('is_registered'),
  userFilledSteps: texts('user_filled_steps'),
  disabledAnalytics: flag('disabled_analytics'),
})

const removable = ['virtual_account', 'profile_image', 'kyc_status']

/**
 * What an answer of REST takes away from a trader: an account that was closed, a photo that was removed, a KYC that was
 * reset. Null and "" say nothing of all else, and GraphQL names every field that was asked for.
 */
export const getTakenAway = (answer: JsonMap) =>
  removable.filter((key) => key in answer && !nonNullNotEmpty(answer[key]))

/** Completes a trader whom the phone has kept: some fields are never kept, others an earlier version didn't know. */
export const restoreUserAgentModel = (kept: UserAgentModel): UserAgentModel => ({ ...readUserAgentModel({}), ...kept })

const {
  read: readWholeParty,
  merge: mergeParties,
  change: changeParty,
} = mergingReader(
  (map): UserAgentModel => {
    const party = readUserAgentModel(map)
    return { ...party, role: party.role || getPartyRole() }
  },
  ['pending_amount', 'total_due', 'has_invalid_number'],
  (_, later) => getTakenAway(later),
)

/** Lists and the counterparty's own answer each name something that the other lacks. */
export { changeParty, mergeParties }

/** Reads a counterparty, who is on the other side of the market. Nothing without his id: nobody could open him. */
export function readParty(map: JsonMap): UserAgentModel | undefined {
  const party = readWholeParty(map)
  return party.userId ? party : undefined
}

/** The counterparty that was asked for; a reply without him has failed. */
export function readPartyDetails(map: JsonMap): UserAgentModel {
  const party = readParty(map)
  if (!party) throw new TypeError('The reply holds no counterparty')
  return party
}

/** A buyer sees how a trader is rated as a supplier, a supplier how he is rated as a buyer. */
export const getRatings = (party: UserAgentModel, viewer: RoleEnum) =>
  showRating(viewer === 'ca' ? party.laRating : party.caRating)

/** Only a buyer's payments can be guaranteed. */
export const isGuaranteedPayment = ({ role, zorviAssured }: Pick<UserAgentModel, 'role' | 'zorviAssured'>) =>
  role === 'ca' && zorviAssured

export const isVirtualAccountVisible = ({ role, virtualAccount }: UserAgentModel) =>
  role === 'la' && !!virtualAccount?.isVisible

/** What is due between the trader and a counterparty; "" where nobody has told. */
export const getDues = ({ totalDue, pendingAmount }: UserAgentModel) => totalDue || pendingAmount

/** "Onion, Tomato" */
export const getCommoditiesNames = ({ businessItems }: UserAgentModel) =>
  businessItems
    .map((commodity) => capitalize(getCommodityName(commodity)))
    .filter(Boolean)
    .join(', ')

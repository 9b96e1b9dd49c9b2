import { mergedMap } from '../merged'
import { commodityItem, commodityWithId } from '../world/commodities'
import { creditOf, hasCreditLine } from '../world/credit-lines'
import { districtItem, placeWithId } from '../world/places'
import type { DocumentName, Trader, World } from '../world/world'
import { kycRecord } from './kyc'

/** A trader's document with what a test wants changed in it. */
export const withChanges = (trader: Trader, name: DocumentName, document: Record<string, unknown>) =>
  mergedMap(document, trader.changes[name])

const steps: [name: string, isFilled: (trader: Trader) => boolean][] = [
  ['role', ({ role }) => role !== ''],
  ['profile_status', ({ picture }) => picture !== ''],
  ['first_name', ({ name }) => name !== ''],
  ['business_name', ({ businessName }) => businessName !== ''],
  ['business_items', ({ commodityIds }) => commodityIds.length > 0],
  ['district', ({ placeId }) => placeId !== ''],
]

/** The onboarding steps that a trader has behind him. */
export const filledSteps = (trader: Trader) => steps.filter(([, isFilled]) => isFilled(trader)).map(([name]) => name)

/** What every document tells of a trader, his own and those of his counterparties alike. */
export function traderItem(trader: Trader) {
  const place = placeWithId(trader.placeId)
  return {
    user_id: trader.id,
    first_name: trader.name,
    business_name: trader.businessName,
    role: trader.role || 'la',
    username: trader.mobile,
    location: trader.location || (place ? `${place.city.en}, ${place.state.en}` : ''),
    district: place ? districtItem(place) : null,
    business_items: trader.commodityIds.map((id) => commodityItem(commodityWithId(id)!)),
    profile_image: trader.picture,
    ca_rating: trader.rating,
    la_rating: trader.rating,
    is_farmer: trader.isFarmer,
    is_mq: trader.isManagedClient,
    // For the payments of the best buyers the operator stands in.
    zorvi_assured: trader.role === 'ca' && Number(trader.rating) > 4.7,
    user_type: 'default',
  }
}

/** An account at the operator's bank that only receives payments for one trader. */
export const virtualAccountOf = ({ mobile, name }: Trader, isVisible = true) => ({
  account_number: `9801${mobile}`,
  ifsc: 'YESB0CMSNOC',
  holder_name: name,
  is_visible: isVisible,
})

/** The record that a sign-in and the onboarding form answer with. */
export function userDocument(trader: Trader, token?: string) {
  const place = placeWithId(trader.placeId)
  return withChanges(trader, 'user', {
    ...traderItem(trader),
    role: trader.role,
    is_registered: trader.isRegistered,
    is_active: true,
    location_district: place?.district.en ?? '',
    location_state: place?.state.en ?? '',
    location_area: place?.city.en ?? '',
    profile_status: trader.picture && 'uploaded',
    disabled_analytics: false,
    user_filled_steps: filledSteps(trader),
    ...(token && { auth_token: token }),
  })
}

export function profileDocument(world: World, trader: Trader) {
  const credit = creditOf(world, trader.id)
  const isLent = hasCreditLine(world, trader)
  const kyc = kycRecord(world, trader)
  return withChanges(trader, 'profile', {
    ...traderItem(trader),
    kyc_status: kyc?.kyc_status ?? '',
    whatsapp_consent: trader.isWhatsAppAllowed,
    security_check_enabled: trader.isAppLockOn,
    credit_facility: isLent,
    disabled_analytics: false,
    data_upload_completed: kyc?.data_upload_completed ?? false,
    role_change_allowed: true,
    role_change_reason: '',
    order_count: world.ordersOf(trader).length,
    payment_count: world.paymentsOf(trader).length,
    party_count: world.partiesOf(trader).length,
    total_zorvi_credit: credit.total,
    zorvi_credit_left: credit.left,
    zorvi_credit_used: isLent ? credit.used : 0,
    zorvi_credit_advance: isLent ? credit.advance : 0,
    virtual_account: isLent ? virtualAccountOf(trader) : null,
  })
}

/** What only the home document tells of a trader. */
const toldAtHome = [
  'whatsapp_consent',
  'data_upload_completed',
  'role_change_allowed',
  'zorvi_assured',
  'zorvi_credit_used',
  'zorvi_credit_advance',
]

/** The profile as its own service describes it, with less than the home document. */
export const ownDetails = (world: World, trader: Trader) =>
  Object.fromEntries(Object.entries(profileDocument(world, trader)).filter(([key]) => !toldAtHome.includes(key)))

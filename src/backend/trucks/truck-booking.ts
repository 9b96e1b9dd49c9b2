import { getUserRoleEnum } from '../../core/app-preferences'
import { withDecimal } from '../../core/money'
import { day } from '../records/day-field'
import { getCityName, getStateName } from '../records/district'
import { code, decimal, flag, inside, recordReader, text, texts, unlessEmpty } from '../records/fields'
import { readLocalizedString } from '../records/localized-string'
import type { LocationModel } from '../records/location-model'
import { mergingReader } from '../records/merging'
import type { UserAgentModel } from '../records/user-agent-model'
import { parsedMap } from './json-texts'

export type TruckPlace = ReturnType<typeof readPlace>

/** Where a truck sets out or arrives, in the trader's language. */
const readPlace = recordReader({
  name: text('name'),
  state: (map) => text('state')(map) || text('state_name')(map),
})

export type TruckParty = ReturnType<typeof readParty>

/** The buyer or the supplier of the goods on a truck. */
const readParty = recordReader({
  userId: text('user_id'),
  fullName: text('full_name'),
  businessName: text('business_name'),
  /** His mobile number. */
  username: text('username'),
  role: code('role'),
  profileImage: text('profile_image'),
  place: (map) => readPlace(parsedMap(map, 'district')),
  caRating: text('ca_rating'),
  laRating: text('la_rating'),
  /** He is known by his business alone. */
  isDummy: flag('is_dummy'),
  isManagedClient: flag('is_mq'),
  zorviAssured: flag('zorvi_assured'),
})

const readDriver = recordReader({ id: text('id'), name: text('driver_name'), mobile: text('mobile') })

export type TruckBooking = ReturnType<typeof readWhole>

/** A truck that was booked. Its day, weight and driver come with the list alone, its dates and papers with the details. */
const readWhole = recordReader({
  /** Names the booking in every request. */
  logisticsId: text('logistics_id'),
  /** What a trader calls it by. */
  displayId: text('display_id'),
  creatorId: text('user_id'),
  /** "pending", "approved", "rejected" or "cancelled". */
  status: code('status'),
  dispatchDate: day('dispatch_date'),
  weight: inside('variant', decimal('weight')),
  weightUnit: inside('variant', text('weight_unit')),
  commodityName: inside('commodity', text('name')),
  commodityImage: inside('commodity', text('url')),
  source: inside('source_district', readPlace),
  target: inside('target_district', readPlace),
  supplier: inside('supplier', unlessEmpty(readParty)),
  buyer: inside('buyer', unlessEmpty(readParty)),
  driver: inside('driver', unlessEmpty(readDriver)),
  driverCallAllowed: flag('driver_call_allowed'),
  /** Why it was rejected or cancelled. */
  reason: (map) => readLocalizedString(parsedMap(map, 'rejection_reason')),
  /** UTC */
  createdAt: text('created_at'),
  updatedAt: text('updated_at'),
  htmlData: text('html_data'),
  images: (map) => texts('supporting_images')(map).filter(Boolean),
})

const { read, merge, change } = mergingReader(readWhole)

export { change as changeBooking, read as readTruckBooking }

/** What the later answer doesn't name stays as it was known, but for what was said of another status. */
export function mergeBookings(earlier: TruckBooking | undefined, later: TruckBooking) {
  const isDecided = earlier && later.status && later.status !== earlier.status
  return merge(isDecided ? change(earlier, { rejection_reason: null, html_data: null }) : earlier, later)
}

/** Who is on the other side; nobody until he is named. */
export function getTruckCounterparty({ buyer, supplier }: TruckBooking): TruckParty | undefined {
  const party = getUserRoleEnum() === 'la' ? buyer : supplier
  return party?.userId ? party : undefined
}

/** Where a trader is at home. */
export const homeOf = (district: LocationModel | undefined): TruckPlace => ({
  name: district ? getCityName(district) : '',
  state: district ? getStateName(district) : '',
})

/** The booking with a counterparty whom the trader has picked. */
export const withParty = (booking: TruckBooking, party: UserAgentModel) =>
  change(booking, {
    [getUserRoleEnum() === 'la' ? 'buyer' : 'supplier']: {
      user_id: party.userId,
      full_name: party.firstName,
      business_name: party.businessName,
      username: party.username,
      role: party.role,
      profile_image: party.profileImage,
      district: homeOf(party.district),
      ca_rating: party.caRating,
      la_rating: party.laRating,
      is_mq: party.isManagedClient,
      zorvi_assured: party.zorviAssured,
    },
  })

/** "9.0 Tonne" */
export const writeTruckWeight = (weight: number, unit: string) => (weight ? `${withDecimal(weight)} ${unit}` : '')

const placeForms = {
  list: (name: string, state: string) => `${name}, ${state}`,
  route: (name: string, state: string) => `${name} (${state})`,
}

/** "Indore, Madhya Pradesh" in a list, "Indore (Madhya Pradesh)" on the route of one booking. */
export const writeTruckPlace = ({ name, state }: TruckPlace, form: keyof typeof placeForms) =>
  name && state ? placeForms[form](name, state) : name || state

/*
 * Writes the GraphQL requests for truck bookings and reads their replies into records. Role and
 * language are looked up for each request, and the role also decides whether the buyer or the
 * supplier is asked for or named. A page of the list brings the configuration of truck booking
 * along, which is taken over while the page is read. Where a reply should hold a booking and
 * doesn't, its reader throws, so that no empty booking gets out.
 */
import { getUserRoleEnum } from '../../core/app-preferences'
import { isJsonMap, type JsonMap } from '../../core/json-readers'
import type { PageOf } from '../../core/loading/paged-list'
import type { Outcome } from '../../core/outcome'
import { currentLanguage } from '../../texts/localization'
import { besideConfigResult, listResult, mutationResult, queryResult } from '../graphql-client'
import { inside, whole } from '../records/fields'
import { pageAfter, pageReader } from '../records/pages'
import { readTruckBooking, type TruckBooking } from './truck-booking'
import { type TruckConfig, takeOverTruckConfig, truckConfigFields } from './truck-config'

/**
 * A function, because the trader's role and language can change between two requests.
 */
const asked = () => ({ role: getUserRoleEnum(), lang: currentLanguage.peek() })

/**
 * `district` has no selection of its own: it comes as a JSON text, which the reader of a party
 * parses.
 */
const party = 'user_id username business_name profile_image full_name district'

const getBookingListQuery = `query MyQuery($limit: Int, $page: Int, $role: Role, $lang: String) {
  getBookingList(limit: $limit, page: $page, role: $role, lang: $lang) {
    count limit page
    results {
      user_id status commodity { url name } id dispatch_date variant { weight weight_unit }
      driver { id driver_name mobile } supplier { ${party} } buyer { ${party} }
      source_district { name state } target_district { name state }
      rejection_reason driver_call_allowed display_id logistics_id
    }
  }
  getLogisticConfig(role: $role, lang: $lang) { ${truckConfigFields} }
}`

const pageSize = 10

export interface TruckBookingPage extends PageOf<TruckBooking> {
  config: TruckConfig | undefined
}

const readBookings = inside('getBookingList', pageReader(readTruckBooking))

/**
 * `ask` decides how strictly a reply is taken, so that both lists below share one query and one
 * reader. `rowsBefore` isn't sent; it only goes into `pageAfter`, as 10 for page 2 when a full
 * first page came before.
 */
const askForBookings =
  (ask: typeof queryResult) =>
  (page: number, rowsBefore: number): Promise<Outcome<TruckBookingPage>> =>
    ask(getBookingListQuery, { ...asked(), limit: pageSize, page }, (data) => ({
      ...pageAfter(rowsBefore)(readBookings(data)),
      config: takeOverTruckConfig(data),
    }))

/** One page, counted from 1, of the trader's trucks, and how truck booking is set up for him. */
export const getTruckBookings = askForBookings(besideConfigResult)

/** The same for the list that he is shown, which also takes rows with missing parts. */
export const getShownTruckBookings = askForBookings(listResult)

/** The other side is asked for alone: the trader knows himself. */
const getBookingDetailsQuery = (side: 'buyer' | 'supplier') => `query MyQuery($logistics_id: String!, $lang: String) {
  getBookingDetails(logistics_id: $logistics_id, lang: $lang) {
    status user_id commodity { url name }
    ${side} { ${party} la_rating ca_rating is_dummy role is_mq }
    source_district { name state } target_district { name state }
    rejection_reason display_id supporting_images created_at updated_at html_data
  }
}`

/**
 * Any role but "ca" gets the buyer.
 */
const otherSide = () => (getUserRoleEnum() === 'ca' ? 'supplier' : 'buyer')

export const getTruckBookingDetails = (logisticsId: string) =>
  queryResult(
    getBookingDetailsQuery(otherSide()),
    { logistics_id: logisticsId, lang: asked().lang },
    ({ getBookingDetails }) => {
      // Spreading null below would give a booking that is empty but for its id.
      if (!isJsonMap(getBookingDetails)) throw new TypeError('The reply holds no booking')
      // The query doesn't ask for `logistics_id`, so the one that was asked with is put in;
      // without it the record couldn't be used for further requests.
      return readTruckBooking({ ...getBookingDetails, logistics_id: logisticsId })
    },
  )

/**
 * Asks for one field and reads only that. Handing this reply to `takeOverTruckConfig` would read
 * the missing fields as "no" and switch off the offer of a truck.
 */
const getAgentCountQuery = `query BookingConfig($role: Role, $lang: String) {
  getLogisticConfig(role: $role, lang: $lang) { agent_count }
}`

/** How many counterparties the trader has. */
export const getAgentCount = () =>
  queryResult(getAgentCountQuery, asked(), inside('getLogisticConfig', whole('agent_count')))

const createBookingMutation = `mutation MyMutation($input: BookingInput!, $role: Role) {
  createBooking(input: $input, role: $role) { id logistics_id }
}`

/** What the back end wants to know of a truck. */
export interface BookingInput {
  variant_id: number
  commodity_id: number
  user_id: string
  target_district_id: string
  source_district_id: string
  /** yyyy-MM-dd */
  dispatch_date: string
}

/**
 * The reply names nothing but ids, so the other members of the record would be empty and are
 * dropped. Without a `logisticsId` nobody could say which truck was booked, so that doesn't count
 * as done.
 */
function readCreated(data: JsonMap) {
  const { logisticsId } = inside('createBooking', readTruckBooking)(data)
  if (!logisticsId) throw new TypeError('The reply holds no booking')
  return { logisticsId }
}

/**
 * `key` stands for one truck: a repeated request needs the same key, so that a back end that knows
 * keys doesn't book twice, and another truck needs a new one, even if all its data are equal.
 */
export const createTruckBooking = (input: BookingInput, key: string) =>
  mutationResult(createBookingMutation, { input, role: getUserRoleEnum() }, readCreated, key)

/**
 * `answer` becomes part of the query text, so it must be a field that the mutation can return; the
 * values themselves travel as variables.
 */
const updateBooking = (change: JsonMap, answer: string) =>
  mutationResult(
    `mutation MyMutation($input: UpdateBookingInput!) { updateLogisticBooking(input: $input) { ${answer} } }`,
    { input: change },
  )

/** Names the buyer or the supplier of a booking, whichever the trader isn't himself. */
export function setTruckCounterparty(logisticsId: string, userId: string) {
  // For a "ca" this is `supplier_id`, which serves both as the member to change and as the field
  // to get back.
  const side = `${otherSide()}_id`
  return updateBooking({ logistics_id: logisticsId, [side]: userId }, side)
}

/** These papers take the place of all that the booking has. */
export const setTruckPapers = (logisticsId: string, urls: readonly string[]) =>
  updateBooking({ logistics_id: logisticsId, supporting_images: urls }, 'supporting_images')

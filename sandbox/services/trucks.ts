/*
 * Lets a signed-in trader see truck sizes and loading hours over REST, and book, list and update
 * trucks over GraphQL. Bookings live in world.truckBookings: createBooking adds one with a single
 * side filled in, updateBooking can name the other side and replace the papers, and the queries
 * read them back through bookingDocument. Reads and updates go through truckBookingsOf, which
 * picks the bookings for the trader who asks. Input that doesn't fit is refused by throwing.
 */
import {
  getMapCheckedInt,
  getMapCheckedMap,
  getMapCheckedString,
  getMapCheckedTexts,
} from '../../src/core/json-readers'
import { graphPage } from '../list-pages'
import { type Ask, done, type SandboxService } from '../service'
import { commodityWithId } from '../world/commodities'
import { placeWithId } from '../world/places'
import { firstTruckDay, hasTrucks, type TruckBooking, truckBookingsOf, truckWeights } from '../world/trucks'
import type { Trader } from '../world/world'
import { bookingDocument, truckTexts, weightUnit } from './truck-documents'
import { truckTypes } from './truck-types'

function configOf({ world, trader }: Ask, language: string) {
  const count = truckBookingsOf(world, trader).length
  // A trader whose place isn't found still gets a configuration, with is_location_serviceable
  // false.
  const home = placeWithId(trader.placeId)
  return {
    past_booking_count: count,
    have_past_booking: count > 0,
    is_location_serviceable: home !== undefined && hasTrucks(home),
    show_logistic_card: true,
    next_available_booking_date: String(firstTruckDay()),
    agent_count: world.partiesOf(trader).length,
    max_tool_tip_time: 5,
    ...truckTexts(language),
  }
}

/**
 * The search covers the trader's own selection and not the whole world, so a booking outside it
 * gives the same error as an id that doesn't exist. The id is compared strictly and without
 * conversion.
 */
function findBooking({ world, trader }: Ask, id: unknown): TruckBooking {
  const booking = truckBookingsOf(world, trader).find(({ logisticsId }) => logisticsId === id)
  if (!booking) throw new Error('This booking is not there any more')
  return booking
}

/**
 * Gives the id back once the place is known to have trucks, so that createBooking can check and
 * fill a field in one step. A throw stops the booking before it is stored.
 */
function servedPlace(id: string) {
  const place = placeWithId(id)
  if (!place || !hasTrucks(place)) throw new Error('No trucks are booked there')
  return place.id
}

/**
 * The caller is entered on their own side: a 'ca' fills caId and leaves laId empty, and anyone
 * else the reverse. nameParty can fill the empty side later.
 */
function createBooking(args: Record<string, unknown>, { world, trader }: Ask) {
  const input = getMapCheckedMap(args, 'input')
  const text = (key: string) => getMapCheckedString(input, key)
  const dispatchDate = text('dispatch_date')
  const variantId = getMapCheckedInt(input, 'variant_id')
  const commodity = commodityWithId(getMapCheckedInt(input, 'commodity_id'))
  if (text('user_id') !== trader.id) throw new Error('This is not yours')
  if (!commodity) throw new Error('Please choose a commodity')
  if (!truckWeights.some(({ id, isOffered }) => isOffered && id === variantId)) throw new Error('Please choose a truck')
  // The day starts at midnight in India, so 2025-03-10 counts from 18:30 UTC on 2025-03-09. A date
  // that can't be read gives NaN, for which >= is false, and the negation refuses it as well; a
  // plain < would let it through.
  if (!(Date.parse(`${dispatchDate}T00:00:00+05:30`) >= firstTruckDay())) throw new Error('Please choose a later day')
  const id = world.nextId()
  const now = Date.now()
  const booking: TruckBooking = {
    id,
    logisticsId: `L${id}`,
    creatorId: trader.id,
    caId: trader.role === 'ca' ? trader.id : '',
    laId: trader.role === 'ca' ? '' : trader.id,
    commodityId: commodity.id,
    variantId,
    sourceId: servedPlace(text('source_district_id')),
    targetId: servedPlace(text('target_district_id')),
    dispatchDate,
    status: 'pending',
    createdAt: now,
    updatedAt: now,
    papers: [],
  }
  // The booking is stored only after the checks and both place lookups have passed, so refused
  // input leaves no booking behind.
  world.truckBookings.push(booking)
  return { id, logistics_id: booking.logisticsId }
}

/** Only the other side can be named, and only somebody whom the trader knows. */
function nameParty({ world, trader }: Ask, booking: TruckBooking, id: string, role: Trader['role']) {
  // The role is that of the side to be filled. A 'ca' who sends buyer_id is stopped here, and one
  // who sends supplier_id may go on to fill laId.
  if (trader.role === role) throw new Error('This is your own side')
  if (!world.partiesOf(trader).some((party) => party.id === id)) throw new Error('Please choose a counterparty')
  booking[role === 'ca' ? 'caId' : 'laId'] = id
}

function updateBooking(args: Record<string, unknown>, ask: Ask) {
  const input = getMapCheckedMap(args, 'input')
  const booking = findBooking(ask, input.logistics_id)
  // A missing, null or empty id leaves its side as it was. An empty list of images is truthy,
  // though, so it removes the papers. The answer repeats the ids as they were sent, but gives the
  // papers as they are stored.
  const { supplier_id, buyer_id, supporting_images } = input
  if (supplier_id) nameParty(ask, booking, String(supplier_id), 'la')
  if (buyer_id) nameParty(ask, booking, String(buyer_id), 'ca')
  if (supporting_images) booking.papers = getMapCheckedTexts(input, 'supporting_images')
  booking.updatedAt = Date.now()
  return { supplier_id, buyer_id, supporting_images: booking.papers }
}

/**
 * The id of a slot is its position plus one: 10:00 to 14:00 is slot 2. Inserting a row earlier
 * would renumber those after it.
 */
const hours = [
  ['06:00:00', '10:00:00'],
  ['10:00:00', '14:00:00'],
  ['14:00:00', '18:00:00'],
]

/**
 * The variant list also holds sizes that aren't offered, marked by visible_on_app, and
 * createBooking refuses those. Weights are in tonnes, so 1.5 is sent as 1500 in weight_in_kg.
 */
export const trucks: SandboxService = {
  signedIn: {
    'GET APP /logistic/variant': ({ query }) =>
      done(
        truckWeights.map(({ id, weight, isOffered }) => ({
          id,
          variant_name: `T${id}`,
          weight,
          weight_unit: weightUnit(query.lang ?? ''),
          weight_in_kg: weight * 1000,
          is_active: true,
          visible_on_app: isOffered,
        })),
      ),
    'GET APP /logistic/slots': () =>
      done(hours.map(([start, end], index) => ({ id: index + 1, slot_name: '', start_time: start, end_time: end }))),
  },
  graph: {
    types: truckTypes,
    queries: `
      getLogisticConfig(role: Role, lang: String): TruckConfig!
      getBookingList(limit: Int, page: Int, role: Role, lang: String): TruckBookingPage!
      getBookingDetails(logistics_id: String!, lang: String): TruckBooking!
    `,
    mutations: `
      createBooking(input: BookingInput!, role: Role): CreatedBooking!
      updateLogisticBooking(input: UpdateBookingInput!): UpdatedBooking!
    `,
    resolvers: {
      getLogisticConfig: ({ lang }, ask) => configOf(ask, String(lang)),
      // graphPage hands the language to the callback together with each booking, so lang isn't
      // read here.
      getBookingList: (args, { world, trader }) =>
        graphPage(truckBookingsOf(world, trader), args, (booking, language) =>
          bookingDocument(world, booking, language),
        ),
      getBookingDetails: ({ logistics_id, lang }, ask) =>
        bookingDocument(ask.world, findBooking(ask, logistics_id), String(lang)),
      createBooking,
      updateLogisticBooking: updateBooking,
    },
  },
}

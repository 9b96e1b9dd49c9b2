/*
 * Turns stored truck bookings into the documents that the app reads, with names in the language
 * asked for. bookingDocument builds the full form for the booking list and details, and
 * trucksOfOrder a shorter one that lies inside an order; both draw on the same reasons, weights
 * and truck facts, so a booking reads alike in either place. truckTexts supplies the fixed wording
 * around them. Nothing here changes the world.
 */
import { commodityItem, commodityWithId } from '../world/commodities'
import { goodsNames } from '../world/goods-names'
import { type Names, nameIn, nameMap } from '../world/name-map'
import { placeWithId } from '../world/places'
import { numberPlate, type TruckBooking, type TruckStatus, truckWeights } from '../world/trucks'
import type { Order, World } from '../world/world'
import { traderItem } from './trader-documents'

export const weightUnit = (language: string) => nameIn(goodsNames('Tonne'), language)

/**
 * A place that can't be found doesn't throw here: both names are then looked up from undefined.
 */
function placeItem(id: string, language: string) {
  const place = placeWithId(id)
  return { name: nameIn(place?.city, language), state: nameIn(place?.state, language) }
}

/**
 * Only these two statuses have a reason. For the others the lookup gives undefined, which
 * bookingDocument turns into null.
 */
const reasons: Partial<Record<TruckStatus, Names>> = {
  rejected: { en: 'No truck of this size is free on that day', hi: 'उस दिन इतना बड़ा ट्रक खाली नहीं है' },
  cancelled: { en: 'The goods were not ready', hi: 'माल तैयार नहीं था' },
}

const drivers = ['Balwinder Singh', 'Raju Yadav', 'Salim Shaikh', 'Murugan Selvam']

/**
 * Every language but Hindi gets the English sentence. The hours are repeated as start_time and
 * end_time in trucksOfOrder, so a change has to be made in both places.
 */
const truckFacts = (id: number, language: string) =>
  language === 'hi'
    ? `<p>ट्रक <b>${numberPlate(id)}</b> में माल सुबह 7 से 9 के बीच लोड होता है।</p>`
    : `<p>Truck <b>${numberPlate(id)}</b> is loaded between 7 and 9 in the morning.</p>`

/**
 * The driver is worked out from the booking's id and not stored, so repeated requests show the
 * same one. Id 6 takes the name at index 6 % 4 = 2 and the number 9300000006. Before approval, and
 * after a rejection or cancellation, there is no driver.
 */
function driverOf({ id, status }: TruckBooking) {
  if (status !== 'approved') return null
  return { id, driver_name: drivers[id % drivers.length], mobile: String(9_300_000_000 + id) }
}

/** The place is a text within a text. */
function partyItem(world: World, id: string, language: string) {
  const trader = world.traderWithId(id)
  // A new booking has an empty id on the side that isn't named yet, so a missing trader is an
  // ordinary case and gives null.
  if (!trader) return null
  // The inner call makes a text of the object and the outer one quotes that text again, so a
  // reader has to parse twice to reach name and state.
  const district = JSON.stringify(JSON.stringify(placeItem(trader.placeId, language)))
  return { ...traderItem(trader), full_name: trader.name, is_dummy: false, district }
}

/** The moment in UTC, without a fraction. */
export const momentOf = (time: number) => `${new Date(time).toISOString().slice(0, 19)}Z`

/**
 * A booking holds only the id of its truck size. An id that is not in truckWeights gives an
 * undefined weight, which the schema allows.
 */
const weightOf = ({ variantId }: TruckBooking) => truckWeights.find(({ id }) => id === variantId)?.weight

/**
 * The keys have to match the TruckBooking type of the GraphQL schema. Most texts follow the
 * language, but rejection_reason goes through nameMap and is sent as a JSON text, whereas
 * trucksOfOrder sends the reason in one language.
 */
export function bookingDocument(world: World, booking: TruckBooking, language: string) {
  // Approval brings the driver and the truck's text. Calling also depends on the id: approved
  // booking 8 has a driver who can't be called, since 8 % 4 is 0, and booking 9 has one who can.
  const { status, id } = booking
  // The assertion needs a booking whose commodity exists. createBooking checks this before it
  // stores one, and bookings from elsewhere have to keep to it too.
  const commodity = commodityWithId(booking.commodityId)!
  const reason = reasons[status]
  return {
    id,
    logistics_id: booking.logisticsId,
    display_id: `ZT${id}`,
    user_id: booking.creatorId,
    status,
    dispatch_date: booking.dispatchDate,
    created_at: momentOf(booking.createdAt),
    updated_at: momentOf(booking.updatedAt),
    commodity: { name: nameIn(commodity, language), url: commodityItem(commodity).url },
    variant: {
      weight: weightOf(booking),
      weight_unit: weightUnit(language),
    },
    driver: driverOf(booking),
    driver_call_allowed: status === 'approved' && id % 4 !== 0,
    buyer: partyItem(world, booking.caId, language),
    supplier: partyItem(world, booking.laId, language),
    source_district: placeItem(booking.sourceId, language),
    target_district: placeItem(booking.targetId, language),
    rejection_reason: reason ? JSON.stringify(nameMap(reason)) : null,
    html_data: status === 'approved' ? truckFacts(id, language) : '',
    supporting_images: booking.papers,
  }
}

/** The truck of an order, as it lies in the order's own document. */
export const trucksOfOrder = (world: World, order: Order, language: string) =>
  world.truckBookings
    .filter(({ orderId }) => orderId === order.id)
    .map((booking) => ({
      id: booking.id,
      display_id: `ZT${booking.id}`,
      status: booking.status,
      rejection_reason: nameIn(reasons[booking.status], language),
      html_data: booking.status === 'approved' ? truckFacts(booking.id, language) : '',
      source_address: '',
      destination_address: '',
      dispatch_date: booking.dispatchDate,
      start_time: '07:00:00',
      end_time: '09:00:00',
      weight: weightOf(booking),
      weight_unit: weightUnit(language),
    }))

/**
 * The icon is the name of a picture, not a text: truckTexts separates it from the wordings, and
 * pictureOf makes 'goods' into /pages/pictures/trucks/goods.svg.
 */
const steps = [
  { icon: 'goods', en: 'Say what goes where', hi: 'बताएँ क्या कहाँ जाना है' },
  { icon: 'call', en: 'We call you back', hi: 'हम आपको कॉल करेंगे' },
  { icon: 'truck', en: 'The truck comes', hi: 'ट्रक आ जाएगा' },
]

const benefits: readonly Names[] = [
  { en: 'Trucks from 1.5 to 21 tonnes', hi: '1.5 से 21 टन तक के ट्रक' },
  { en: 'Drivers whom we know', hi: 'ड्राइवर, जिन्हें हम जानते हैं' },
  { en: 'You can call the driver on the way', hi: 'रास्ते में ड्राइवर को कॉल कर सकते हैं' },
  { en: 'The transport papers in one place', hi: 'बिल्टी एक ही जगह' },
]

/**
 * One name serves two files, so 'truck' needs both truck.webm and truck.svg among the videos. The
 * id sent is the position plus one, so a new order of the films changes their ids.
 */
const films: readonly (Names & { name: string })[] = [
  { name: 'truck', en: 'How to book a truck', hi: 'ट्रक कैसे बुक करें' },
  { name: 'calling', en: 'How to call a trader', hi: 'व्यापारी को कॉल कैसे करें' },
]

const pictureOf = (name: string) => `/pages/pictures/trucks/${name}.svg`

/** What the screens of truck booking tell about it, much of it as JSON texts. */
export const truckTexts = (language: string) => ({
  booking_steps_title: nameIn({ en: 'Three steps to a truck', hi: 'तीन कदम में ट्रक' }, language),
  booking_steps: JSON.stringify(
    steps.map(({ icon, ...names }) => ({ icon: pictureOf(icon), text: nameIn(names, language) })),
  ),
  booking_benefits_title: nameIn({ en: 'What you get', hi: 'आपको क्या मिलता है' }, language),
  booking_benefits: JSON.stringify(
    benefits.map((names) => ({ icon: pictureOf('tick'), text: nameIn(names, language) })),
  ),
  video_banners_title: nameIn({ en: 'See how it works', hi: 'देखें यह कैसे होता है' }, language),
  video_banners: JSON.stringify(
    films.map(({ name, ...names }, index) => ({
      id: index + 1,
      name: nameIn(names, language),
      link: `/pages/pictures/videos/${name}.webm`,
      thumbnail: `/pages/pictures/videos/${name}.svg`,
    })),
  ),
  created_by_color_map: JSON.stringify({ self: '#198548', counterparty: '#BD276D' }),
  status_formatting: JSON.stringify({}),
})

/*
 * Answers three questions about mandi prices: which commodities are traded, what one commodity
 * costs in each mandi, and how its price has moved in one of them. The handlers take their
 * filters, paging and language from the query and compute the rows from the world's price lists at
 * each request. Names go out in English or as stored, with the wording for the asked language
 * under expected_lang.
 */
import type { Ask, SandboxService } from '../service'
import { type Commodity, commodities, commodityWithId } from '../world/commodities'
import { goodsNames } from '../world/goods-names'
import { isCalled, type Names, nameIn } from '../world/name-map'
import type { Place } from '../world/places'
import { commodityNamed, mandisWith, type Price, pricesOf } from '../world/prices'

type Query = Ask['query']

const inLanguage =
  ({ lang }: Query) =>
  (name: Names) =>
    nameIn(name, lang)

const quintal = goodsNames('Quintal')
const kilometres = goodsNames('km')

/** The very first row is 0, and the first of a later page one more than are held. */
const pageFrom = <Row>(rows: readonly Row[], { from, size }: Query) => {
  // Size 10 with from 0 gives rows 0 to 9, and from 11 continues at index 10. A missing from or
  // size turns into NaN, and the page comes out empty.
  const before = Math.max(Number(from) - 1, 0)
  return rows.slice(before, before + Number(size))
}

const latest = (commodity: Commodity, place: Place) => pricesOf(commodity, place, 2)[0]!

/**
 * Needs at least one price, as Math.min of nothing is Infinity. That is why mandiList leaves the
 * range out when it has no quotes.
 */
function rangeOf(prices: readonly Price[]) {
  return {
    min_price: Math.min(...prices.map(({ lowest }) => lowest)),
    max_price: Math.max(...prices.map(({ highest }) => highest)),
  }
}

function commodityRow(commodity: Commodity, query: Query) {
  const mandis = mandisWith(commodity)
  const say = inLanguage(query)
  return {
    id: commodity.id,
    name: commodity.en,
    image_url: `/pages/pictures/commodities/${commodity.picture}.svg`,
    total_mandis: mandis.length,
    ...rangeOf(mandis.map((place) => latest(commodity, place))),
    expected_lang: { name: say(commodity), weight_unit: say(quintal) },
  }
}

/** The trader's own commodities come in front of the first page, and count like all others. */
function commodityList({ trader, query }: Ask) {
  const found = commodities.filter((commodity) => isCalled(commodity, query.commodity))
  // Ids without a commodity are dropped, and so are own commodities that the search does not
  // match.
  const own = trader.commodityIds.flatMap((id) => commodityWithId(id) ?? []).filter((one) => found.includes(one))
  const others = found.filter((commodity) => !own.includes(commodity))
  const isFirst = Number(query.from) === 0
  // The app counts the own rows among those it holds. With 2 own and a size of 10 it holds 12
  // after the first page and asks from 13; less 2 that is 11, the eleventh of the others.
  const from = isFirst ? 0 : Number(query.from) - own.length
  const row = (commodity: Commodity) => commodityRow(commodity, query)
  return {
    result: {
      total_commodities: found.length,
      user_commodities: isFirst ? own.map(row) : [],
      data: pageFrom(others, { ...query, from: String(from) }).map(row),
    },
  }
}

/** As the crow flies, in kilometres. */
function distanceTo({ latitude, longitude }: Place, query: Query) {
  if (!query.latitude || !query.longitude) return undefined
  const radians = (degrees: number) => (degrees * Math.PI) / 180
  const [north, east] = [Number(query.latitude), Number(query.longitude)]
  // Degrees of longitude shrink away from the equator, so the east-west part is scaled by the
  // cosine of the middle latitude. One degree north is 111 km, but one degree east at latitude 20
  // is 104 km. 6371 is the earth's radius in kilometres.
  const narrowing = Math.cos(radians((north + latitude) / 2))
  return Math.round(6371 * Math.hypot(radians(latitude - north), radians(longitude - east) * narrowing))
}

interface Quote {
  place: Place
  price: Price
  distance: number | undefined
}

/**
 * Distances are missing for all quotes or for none, since they hang on the query. Without them
 * each pair compares as equal and the stable sort keeps the given order.
 */
const nearestFirst = (one: Quote, other: Quote) => (one.distance ?? 0) - (other.distance ?? 0)
const cheapestFirst = (one: Quote, other: Quote) => one.price.modal - other.price.modal

const sortings = [
  { name: { en: 'Nearest first', hi: 'सबसे पास' }, field: 'distance', type: 'asc', order: nearestFirst },
  {
    name: { en: 'Highest price', hi: 'सबसे ज़्यादा भाव' },
    field: 'modal_price',
    type: 'desc',
    // Swapping the two arguments turns the order round.
    order: (one: Quote, other: Quote) => cheapestFirst(other, one),
  },
  { name: { en: 'Lowest price', hi: 'सबसे कम भाव' }, field: 'modal_price', type: 'asc', order: cheapestFirst },
]

function mandiList({ query }: Ask) {
  const say = inLanguage(query)
  const commodity = commodityNamed(query.commodity ?? '')
  const quotes = (commodity ? mandisWith(commodity) : []).map((place) => ({
    place,
    price: latest(commodity!, place),
    distance: distanceTo(place, query),
  }))
  // The search narrows count and data, while total_mandis and the price range still cover all
  // mandis of the commodity.
  const found = quotes.filter(
    ({ place }) => isCalled(place.city, query.market) || isCalled(place.district, query.market),
  )
  // The app sends back a field and type from sorting_fields. An unknown or missing pair falls back
  // to the nearest first.
  const { order } =
    sortings.find(({ field, type }) => field === query.sort_by && type === query.sort_type) ?? sortings[0]!
  return {
    result: {
      total_mandis: quotes.length,
      count: found.length,
      ...(quotes.length > 0 && rangeOf(quotes.map(({ price }) => price))),
      sorting_fields: sortings.map(({ name, field, type }) => ({ name: say(name), field, type })),
      data: pageFrom(found.sort(order), query).map(({ place, price, distance }) => ({
        min_price: price.lowest,
        max_price: price.highest,
        modal_price: price.modal,
        arrival_date: price.day,
        ...(distance !== undefined && { distance, distance_unit: say(kilometres) }),
        expected_lang: {
          market: say(place.city),
          district: say(place.district),
          state: say(place.state),
          commodity: say(commodity!),
          weight_unit: say(quintal),
        },
      })),
    },
  }
}

/** The mandi goes by the name that its list has shown. */
function priceTrend({ query }: Ask) {
  const commodity = commodityNamed(query.commodity ?? '')
  // The name is compared with the city's name in every language, so it is found whichever language
  // the list was shown in. An unknown commodity or mandi gives an empty trend.
  const place = commodity && mandisWith(commodity).find(({ city }) => Object.values(city).includes(query.market ?? ''))
  const days = Number(query.days)
  // More days are fetched than shown, because each row is compared with the one after it, which is
  // the older one. For 7 days the seventh row still finds an eighth. A modal price of 1,900 after
  // 1,950 is 'decreasing'; an equal price, or one with nothing older, is 'increasing'.
  const prices = place ? pricesOf(commodity, place, days + 2) : []
  return {
    result: {
      data: prices.slice(0, days).map(({ day, lowest, highest, modal }, index) => ({
        arrival_date: day,
        cost: `${lowest}-${highest}`,
        modal_price: modal,
        price_trend: modal < (prices[index + 1]?.modal ?? modal) ? 'decreasing' : 'increasing',
      })),
    },
  }
}

export const mandiRates: SandboxService = {
  signedIn: {
    'GET MANDI_RATE /commodity/mandilist': commodityList,
    'GET MANDI_RATE /commodity/mandidetail': mandiList,
    'GET MANDI_RATE /mandi/commoditypricetrend': priceTrend,
  },
}

import { dayLength } from '../../src/core/day-length'
import { type Commodity, commodities } from './commodities'
import { dayOf } from './days'
import { type Place, places } from './places'

/** The same number from 0 to 1 for the same values, so that everybody hears of the same price. */
function chance(...values: number[]) {
  const mixed = values.reduce((seed, value) => Math.imul(seed ^ value, 0x9e3779b1) ^ (seed >>> 15), 0x2545f491)
  return ((Math.imul(mixed ^ (mixed >>> 13), 0x85ebca6b) ^ (mixed >>> 16)) >>> 0) / 2 ** 32
}

const weekAndHalf = 10

export interface Price {
  /** yyyy-MM-dd */
  day: string
  /** Rupees per quintal. */
  lowest: number
  highest: number
  modal: number
}

const toTens = (rupees: number) => Math.round(rupees / 10) * 10

/** Prices drift from week to week and jump a little from day to day; each mandi has its own level. */
function priceOn(day: number, commodity: Commodity, place: Place): Price {
  const mandi = Number(place.id)
  const level = 0.85 + chance(commodity.id, mandi) * 0.35
  const drift = Math.sin(day / weekAndHalf + commodity.id) * 0.08 + Math.sin(day / 4 + mandi) * 0.04
  const jump = (chance(commodity.id, mandi, day) - 0.5) * 0.06
  const modal = commodity.rate * level * (1 + drift + jump)
  const spread = 0.08 + chance(mandi, day) * 0.08
  return {
    day: dayOf(day * dayLength),
    lowest: toTens(modal * (1 - spread)),
    highest: toTens(modal * (1 + spread)),
    modal: toTens(modal),
  }
}

/** A mandi rests one day a week. */
const isOpen = (day: number, place: Place) => (day + Number(place.id)) % 7 !== 0

/** The newest price first: today's, or yesterday's where the mandi rests. */
export function pricesOf(commodity: Commodity, place: Place, days: number): Price[] {
  const today = Math.floor(Date.parse(dayOf(Date.now())) / dayLength)
  return Array.from({ length: days }, (_, ago) => today - ago)
    .filter((day) => isOpen(day, place))
    .map((day) => priceOn(day, commodity, place))
}

/** Onions are sold everywhere, other goods in fewer mandis. */
export const mandisWith = (commodity: Commodity) =>
  places.filter(
    ({ id }) => commodity.en === 'Onion' || chance(commodity.id, Number(id), 7) < 0.2 + (commodity.id % 5) / 6,
  )

export const commodityNamed = (name: string) => commodities.find(({ en }) => en === name)

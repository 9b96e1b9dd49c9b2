import { getDay } from '../../core/dates'
import { type Field, recordReader, rows, text } from '../records/fields'

/** A single price is both the lowest and the highest. */
const price =
  (place: 0 | 1): Field<string> =>
  (map) => {
    const prices = text('cost')(map).split('-')
    return (prices[place] ?? prices[0] ?? '').trim()
  }

/** What a commodity cost in one mandi on one day. */
export type DayRate = ReturnType<typeof readDayRate>

const readDayRate = recordReader({
  /** yyyy-MM-dd */
  arrivalDate: text('arrival_date'),
  /** Nothing when the date can't be read. */
  day: (map) => getDay(text('arrival_date')(map)),
  minPrice: price(0),
  maxPrice: price(1),
  modalPrice: text('modal_price'),
  isFalling: (map) => text('price_trend')(map) === 'decreasing',
})

/** The newest day first. */
export const readPriceTrend = rows('data', readDayRate)

import { getDay, getToday } from '../../core/dates'
import { dayLength } from '../../core/day-length'
import { isInForeground } from '../../core/foreground'
import { getFormattedAmount } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { writeDay } from '../../texts/written-days'

/** ₹1,800; a price that nobody has sent isn't nothing. */
export const getPrice = (price: string) => {
  const amount = getFormattedAmount(price)
  return amount ? `₹${amount}` : '--'
}

interface Prices {
  minPrice: string
  maxPrice: string
}

/** Min ₹1,200 - Max ₹1,900 */
export function getPriceRange({ minPrice, maxPrice }: Prices) {
  const [lowest, highest] = [getFormattedAmount(minPrice), getFormattedAmount(maxPrice)]
  if (!lowest || !highest) return getString('notAvailable')
  return `${getString('min')} ₹${lowest} - ${getString('max')} ₹${highest}`
}

/** A day by its date, or by these words where it is today or yesterday. */
export function nameDay(day: Date, ...[today, yesterday]: [today: TextKey, yesterday: TextKey]) {
  // Whoever comes back to the app may do so on the next day.
  void isInForeground.value
  const daysAgo = Math.round((getDay(getToday())!.getTime() - day.getTime()) / dayLength)
  const word = [today, yesterday][daysAgo]
  return word ? getString(word) : writeDay(day)
}

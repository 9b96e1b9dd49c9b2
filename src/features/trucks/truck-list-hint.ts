import { AppPreferences } from '../../core/app-preferences'
import { dayLength } from '../../core/day-length'

/**
 * Whether the list points at its introduction now: on the first visit, then once a day for as many minutes as the
 * operator wants. Who has looked at it is left in peace.
 */
export function takeListHint(minutes: number) {
  const {
    isTruckBookingToolTipSelected: hasLooked,
    tooltipFirstShownAt: first,
    tooltipLastShownAt: last,
  } = AppPreferences
  const now = Date.now()
  const isDue = first === 0 || (now - last >= dayLength && now < first + minutes * 60_000)
  if (hasLooked || !isDue) return false
  if (first === 0) AppPreferences.tooltipFirstShownAt = now
  AppPreferences.tooltipLastShownAt = now
  return true
}

/*
 * Checks when the list points at its introduction, by setting the stored times back from now and
 * then asking twice.
 */
import { expect, test } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { takeListHint } from './truck-list-hint'

const day = 86_400_000

// The 10,080 minutes are seven days, so two days after the first showing the hint is still due;
// with five minutes that time is long over.
test.each([
  { name: 'the first visit', first: 0, last: 0, isGiven: true },
  { name: 'the same day', first: day / 2, last: day / 2, minutes: 10_080, isGiven: false },
  { name: 'two days later', first: 2 * day, last: 2 * day, minutes: 10_080, isGiven: true },
  { name: 'two days later, where it is for five minutes', first: 2 * day, last: 2 * day, isGiven: false },
  { name: 'he has looked at it', first: 0, last: 0, hasLooked: true, isGiven: false },
])('the way to the introduction is pointed out: $name', ({ first, last, minutes = 5, hasLooked = false, isGiven }) => {
  const now = Date.now()
  // A 0 stays 0, which stands for never shown.
  const firstShownAt = first && now - first
  Object.assign(AppPreferences, {
    isTruckBookingToolTipSelected: hasLooked,
    tooltipFirstShownAt: firstShownAt,
    tooltipLastShownAt: last && now - last,
  })
  expect(takeListHint(minutes)).toBe(isGiven)
  // Whether just given or refused, the hint isn't due again at once.
  expect(takeListHint(minutes)).toBe(false)
  if (first) expect(AppPreferences.tooltipFirstShownAt).toBe(firstShownAt)
})

/*
 * Renders the counterparty card for both roles and checks that the payment guarantee shows for a
 * buyer but not for a supplier, though both carry the same mark.
 */
import { render } from 'preact'
import { expect, test } from 'vitest'
import { getTruckCounterparty, readTruckBooking } from '../../backend/trucks/truck-booking'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { CounterpartyCard } from './truck-sections'

test.each([
  { role: 'ca', own: 'la', side: 'buyer', isGuaranteed: true },
  { role: 'la', own: 'ca', side: 'supplier', isGuaranteed: false },
])('the payments of a $side are guaranteed: $isGuaranteed', async ({ role, own, side, isGuaranteed }) => {
  await switchLanguage('en')
  AppPreferences.userRole = own
  // The party sits under the key of its side, and its role is the opposite of the user's own.
  const booking = readTruckBooking({ [side]: { user_id: '2', role, zorvi_assured: true } })
  const host = document.createElement('div')
  // Preact's first render is synchronous, so the text can be read right after it.
  render(<CounterpartyCard party={getTruckCounterparty(booking)!} onCall={() => {}} />, host)
  expect(host.textContent.includes('PAYMENT GUARANTEE')).toBe(isGuaranteed)
})

/*
 * Runs the list controller against a sandboxed back end to check that a missing configuration
 * neither costs him his trucks nor wipes out an earlier configuration.
 */
import { expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import { TruckListController } from './truck-list-controller'

test('his trucks are there although nothing is said of how booking is set up, and what was known of that stays', async () => {
  const sandbox = createSandbox()
  vi.stubGlobal('fetch', sandbox.fetch)
  const { token, user_id: userId } = await sandbox.call('POST', 'traders', {
    mobile: '9876543210',
    role: 'la',
    trucks: 3,
  })
  Object.assign(AppPreferences, { apiToken: token, userId, userRole: 'la' })
  const silent = { service: 'GRAPHQL', reply: { data: { getLogisticConfig: null } } }
  const { bookings, config } = new TruckListController()

  // With the rule in place the configuration comes back as null, yet all 3 trucks must be listed.
  await sandbox.call('POST', 'rules', silent)
  await bookings.reload()
  expect([bookings.rows.value.length, config.value]).toEqual([3, undefined])

  // Lifting the rule lets one reload bring the configuration; the next comes without it again, so
  // what is checked below can only stem from the one before.
  await sandbox.call('DELETE', 'rules')
  await bookings.reload()
  await sandbox.call('POST', 'rules', silent)
  await bookings.reload()
  expect(config.value).toMatchObject({ pastBookingCount: 3, isCardShown: true })
  expect(AppPreferences.logisticCardEnabled).toBe(true)
})

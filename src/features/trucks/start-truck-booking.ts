import { getTruckConfig, type TruckConfig } from '../../backend/trucks/truck-config'
import { AppPreferences } from '../../core/app-preferences'
import { newTruckIntent, type TruckStart, truckIntroIntent, truckListIntent } from '../../navigation/truck-intents'
import { markPlace } from '../../navigation/when-in-front'
import { getRoleByUser, sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { readWithLoader } from '../../ui/overlays/loader'

function tellStart(start: TruckStart, config: TruckConfig | undefined) {
  if (start === 'rates')
    sendGlobalEvent('app_truck_booking', 'CLICK', {
      role: getRoleByUser(),
      screen: 'Mandi Rates',
      count: String(config?.pastBookingCount ?? ''),
    })
  else sendGlobalEvent('deeplink', 'PAGE_LOAD', { role: AppPreferences.userRole, screen: 'truck_booking' })
}

/** Leads a trader to his bookings; one who has none yet to his first, and a managed client to customer care. */
export async function startTruckBooking(start: TruckStart) {
  const untilBack = markPlace()
  const outcome = await readWithLoader(getTruckConfig())
  if (outcome.status !== 'done') return tellFailure(outcome)
  if (!(await untilBack())) return undefined
  const config = outcome.value
  tellStart(start, config)
  // Where nothing is said of earlier bookings, his list shows whether there are any.
  if (config?.pastBookingCount !== 0) return truckListIntent(start === 'rates' ? 'Mandi Rates' : 'deeplink')
  if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
  if (start === 'logistics_booking') return truckIntroIntent('deeplink')
  return newTruckIntent('Mandi Rates', config)
}

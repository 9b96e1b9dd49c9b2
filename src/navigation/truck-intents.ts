import type { LocationModel } from '../backend/records/location-model'
import type { TruckConfig } from '../backend/trucks/truck-config'
import { mandiRatesPage } from './mandi-intents'
import { fetchCode } from './missing-code'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

export interface TruckIntroProps {
  /** The opener's name in the events, here and below. */
  screen: 'deeplink' | 'manage'
}

/** What truck booking is, and the way to a truck. */
export const truckIntroIntent = (screen: TruckIntroProps['screen']) =>
  void openScreen<void, TruckIntroProps>(
    () => import('../features/trucks/truck-intro-screen').then(({ TruckIntroScreen }) => TruckIntroScreen),
    { screen },
  )

export interface TruckListProps {
  screen: 'Mandi Rates' | 'deeplink' | 'booking_details'
}

/** The trucks that the trader has booked. */
export const truckListIntent = (screen: TruckListProps['screen']) =>
  void openScreen<void, TruckListProps>(
    () => import('../features/trucks/truck-list-screen').then(({ TruckListScreen }) => TruckListScreen),
    { screen },
  )

export interface NewTruckProps {
  screen: 'Mandi Rates' | 'info' | 'manage'
  config: TruckConfig
}

/** The form for a new booking. */
export const newTruckIntent = (screen: NewTruckProps['screen'], config: TruckConfig) =>
  void openScreen<void, NewTruckProps>(
    () => import('../features/trucks/new-truck-screen').then(({ NewTruckScreen }) => NewTruckScreen),
    { screen, config },
  )

export interface TruckPlaceProps {
  side: 'source' | 'destination'
  /** What is chosen so far. */
  place: LocationModel | undefined
}

/** Lets the trader choose where a truck sets out or arrives, among the places that are served. */
export const truckPlaceIntent = (props: TruckPlaceProps) =>
  openScreen<LocationModel, TruckPlaceProps>(
    () => import('../features/trucks/truck-place-screen').then(({ TruckPlaceScreen }) => TruckPlaceScreen),
    props,
  ).closed

export interface TruckDetailsProps {
  logisticsId: string
  /** It has just been booked. */
  isNew: boolean
}

/** The page of one truck. */
export const truckDetailsPage = 'truck_booking_details'

export const truckDetailsIntent = (logisticsId: string, { isNew = false } = {}) =>
  void openScreen<void, TruckDetailsProps>(
    () => import('../features/trucks/truck-details-screen').then(({ TruckDetailsScreen }) => TruckDetailsScreen),
    { logisticsId, isNew },
    { name: truckDetailsPage },
  )

/** The bookings as they are now, in place of all that lies above the rates or, for who didn't come from there, home. */
export function returnToTruckList() {
  const pages = pageStack.pages.peek()
  const start = pages.findLastIndex(({ options }, index) => index === 0 || options.name === mandiRatesPage)
  truckListIntent('booking_details')
  pageStack.remove(pages.slice(start + 1))
}

/** Leads a trader to his bookings, or to the first one. */
export async function followTruckLink(link: 'logistics_booking' | 'logistics_booking_app_link') {
  const file = await fetchCode(() => import('../ui/overlays/start-truck-booking'))
  await file?.startTruckBooking(link)
}

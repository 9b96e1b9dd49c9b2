import type { LocationModel } from '../backend/records/location-model'
import type { TruckConfig } from '../backend/trucks/truck-config'
import { codeFetcher } from './fetch-code'
import { getWayTo } from './home-intents'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'
import { choose } from './until-quiet'

/** The name of every page on which the trader sees or books a truck. */
export const truckPage = 'truck_booking'

export interface TruckIntroProps {
  /** The opener's name in the events, here and below. */
  screen: 'deeplink' | 'manage'
}

/** What truck booking is, and the way to a truck. */
export const truckIntroIntent = (screen: TruckIntroProps['screen']) =>
  void openScreen<void, TruckIntroProps>(
    () => import('../features/trucks/truck-intro-screen').then(({ TruckIntroScreen }) => TruckIntroScreen),
    { screen },
    { name: truckPage, link: ['logistics_booking'] },
  )

export interface TruckListProps {
  screen: 'Mandi Rates' | 'deeplink' | 'booking_details'
}

/** The trucks that the trader has booked. */
export const truckListIntent = (screen: TruckListProps['screen']) =>
  void openScreen<void, TruckListProps>(
    () => import('../features/trucks/truck-list-screen').then(({ TruckListScreen }) => TruckListScreen),
    { screen },
    { name: truckPage, link: ['logistics_booking'] },
  )

export interface NewTruckProps {
  screen: 'Mandi Rates' | 'info' | 'manage'
  /** Nothing where the back end hasn't said how truck booking is set up. */
  config: TruckConfig | undefined
}

/** The form for a new booking. */
export const newTruckIntent = (screen: NewTruckProps['screen'], config: TruckConfig | undefined) =>
  void openScreen<void, NewTruckProps>(
    () => import('../features/trucks/new-truck-screen').then(({ NewTruckScreen }) => NewTruckScreen),
    { screen, config },
    { name: truckPage },
  )

export interface TruckPlaceProps {
  side: 'source' | 'destination'
  /** What is chosen so far. */
  place: LocationModel | undefined
}

/** Lets the trader choose where a truck sets out or arrives, among the places that are served. */
export const truckPlaceIntent = (props: TruckPlaceProps) =>
  choose(
    openScreen<LocationModel, TruckPlaceProps>(
      () => import('../features/trucks/truck-place-screen').then(({ TruckPlaceScreen }) => TruckPlaceScreen),
      props,
    ).closed,
  )

export interface TruckDetailsProps {
  logisticsId: string
  /** It has just been booked. */
  isNew: boolean
}

export const truckDetailsIntent = (logisticsId: string, { isNew = false } = {}) =>
  void openScreen<void, TruckDetailsProps>(
    () => import('../features/trucks/truck-details-screen').then(({ TruckDetailsScreen }) => TruckDetailsScreen),
    { logisticsId, isNew },
    { name: truckPage, link: ['logistics_booking_details', logisticsId] },
  )

/** The pages about trucks that he has come through, with the one in front. */
export const getTruckPages = () => getWayTo(pageStack.front).filter(({ options }) => options.name === truckPage)

/**
 * Shows the bookings as they are now, in place of all pages about trucks that he has come through. Other pages stay
 * open: whoever has come from the mandi rates gets back to them.
 */
export function returnToTruckList() {
  const gone = getTruckPages()
  truckListIntent('booking_details')
  pageStack.remove(gone)
}

/** The banner among the rates, a link to truck booking, and one for those who have the app already. */
export type TruckStart = 'rates' | 'logistics_booking' | 'logistics_booking_app_link'

const fetchStart = codeFetcher(() => import('../features/trucks/start-truck-booking'))

/** Leads a trader to his bookings, or to the first one. */
export const startTruckBooking = async (start: TruckStart) => (await fetchStart())?.startTruckBooking(start)

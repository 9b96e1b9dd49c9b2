import type { TruckConfig } from '../backend/trucks/truck-config'

/** Where the trader came from, by its name in the events. From the rates he gets back to them. */
export type TruckOpener = 'Mandi Rates' | 'deeplink'

interface TruckScreens {
  /** What truck booking is, for somebody who has never booked. */
  openIntro: (opener: TruckOpener) => unknown
  openBookings: (opener: TruckOpener) => unknown
  bookTruck: (opener: TruckOpener, config: TruckConfig) => unknown
}

/** Nothing until these screens are there: so long no button leads to them. */
export const truckScreens = undefined as TruckScreens | undefined

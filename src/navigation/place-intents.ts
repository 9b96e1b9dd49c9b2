import type { LocationModel } from '../backend/records/location-model'
import type { RoleEnum } from '../core/app-preferences'
import { openScreen } from './open-screen'
import { choose } from './until-quiet'

export interface LocationPickerInputs {
  /** The opener's name in the events. */
  sourceScreen: string
  /** The place as the opener shows it now. */
  previousLocationText?: string | undefined
  previousLocation?: LocationModel | undefined
  /** Whether the goods for which he pays set out from this place, or arrive there. */
  locationType?: 'source' | 'destination'
  /** Searches the districts of counterparties instead of all towns. */
  filter?: { role: RoleEnum; isGlobal: boolean }
}

/** The place that the trader picks; nothing when he goes back. */
export const locationPickerIntent = (inputs: LocationPickerInputs) =>
  choose(
    openScreen<LocationModel, LocationPickerInputs>(
      () => import('../features/places/location-picker').then(({ LocationPicker }) => LocationPicker),
      inputs,
    ).closed,
  )

/** The same for the counterparty filter: the districts of all traders, or only those of his own counterparties. */
export const locationPickerForFilterIntent = (role: RoleEnum, isGlobal: boolean) =>
  locationPickerIntent({ sourceScreen: 'agent_filter', filter: { role, isGlobal } })

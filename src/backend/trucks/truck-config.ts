import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { isJsonMap, type JsonMap, onlyTexts, readRows } from '../../core/json-readers'
import { currentLanguage } from '../../texts/localization'
import { besideConfigResult } from '../graphql-client'
import { type Field, flag, recordReader, text, toldWhole, whole } from '../records/fields'
import { parsed, parsedMap } from './json-texts'

const parsedRows =
  <Row>(key: string, read: Field<Row>): Field<Row[]> =>
  (map) => {
    const rows = parsed(map, key)
    return Array.isArray(rows) ? readRows(rows, read) : []
  }

const readLine = recordReader({ icon: text('icon'), text: text('text') })

const readVideo = recordReader({
  id: whole('id'),
  name: text('name'),
  link: text('link'),
  thumbnail: text('thumbnail'),
})

/** How truck booking is set up for the trader. */
export type TruckConfig = ReturnType<typeof readTruckConfig>

const readTruckConfig = recordReader({
  pastBookingCount: toldWhole('past_booking_count'),
  /** Trucks go to his own district. Where that isn't told, the answer to his booking says it. */
  isLocationServiceable: flag('is_location_serviceable', true),
  /** He may be offered a truck on other screens. */
  isCardShown: flag('show_logistic_card'),
  /** The first day for which a truck can be had, in milliseconds. */
  nextBookingDate: text('next_available_booking_date'),
  agentCount: whole('agent_count'),
  steps: parsedRows('booking_steps', readLine),
  stepsTitle: text('booking_steps_title'),
  benefits: parsedRows('booking_benefits', readLine),
  benefitsTitle: text('booking_benefits_title'),
  videos: parsedRows('video_banners', readVideo),
  videosTitle: text('video_banners_title'),
  /** The colour in which a booking names who has made it. */
  creatorColors: (map) => onlyTexts(parsedMap(map, 'created_by_color_map')),
  /** In minutes. */
  toolTipWindow: whole('max_tool_tip_time', 5),
})

/** Ask for all of these before `takeOverTruckConfig`: one that is left out would be read as 0 or "no". */
export const truckConfigFields = `
  booking_benefits booking_benefits_title booking_steps booking_steps_title created_by_color_map have_past_booking
  past_booking_count status_formatting video_banners video_banners_title next_available_booking_date
  is_location_serviceable show_logistic_card agent_count max_tool_tip_time
`

const getTruckConfigQuery = `query BookingConfig($role: Role, $lang: String) {
  getLogisticConfig(role: $role, lang: $lang) { ${truckConfigFields} }
}`

/**
 * Reads a configuration with all `truckConfigFields`, and keeps whether he may be offered a truck. Nothing where the reply
 * holds none: his trucks are there all the same, and he can book another.
 */
export function takeOverTruckConfig({ getLogisticConfig }: JsonMap): TruckConfig | undefined {
  if (!isJsonMap(getLogisticConfig)) return undefined
  const config = readTruckConfig(getLogisticConfig)
  AppPreferences.logisticCardEnabled = config.isCardShown
  return config
}

export const getTruckConfig = () =>
  besideConfigResult(
    getTruckConfigQuery,
    { role: getUserRoleEnum(), lang: currentLanguage.peek() },
    takeOverTruckConfig,
  )

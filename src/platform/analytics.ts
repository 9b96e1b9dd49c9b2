import { AppPreferences } from '../core/app-preferences'
import { crashLog } from '../core/crash-records'
import { tellProvider } from './providers'

export type EventType = 'CLICK' | 'PAGE_LOAD' | 'SCROLL' | 'BACKEND'
export type EventMap = Record<string, unknown>
export type Receiver = 'segment' | 'firebase' | 'moengage' | 'clevertap'

/** Nothing is told of a trader for whom the operator has switched that off. */
export function track(receiver: Receiver, name: string, properties: EventMap) {
  if (!AppPreferences.analyticsDisabled) tellProvider(`analytics/${receiver}`, { name, properties }, 'event')
}

/** Every start of the app counts as a session of its own. */
export function startAnalyticsSession() {
  AppPreferences.sessionId = crypto.randomUUID()
}

/** The role as events name it. */
export const getRoleByUser = () => (AppPreferences.isFarmer ? 'Farmer' : AppPreferences.userRole)

const fillAbsent = (map: EventMap, absent: '' | null) =>
  Object.fromEntries(Object.entries(map).map(([key, value]) => [key, value ?? absent]))

/** Tells the operator what the trader did or saw. The standard keys are written into the caller's map as well. */
export function sendGlobalEvent(name: string, type: EventType, eventMap: EventMap = {}) {
  if (AppPreferences.analyticsDisabled) return
  if (AppPreferences.sessionId === null) startAnalyticsSession()
  eventMap.funnel = AppPreferences.funnel
  eventMap.session_id = AppPreferences.sessionId
  eventMap.event_type = type === 'CLICK' ? 'click' : 'page_load'

  const properties = { ...fillAbsent(eventMap, null), version: 'V2' }
  const attributes = fillAbsent(eventMap, '')
  track('segment', name, properties)
  track('firebase', name, attributes)
  track('moengage', name, attributes)
  crashLog(JSON.stringify({ eventName: name, eventMap: properties, eventType: `EventType.${type}` }), 'event')
}

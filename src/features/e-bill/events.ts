import { type EventMap, type EventType, sendGlobalEvent } from '../../platform/analytics'

/** Every event of a bill says which design of its pages the trader sees. */
export const sendEZorviEvent = (name: `app_ezorvi_${string}`, type: EventType, eventMap: EventMap = {}) =>
  sendGlobalEvent(name, type, { ab_ver: 'B', ...eventMap })

export const sendBackEvent = (screenName: string) =>
  sendEZorviEvent('app_ezorvi_back_button', 'CLICK', { screen_name: screenName })

import { openDeepLink } from '../../../navigation/linked-screens'
import { sendGlobalEvent } from '../../../platform/analytics'
import { tellIfOffline } from '../../../texts/failure-reason'
import type { ServerAction } from './card-records'

/** Without a connection the trader reads so, and nothing happens. */
export const online = (act: () => unknown) => tellIfOffline() || act()

export function sendActionEvent(action: ServerAction | undefined) {
  if (action?.event) sendGlobalEvent(action.event, 'CLICK', { ...action.eventMap })
}

/** Does what the back end wants to happen at a tap. */
export const runAction = (action: ServerAction) =>
  online(() => {
    sendActionEvent(action)
    openDeepLink(action.route, action.value)
  })

import { isOnline } from '../../../core/connection'
import { showToast } from '../../../core/messages'
import { openDeepLink } from '../../../navigation/linked-screens'
import { sendGlobalEvent } from '../../../platform/analytics'
import { getString } from '../../../texts/localization'
import type { ServerAction } from './card-records'

/** Without a connection the trader reads so, and nothing happens. */
export const online = (act: () => unknown) => (isOnline.peek() ? act() : showToast(getString('noInternetMessage')))

export function sendActionEvent(action: ServerAction | undefined) {
  if (action?.event) sendGlobalEvent(action.event, 'CLICK', { ...action.eventMap })
}

/** Does what the back end wants to happen at a tap. */
export const runAction = (action: ServerAction) =>
  online(() => {
    sendActionEvent(action)
    openDeepLink(action.route, action.value)
  })

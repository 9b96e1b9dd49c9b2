import {
  addOrderClickEvent,
  addPaymentClickEvent,
  counterPartyCallEvent,
} from '../../backend/counterparties/picker-events'
import { addNewPaymentEvent } from '../../backend/payments/payment-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { createOrderIntent } from '../../navigation/order-intents'
import { addNumberIntent } from '../../navigation/party-intents'
import { selectOrderForPayment, startPayment } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { openCallRecordScreen } from '../../ui/overlays/call-sheets/call-record-sheet'
import { getCallType } from '../../ui/overlays/call-sheets/call-type'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'

/** Customer care acts for one of the two. */
const isManaged = (party: UserAgentModel) => AppPreferences.isManagedClient || party.isManagedClient

/** Without his number there is no order, payment or reminder: it is asked for first. */
export const addNumber = (party: UserAgentModel) => addNumberIntent(party, { isFromAgentDetail: true })

/** From the button at the head of his page, or the one at its foot. */
export function addOrder(party: UserAgentModel, place: 'top' | 'bottom') {
  const source = `my_agents_${place}` as const
  if (tellIfOffline('offline_message')) return
  if (isManaged(party)) {
    sendGlobalEvent('app_add_new_order', 'CLICK', { screen: source })
    return openManagedClientCallSheet()
  }
  if (party.hasInvalidNumber) return addNumber(party)
  addOrderClickEvent(place)
  return createOrderIntent(source, { userAgentModel: party })
}

const paymentOrigin = { source: 'my_agents', sourcePage: 'agent_details' } as const

/** For one of his unpaid orders; where the trader has none at all, for a new one. */
export function addPayment(party: UserAgentModel) {
  if (tellIfOffline('offline_message')) return
  if (isManaged(party)) {
    sendGlobalEvent('app_add_new_payment', 'CLICK', { screen: 'my_agents' })
    return openManagedClientCallSheet()
  }
  if (party.hasInvalidNumber) return addNumber(party)
  addPaymentClickEvent()
  return startPayment({ ...paymentOrigin, counterparty: party, screen: 'my_agents' })
}

/** Pays what is due, or records that it was paid. */
export function settleDues(party: UserAgentModel) {
  if (party.hasInvalidNumber) return addNumber(party)
  if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
  if (tellIfOffline('offline_message')) return
  addNewPaymentEvent('agent_details', 'unsettled_order_list', 'my_agents')
  return selectOrderForPayment({ ...paymentOrigin, counterparty: party })
}

export function call(party: UserAgentModel) {
  counterPartyCallEvent(party)
  if (isManaged(party)) return openManagedClientCallSheet()
  return openCallRecordScreen({
    counterpartyNumber: party.username,
    counterpartyName: party.firstName,
    businessName: party.businessName,
    callType: getCallType(),
    source: 'agent_profile',
  })
}

import { getMapCheckedMap, getMapCheckedString, parseJsonMap } from '../../core/json-readers'
import { cancelReason } from '../../platform/payment-gateway'
import { getString } from '../../texts/localization'

/** Why a checkout has brought no money: in the gateway's words, where it has any for the trader. */
export function getCheckoutFailure(reason: string) {
  const told = parseJsonMap(reason)
  if (!told && reason !== cancelReason) return getString('paymentFail')
  return getMapCheckedString(getMapCheckedMap(told, 'error'), 'description') || getString('paymentCancelled')
}

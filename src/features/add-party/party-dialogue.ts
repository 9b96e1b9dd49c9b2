import { readUserAgentModel, type UserAgentModel } from '../../backend/records/user-agent-model'
import { getContactDetails } from '../../backend/rest-client/counterparties'
import { getUserRoleEnum } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { getMapCheckedTruth, type JsonMap } from '../../core/json-readers'
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { unlessCutOff } from '../../platform/connection'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { changeWithLoader, readWithLoader } from '../../ui/overlays/loader'

/**
 * Asks whose number it is: a trader who can be linked, or `unknown`. Where neither is so, or no answer comes, the
 * trader is told why and nothing comes back.
 */
export async function findTrader(
  mobileNumber: string,
  messageLook?: { showAsSnackBar: boolean },
): Promise<UserAgentModel | 'unknown' | undefined> {
  const outcome: Outcome<JsonMap> = isOnline.peek()
    ? await readWithLoader(unlessCutOff(getContactDetails(mobileNumber, getUserRoleEnum())))
    : { status: 'offline' }
  const trader = outcome.status === 'done' ? outcome.value : {}
  const isParty = getMapCheckedTruth(trader, 'is_party', undefined)
  if (isParty === false) return readUserAgentModel(trader)
  if (outcome.status === 'refused') return 'unknown'
  if (outcome.status === 'ended') return undefined
  const refusal = outcome.status === 'done' && isParty && outcome.message
  showToast(refusal || getFailureReason(outcome, 'checkAndTryInternetConnectivity'), messageLook)
  return undefined
}

/** Waits for an addition. A trader who hasn't got his new party is told so, and nothing comes back. */
export async function awaitAddition(request: Promise<Outcome<JsonMap> | undefined>): Promise<JsonMap | undefined> {
  const outcome = await changeWithLoader(request)
  if (outcome?.status === 'done') return outcome.value
  if (!outcome || outcome.status === 'ended') return undefined
  const isOutOfReach = outcome.status === 'offline' || outcome.status === 'unanswered'
  const failure = getUserRoleEnum() === 'la' ? 'toast_party_addition_failure_ca' : 'toast_party_addition_failure_la'
  showToast(getString(isOutOfReach ? 'checkAndTryInternetConnectivity' : failure))
  return undefined
}

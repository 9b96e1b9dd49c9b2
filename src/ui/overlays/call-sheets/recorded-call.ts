import { ownMarketChanged } from '../../../backend/market/market-news'
import { getCallRecord, markAsContacted } from '../../../backend/rest-client/market'
import { AppPreferences } from '../../../core/app-preferences'
import { showToast } from '../../../core/messages'
import { getFailureReason } from '../../../texts/failure-reason'

export type CallSource = Parameters<typeof getCallRecord>[2]

async function markContacted(postId: string) {
  await markAsContacted(postId)
  ownMarketChanged.emit()
}

/** Puts a post among those that the trader has contacted. */
export const postConnected = (postId: string) => void (postId && markContacted(postId))

/** Has the back end ring the trader's phone and connect him. False when he may have to try again. */
export async function initiateCallRecord(counterpartyNumber: string, source: CallSource, postId: string) {
  const outcome = await getCallRecord(AppPreferences.mobileNumber, counterpartyNumber, source)
  switch (outcome.status) {
    case 'done':
    case 'refused':
      postConnected(postId)
      if (outcome.status === 'refused' && outcome.message) showToast(outcome.message, { showAsSnackBar: false })
      return true
    case 'ended':
      return true
    default:
      showToast(getFailureReason(outcome))
      return false
  }
}

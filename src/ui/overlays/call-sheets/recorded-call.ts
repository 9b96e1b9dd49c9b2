import { ownMarketChanged } from '../../../backend/market/market-news'
import { connectCall } from '../../../backend/rest-client/counterparties'
import { markAsContacted } from '../../../backend/rest-client/market'
import { AppPreferences } from '../../../core/app-preferences'
import { showToast } from '../../../core/messages'
import { nameMissingConnection } from '../../../platform/missing-connection'
import { getFailureReason } from '../../../texts/failure-reason'

export type CallSource = Parameters<typeof connectCall>[2]

/** Puts a post among those that the trader has contacted; a call need not be about one. */
export async function noteContact(postId: string) {
  if (!postId) return
  await markAsContacted(postId)
  ownMarketChanged.emit()
}

/**
 * Has the back end ring the trader's phone and connect him. False when he may have to try again. Where the answer is
 * lost, his phone rings all the same.
 */
export async function startRecordedCall(counterpartyNumber: string, source: CallSource, postId: string) {
  const outcome = await nameMissingConnection(
    await connectCall(AppPreferences.mobileNumber, counterpartyNumber, source),
  )
  switch (outcome.status) {
    case 'done':
    case 'unanswered':
    case 'refused':
      void noteContact(postId)
      if (outcome.status === 'refused' && outcome.message) showToast(outcome.message, { showAsSnackBar: false })
      return true
    case 'ended':
      return true
    default:
      showToast(getFailureReason(outcome))
      return false
  }
}

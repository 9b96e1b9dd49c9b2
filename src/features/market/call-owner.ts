import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { getPostFacts } from '../../backend/market/post-wording'
import { AppPreferences } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { openCallRecordScreen } from '../../ui/overlays/call-sheets/call-record-sheet'
import { getCallType, getCareNumber } from '../../ui/overlays/call-sheets/call-type'

/** Customer care answers for a managed client. */
const getNumber = ({ contactNumber, isManagedClient }: DSListItemModel) =>
  contactNumber || (isManagedClient ? getCareNumber() : '')

export const canBeCalled = (post: DSListItemModel) => getNumber(post) !== ''

/** Where a post is called about, as the event names it. */
type CallScreen =
  'ds_feed_list' | 'ds_feed_agent' | 'ds_feed_contacted' | 'ds_feed_post' | 'ds_feed_agent_screen' | 'ds_result_list'

/** Puts the trader on the phone with whoever has published a post, which counts as contacted from then on. */
export async function callOwner(post: DSListItemModel, screen: CallScreen) {
  const { postId, owner, commodityName, isManagedClient } = post
  const isFromFeed = screen === 'ds_feed_list' || screen === 'ds_feed_agent'
  sendGlobalEvent('app_counterparty_call', 'CLICK', {
    ...(isFromFeed && { user_id: AppPreferences.userId }),
    agent_id: owner?.userId,
    screen,
    commodity: commodityName,
    ...getPostFacts(post),
    managed_client: isManagedClient ? 'yes' : 'no',
    ...(postId && { post_id: postId }),
  })
  await hideSoftKeyboard()
  return openCallRecordScreen({
    counterpartyNumber: getNumber(post),
    counterpartyName: post.contactName,
    businessName: post.organisation,
    callType: getCallType(isManagedClient),
    source: 'ds_feed',
    postID: postId,
  })
}

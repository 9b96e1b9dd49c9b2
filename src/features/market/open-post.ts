import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { dsDetailScreenIntent } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'

/** A list in which posts are tapped, as the event names it. */
type PostList = 'ds_feed_list' | 'ds_feed_contacted' | 'ds_feed_results' | 'ds_feed_post'

/** Shows a post from a list in full. */
export function openPost(post: DSListItemModel, screen: PostList) {
  const { postId, isGlobal, isManagedClient } = post
  if (screen === 'ds_feed_list' && isGlobal) sendGlobalEvent('app_ds_feed_agent_select', 'CLICK')
  else
    sendGlobalEvent('app_ds_feed_post_select', 'CLICK', {
      screen,
      managed_client: isManagedClient ? 'yes' : 'no',
      listing_id: postId,
    })
  return dsDetailScreenIntent({ postId, post, isOtherPost: screen === 'ds_feed_post' })
}

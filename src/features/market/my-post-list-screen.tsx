import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { tellSeenPosts } from '../../backend/market/post-creation'
import { PostSearch } from '../../backend/market/post-search'
import { getMyPosts } from '../../backend/rest-client/market'
import { whenSeen } from '../../core/loading/when-seen'
import { sendGlobalEvent } from '../../platform/analytics'
import { DSMyPostCard } from './ds-my-post-card'
import { PostListScreen } from './post-list-screen'

/** What the trader has published himself: a buyer his wishes, a supplier his offers. */
export class MyPostListScreen extends PostListScreen {
  protected override readonly found = new PostSearch(getMyPosts, undefined, { areOwn: true })
  protected override readonly wording = {
    title: 'myPosts',
    searchHint: 'search_ds_feed_commodity',
    heading: this.kind === 'SUPPLY' ? 'yourRequirements' : 'yourSupplyDetails',
    headingId: 'tv_my_posts',
  } as const

  override onScreenReady() {
    super.onScreenReady()
    this.untilGone(whenSeen(this.found.posts, tellSeenPosts))
    sendGlobalEvent('app_ds_feed_my_posts_screen', 'PAGE_LOAD')
  }

  /** His own posts are of the kind that the other side sees. */
  protected override readonly drawPost = (post: DSListItemModel) => (
    <DSMyPostCard post={post} kind={this.kind === 'SUPPLY' ? 'DEMAND' : 'SUPPLY'} />
  )
}

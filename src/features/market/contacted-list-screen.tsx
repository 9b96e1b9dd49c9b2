/*
 * Fills in the shared post list for the posts already called about: the search source, the
 * headings, the card and the events are overridden here, and the rest comes from the base class.
 * The same screen name goes to the search, the card, the opened post and the call, so it has to
 * stay one constant.
 */
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { PostSearch } from '../../backend/market/post-search'
import { getContactedPosts } from '../../backend/rest-client/market'
import { sendGlobalEvent } from '../../platform/analytics'
import { callOwner } from './call-owner'
import { DSFeedCard } from './ds-feed-card'
import { openPost } from './open-post'
import { PostListScreen } from './post-list-screen'

const screen = 'ds_feed_contacted'

/** The posts about which the trader has called. */
export class ContactedListScreen extends PostListScreen {
  protected override readonly found = new PostSearch(getContactedPosts, screen)
  /**
   * Chosen once, while the fields are set up, so `kind` must be readable as soon as the base
   * constructor has finished. A later change of kind would not change these words.
   */
  protected override readonly wording =
    this.kind === 'SUPPLY'
      ? ({
          title: 'contacted_suppliers',
          searchHint: 'search_ds_feed',
          heading: 'suppliersYouContacted',
          headingId: 'tv_supplier_contacted',
        } as const)
      : ({
          title: 'contacted_buyers',
          searchHint: 'search_ds_feed',
          heading: 'buyersYouContacted',
          headingId: 'tv_buyers_contacted',
        } as const)

  override onScreenReady() {
    super.onScreenReady()
    sendGlobalEvent('app_ds_feed_contacted_screen', 'PAGE_LOAD')
  }

  protected override tellSearchCleared() {
    sendGlobalEvent('app_ds_feed_search_clear', 'CLICK', { screen })
  }

  protected override tellRefresh() {
    sendGlobalEvent('app_ds_feed_contacted_refresh', 'CLICK')
  }

  protected override readonly drawPost = (post: DSListItemModel) => (
    <DSFeedCard
      post={post}
      kind={this.kind}
      screen={screen}
      onTap={() => openPost(post, screen)}
      onCall={() => callOwner(post, screen)}
    />
  )
}

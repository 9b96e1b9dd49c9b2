/*
 * The common frame of screens that list posts with a search. A subclass supplies the source of the
 * posts, the wording and the way to draw one post, and this class ties them to the tool bar, the
 * pull to refresh and the paged list. What is typed or spoken goes through the search bar to
 * `found`, whose posts the body shows.
 */
import type { ComponentChildren } from 'preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { type FeedKind, getFeedKind } from '../../backend/market/feed-filter'
import type { PostSearch } from '../../backend/market/post-search'
import { AppPreferences } from '../../core/app-preferences'
import { getString, type TextKey } from '../../texts/localization'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { ConnectionBanner } from '../../ui/lists/connection-banner'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { PullToRefresh } from '../../ui/lists/pull-to-refresh'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PostCardShimmer } from '../../ui/skeletons/feed-shimmer'
import { NoPosts } from './other-posts'

interface Wording {
  title: TextKey
  searchHint: TextKey
  /** Above the posts, with their number. */
  heading: TextKey
  headingId: string
}

/** A list of posts that has to do with the trader himself, with its search. */
export abstract class PostListScreen extends BaseScreen {
  /**
   * A subclass sets its fields after those of this class, so `found` and `wording` are still
   * undefined while the fields here are set. They may be read in methods and callbacks, but not in
   * an initialiser.
   */
  protected abstract readonly found: PostSearch
  protected abstract readonly wording: Wording
  protected readonly kind: FeedKind = getFeedKind()

  protected abstract readonly drawPost: (post: DSListItemModel) => ComponentChildren

  /**
   * Empty unless a subclass has something to tell about these moments.
   */
  protected tellSearchCleared() {}
  protected tellRefresh() {}

  private readonly search = new BarSearch({
    delay: 500,
    // The arrow puts off reading `found` until somebody searches, when the subclass has long set
    // it.
    onSearchQuery: (text) => this.found.search(text),
    onClearSearch: () => this.tellSearchCleared(),
  })

  override onScreenReady() {
    // Not awaited, so the screen is ready while the posts are still loading.
    void this.found.posts.reload()
    // What is searched for anew is read from its beginning.
    this.found.text.subscribe(() => this.scrollToTop())
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /** Whoever begins anew sees all of them again. */
  private readonly refresh = async () => {
    this.tellRefresh()
    // Noted before the search is cancelled, so that the choice below rests on what was searched
    // for at the time of the pull.
    const isNarrowed = this.found.text.peek() !== ''
    this.search.cancelSearch()
    // With a search text this method starts no reload of its own, beyond what cancelling the
    // search brings about. Without one, nothing else would fetch the posts again.
    if (!isNarrowed) await this.found.posts.reload({ keepRows: true })
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString(this.wording.title)}
        onBack={this.performBack}
        search={this.search}
        searchHint={getString(this.wording.searchHint)}
        voice={getVoiceSearchView(AppPreferences.isDSFeedVoiceSearchEnabled, {
          controller: this.found.voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  override getBody() {
    // The heading carries the total in brackets, such as "(12)", and stands alone while the total
    // is 0. NoPosts gets the searched text, because an empty result differs from an empty list.
    const { posts, text } = this.found
    const { heading, headingId } = this.wording
    return (
      <PullToRefresh onRefresh={this.refresh}>
        <ConnectionBanner />
        <PagedListView
          list={posts}
          skeleton={<PostCardShimmer />}
          header={
            <h2 class="subTitle1_16ptBold mb-2 bg-white p-4 text-ink">
              <span data-testid={headingId}>{getString(heading)}</span>
              {posts.total.value > 0 && <span data-testid="tv_supplier_buyers_count"> ({posts.total.value})</span>}
            </h2>
          }
          empty={<NoPosts searchText={text.value} />}
        >
          {this.drawPost}
        </PagedListView>
      </PullToRefresh>
    )
  }
}

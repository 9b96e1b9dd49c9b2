import { signal } from '@preact/signals'
import { Store } from 'lucide-preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { uploadSeenPosts } from '../../backend/market/seen-post-log'
import { loadOwnConfig } from '../../backend/own-config'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { frontTab } from '../../navigation/home-intents'
import { dsApplyFilterScreenIntent, type MarketProps } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { ConnectionBanner } from '../../ui/lists/connection-banner'
import { KeptCurrent } from '../../ui/lists/kept-current'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { PullToRefresh } from '../../ui/lists/pull-to-refresh'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PostCardShimmer } from '../../ui/skeletons/feed-shimmer'
import { callOwner } from './call-owner'
import { DSFeedCard } from './ds-feed-card'
import { PromptAtEnd, PromptBetween, standsBetween, startPostFromFeed } from './feed-prompts'
import { FeedTicker } from './feed-ticker'
import { FeedVideos } from './feed-videos'
import { FilterRow } from './filter-row'
import { FollowTarget } from './follow-target'
import { MarketFeedController } from './market-feed-controller'
import { openPost } from './open-post'
import { OtherPosts } from './other-posts'
import { OwnLists } from './own-lists'
import { PinnedWhileRising } from './pinned-while-rising'
import { getPostTitle } from './post-prompt'
import { SeenPosts } from './seen-posts'

const screen = 'ds_feed_list'

/** The market: what the other side wants or offers. A tab of the home screen, or a page of its own. */
export class BuySellTab extends BaseScreen<MarketProps> {
  protected override readonly ownsPage: boolean = this.props.commodityIds !== undefined
  private readonly controller = new MarketFeedController(this.props.commodityIds)
  private readonly seenPosts = new SeenPosts()
  /** The trader has reached the prompt that stands after the last post. */
  private readonly isAtEnd = signal(false)

  private readonly search = new BarSearch({
    delay: 500,
    onSearchQuery: this.controller.found.search,
    onClearSearch: () => sendGlobalEvent('app_ds_feed_search_clear', 'CLICK', { screen }),
  })

  override componentDidMount() {
    super.componentDidMount()
    const { follow, found, query } = this.controller
    this.untilGone(
      follow(),
      this.props.shownAgain.listen(this.startAgain),
      frontTab.subscribe((tab) => void (tab !== 'market' && uploadSeenPosts())),
      // What is searched for or filtered anew is read from its beginning.
      found.text.subscribe(this.goToTop),
      query.subscribe(this.goToTop),
    )
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.seenPosts.stop()
    void uploadSeenPosts()
    this.search.dropPending()
  }

  override onScreenReady() {
    this.tellOpened()
    void this.controller.start()
    // It says how he calls somebody from here.
    void loadOwnConfig()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private tellOpened() {
    sendGlobalEvent('app_ds_feed_screen', 'PAGE_LOAD', { ab_ver: AppPreferences.dsFeedFilterAB ? 'A' : 'B' })
  }

  private readonly startAgain = () => {
    this.tellOpened()
    this.controller.refreshUnlessAsked()
    this.goToTop()
  }

  /** Only then does the tab lie in front, where it can be scrolled. */
  private readonly goToTop = () => void requestAnimationFrame(() => this.scrollToTop())

  private readonly openFilter = async () => {
    sendGlobalEvent('app_ds_feed_filter', 'CLICK')
    const { kind, filter, applyFilter } = this.controller
    const chosen = await dsApplyFilterScreenIntent({ kind, filter: filter.peek() })
    if (chosen) await applyFilter(chosen)
  }

  private readonly clearFilter = () => {
    if (tellIfOffline('noInternetConnection')) return
    sendGlobalEvent('app_ds_feed_filter_clear', 'CLICK')
    return this.controller.applyFilter({})
  }

  private readonly drawPost = (post: DSListItemModel) => (
    <DSFeedCard
      post={post}
      kind={this.controller.kind}
      screen={screen}
      onTap={() => openPost(post, screen)}
      onCall={() => callOwner(post, post.isGlobal ? 'ds_feed_agent' : screen)}
    />
  )

  private readonly drawRow = (post: DSListItemModel) => {
    const index = this.controller.posts.rows.peek().indexOf(post)
    return (
      <div ref={this.seenPosts.watch(post.postId)}>
        {this.drawPost(post)}
        <FeedVideos position={index + 1} screen={screen} />
        <PromptBetween kind={this.controller.kind} index={index} />
      </div>
    )
  }

  private readonly drawEnd = (count: number) => (
    <PromptAtEnd kind={this.controller.kind} count={count} isInSight={this.isAtEnd} />
  )

  private header() {
    return (
      <div class="bg-white">
        <FilterRow controller={this.controller} onFilter={this.openFilter} onClear={this.clearFilter} />
        <OwnLists kind={this.controller.kind} />
      </div>
    )
  }

  private searchBar() {
    return (
      <div class="sticky top-[env(safe-area-inset-top)] z-10 [&>header]:pt-0">
        <ToolBar
          search={this.search}
          searchLook="box"
          searchHint={getString('search_ds_feed')}
          voice={getVoiceSearchView(AppPreferences.isDSFeedVoiceSearchEnabled, {
            controller: this.controller.found.voice,
            onResult: this.search.hear,
          })}
        />
      </div>
    )
  }

  override getBody() {
    const { posts, otherPosts, found, filter, kind, refresh } = this.controller
    const isSearching = this.search.isOpen.value
    const others = (
      <OtherPosts
        kind={kind}
        searchText={found.text.value || filter.value.commodityName || ''}
        posts={otherPosts}
        drawPost={this.drawPost}
        screen={screen}
        end={this.drawEnd}
      />
    )
    return (
      <PullToRefresh onRefresh={refresh}>
        <div class="sticky top-0 z-10 h-0">
          <div class="h-[env(safe-area-inset-top)] bg-primary" />
        </div>
        {!isSearching && (
          <ToolBar
            hasShadow={false}
            leading={this.ownsPage ? undefined : <Store size={24} strokeWidth={1.5} class="mr-1 ml-3 shrink-0" />}
            onBack={this.ownsPage ? this.performBack : undefined}
            title={getString(getUserRoleEnum() === 'ca' ? 'buyCommodities' : 'sellCommodities')}
          />
        )}
        {this.searchBar()}
        <PinnedWhileRising onScroll={this.seenPosts.onScroll}>
          {!isSearching && (
            <FilterRow controller={this.controller} onFilter={this.openFilter} onClear={this.clearFilter} />
          )}
        </PinnedWhileRising>
        <ConnectionBanner />
        <KeptCurrent source={feedStore} />
        <FollowTarget page={this.context} controller={this.controller} search={this.search} />
        <FeedTicker />
        {!isSearching && this.header()}
        <div class="mt-2 [--pinned:calc(56px+env(safe-area-inset-top))]">
          <PagedListView list={posts} skeleton={<PostCardShimmer />} empty={others}>
            {this.drawRow}
          </PagedListView>
          {posts.state.value === 'ready' && posts.isComplete.value && this.drawEnd(posts.rows.value.length)}
        </div>
      </PullToRefresh>
    )
  }

  override getFloatingActionButton() {
    const { posts } = this.controller
    const isWanted = !this.search.isOpen.value && !this.isAtEnd.value && !standsBetween()
    return (
      isWanted &&
      posts.rows.value.length !== 1 && (
        <FloatingButton title={getPostTitle()} onTap={() => startPostFromFeed('ds_feed_list_floating')} />
      )
    )
  }
}

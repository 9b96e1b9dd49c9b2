/*
 * Shows one post once it has loaded and joins the steps that depend on it. The controller holds
 * the state: the post, its owner's id and the list of his other posts. When the post first
 * arrives, the status bar is coloured and the page event is sent; when the owner's id is known,
 * his other posts are loaded. A page opened with `isOtherPost` neither loads nor draws that list.
 * The body, the page name and the tool bar all follow the same post signal.
 */
import { effect, untracked } from '@preact/signals'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { PostDetailsProps } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { colorStatusBar } from '../../platform/status-bar'
import { getString, type TextKey } from '../../texts/localization'
import { ConnectionBanner } from '../../ui/lists/connection-banner'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PostCardShimmer } from '../../ui/skeletons/feed-shimmer'
import { OtherCommoditiesCard, OtherPostCard } from './ds-my-post-card'
import { openPost } from './open-post'
import { PostDetailsController } from './post-details-controller'
import { getPostScreen, PostDetailsView } from './post-details-view'
import { PostHeader } from './post-header'
import { PostPrompt, startPost } from './post-prompt'

const managedClientColor = '#bd276d'

/** One post of another trader, and below it what else he wants or offers. */
export class DSDetailsScreen extends BaseScreen<PostDetailsProps> {
  private readonly controller = new PostDetailsController(this.props)

  override onScreenReady() {
    void this.controller.post.reload()
    const { post, ownerId } = this.controller
    // Lets the welcome happen once. The effect runs again whenever the post signal changes, and
    // without this flag a reload would count as another page load.
    let isKnown = false
    // Each effect also runs at once when created, so a post that is already there is welcomed
    // without waiting for a change. `untilGone` takes what `effect` returns, the function that
    // ends it.
    this.untilGone(
      effect(() => {
        if (!post.value.value || isKnown) return
        isKnown = true
        // Untracked, so that signals read inside `welcome` don't become reasons to run this effect
        // again. The post was checked just above, hence the `!`.
        untracked(() => this.welcome(post.value.peek()!))
      }),
      effect(() => {
        // Only the owner's id should start a load. Without `untracked`, signals that `reload`
        // reads would be followed too, and the load could set itself off again. With `isOtherPost`
        // the id isn't even read, so this effect follows nothing and never reruns.
        if (!this.props.isOtherPost && ownerId.value) untracked(this.controller.otherPosts.reload)
      }),
    )
  }

  override onResume() {
    // Another details page opened from here resets the bar when it unmounts, so the colour has to
    // be set again on return.
    this.colorBar()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // The bar outlives this page, so the managed client's colour must not be left on it.
    colorStatusBar()
  }

  private colorBar() {
    // Before the post has arrived this passes undefined, the same as for an unmanaged client. That
    // is why `welcome` calls it again when the post is there.
    colorStatusBar(this.controller.post.value.peek()?.isManagedClient ? managedClientColor : undefined)
  }

  private welcome(post: DSListItemModel) {
    this.colorBar()
    sendGlobalEvent(post.isGlobal ? 'app_ds_feed_agent_screen' : 'app_ds_feed_post_screen', 'PAGE_LOAD')
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getPageName() {
    return this.controller.post.value.value?.commodityName ?? ''
  }

  private readonly drawOther = (other: DSListItemModel) => {
    // The post on the page decides the card for the whole list, not the entry being drawn, so the
    // rows all look alike and agree with the heading.
    const Card = this.controller.post.value.peek()?.isGlobal ? OtherCommoditiesCard : OtherPostCard
    return <Card post={other} kind={this.controller.kind} onTap={() => openPost(other, 'ds_feed_post')} />
  }

  private otherPosts({ isGlobal }: DSListItemModel) {
    const { otherPosts, kind } = this.controller
    // The wording for a global post exists for buyers only; a supplier's list has the same heading
    // either way. Trailing colons and spaces are then replaced by one colon, so both "Other :" and
    // "Other" become "Other:".
    const ofBuyer: TextKey = isGlobal ? 'other_commodities_from_this_buyer' : 'otherRequirementsFromThisBuyer'
    const title = getString(kind === 'DEMAND' ? ofBuyer : 'otherCommoditiesFromThisSupplier')
    return (
      <section class="mt-2 [--pinned:calc(56px+env(safe-area-inset-top))]">
        <PagedListView
          list={otherPosts}
          skeleton={<PostCardShimmer />}
          header={
            // Some languages bring the colon with them.
            <h2 class="subTitle1_16ptBold bg-white px-4 pt-4 text-ink">{title.replace(/[:\s]*$/, ':')}</h2>
          }
        >
          {this.drawOther}
        </PagedListView>
      </section>
    )
  }

  /**
   * Drawn only with a loaded post. The other posts need an owner's id as well, since without one
   * their list is never asked for.
   */
  private readonly drawPost = (post: DSListItemModel) => {
    const { kind } = this.controller
    return (
      <>
        <PostHeader post={post} kind={kind} onBack={this.performBack} />
        <ConnectionBanner />
        <PostDetailsView post={post} kind={kind} />
        {!this.props.isOtherPost && post.owner?.userId && this.otherPosts(post)}
        <PostPrompt
          text={kind === 'DEMAND' ? 'submit_supply_details_to_find_buyers' : 'submit_requirements_to_find_suppliers'}
          onTap={() => startPost({ screen: getPostScreen(post) })}
          class="mt-2 bg-white pb-8"
        />
      </>
    )
  }

  /** Until there is a post, whose header has a way back of its own. */
  override getToolBar() {
    return this.controller.post.value.value ? null : <ToolBar onBack={this.performBack} />
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller.post} skeleton={<PostCardShimmer />}>
        {this.drawPost}
      </LoadStateView>
    )
  }
}

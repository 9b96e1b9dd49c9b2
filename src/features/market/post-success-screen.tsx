/*
 * Thanks the trader for a published post while it looks for posts that may answer it. The state of
 * one load governs the whole screen: its colour, the wording of the thanks, and what stands below
 * them. While loading there is a placeholder, when ready a short list with a way to the full feed,
 * and in any other state a back button, with videos if the feed has some. The request, the texts
 * and the cards share one feed kind, and the commodity comes from the props.
 */
import { ArrowLeft, ChevronRight, CircleCheck } from 'lucide-preact'
import { type DSListItemModel, getPostKey } from '../../backend/market/ds-list-item-model'
import { getFeedKind, getFeedPage } from '../../backend/market/feed-filter'
import { feedStore } from '../../backend/market/feed-store'
import { Loadable } from '../../core/loading/loadable'
import { mapOutcome } from '../../core/outcome'
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { goToMarket, type PublishedPostProps } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerLine } from '../../ui/cards/divider'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PostCardShimmer } from '../../ui/skeletons/feed-shimmer'
import { callOwner } from './call-owner'
import { DSFeedCard } from './ds-feed-card'
import { FeedVideos, VideoStrip } from './feed-videos'
import { openPost } from './open-post'

/** So many of those who may answer are shown at once. */
const shownMatches = 4

/**
 * The keys are the feed kinds, so a new kind needs its own set here. With `as const` the values
 * stay literal text keys and don't widen to plain strings.
 */
const texts = {
  DEMAND: {
    title: 'postAvailability',
    thanks: 'lAThankYouMsgWithoutMatching',
    thanksWithMatches: 'lAThankYouMsgWithMatching',
    matches: 'matchingBuyers',
  },
  SUPPLY: {
    title: 'raiseNewDemandRequest',
    thanks: 'cAThankYouMsgWithoutMatching',
    thanksWithMatches: 'cAThankYouMsgWithMatching',
    matches: 'matchingSuppliers',
  },
} as const

/** Thanks the trader for his post, and shows whom on the other side it may concern. */
export class PostSuccessScreen extends BaseScreen<PublishedPostProps> {
  /**
   * Read once, so title, request and cards keep to the same kind while the screen lives. It must
   * stand above `texts` and `matches`, since fields are set in the order they are written and
   * `texts` reads it at once.
   */
  private readonly kind = getFeedKind()
  private readonly texts = texts[this.kind]
  private readonly matches = new Loadable(async () => {
    const page = await getFeedPage(this.kind, this.filter, { page: 1 })
    // Caps the list, it doesn't fill it: a page of ten posts gives four, a page of three gives
    // three.
    return mapOutcome(page, ({ results }) => results.slice(0, shownMatches))
  })

  private get filter() {
    const { commodityId, commodityName } = this.props
    // Without an id the name is all there is to search by. An empty id counts as none.
    if (!commodityId) return { commodityName }
    // The id arrives in a form that needs Number, so '12' becomes 12. The empty maps and picture
    // only complete the shape of a commodity record; the id is what tells this one from others.
    return { commodities: [{ id: Number(commodityId), commodityMap: {}, categoryMap: {}, imageUrl: '' }] }
  }

  override onScreenReady() {
    void this.matches.reload()
    // A signal calls its subscriber at once with the present state and again at each change. That
    // is why 'loading' must be passed over: the page load is reported under one of two names, and
    // which one is known only when the load has settled.
    this.untilGone(
      this.matches.state.subscribe((state) => {
        if (state === 'ready') sendGlobalEvent('app_ds_feed_result_screen', 'PAGE_LOAD')
        else if (state !== 'loading') sendGlobalEvent('app_ds_feed_success_screen', 'PAGE_LOAD')
      }),
    )
    showFeedbackDialog('DEMAND_SUPPLY_CREATED', 'ds_feed')
  }

  private readonly showAll = () => {
    const { commodityId, commodityName } = this.props
    sendGlobalEvent('app_ds_feed_result_seeall', 'CLICK', { commodity: commodityName })
    // Makes the same choice as `filter`, so the full feed is narrowed by id or by name just as the
    // short list was.
    goToMarket(commodityId ? { to: 'commodities', ids: [commodityId] } : { to: 'feed', filter: { commodityName } })
  }

  /**
   * For the button below the thanks. The arrow in the tool bar calls performBack directly, so this
   * event tells the two ways back apart.
   */
  private readonly goBack = () => {
    this.performBack()
    sendGlobalEvent('app_ds_feed_success_back', 'CLICK')
  }

  /** That matches didn't come is no news here: he would take it for his post. */
  private get isWithoutMatches() {
    // Names the two states that do not count, so whatever other state there is ends up with the
    // plain thanks and the back button.
    return !['loading', 'ready'].includes(this.matches.state.value)
  }

  override getScreenColor() {
    return this.isWithoutMatches ? 'bg-white' : 'bg-ground'
  }

  override getToolBar() {
    return <ToolBar title={getString(this.texts.title)} onBack={this.performBack} />
  }

  private thanks() {
    // While the matches load, the thanks speak of none. The wording changes only once there is
    // something to show.
    const hasMatches = this.matches.state.value === 'ready'
    return (
      <div class="flex flex-col items-center gap-4 bg-white px-6 pt-8 pb-6 text-center">
        <CircleCheck size={80} strokeWidth={1.25} class="text-green" />
        <p class="subTitle1_16ptMedium text-balance text-ink" data-testid="tv_thank_you_msg">
          {getString(hasMatches ? this.texts.thanksWithMatches : this.texts.thanks)}
        </p>
      </div>
    )
  }

  private header() {
    return (
      <div class="flex items-center justify-between gap-4 bg-white px-4 pb-4">
        <h2 class="subTitle1_16ptBold min-w-0 wrap-anywhere text-ink" data-testid="tv_matching_buyer_supplier">
          {fill(getString(this.texts.matches), this.props.commodityName)}
        </h2>
        <Pressable id="tap_see_all" onTap={this.showAll} class="flex shrink-0 items-center gap-1 py-1 text-red">
          <span class="subTitle2_14ptMedium">{getString('seeAll')}</span>
          <ChevronRight size={16} class="shrink-0" />
        </Pressable>
      </div>
    )
  }

  /**
   * An arrow function, because LoadStateView gets it as a child and calls it without this screen
   * as `this`. Positions for the videos count from 1, so the first card's place is 1 and not 0.
   */
  private readonly drawMatches = (posts: readonly DSListItemModel[]) => (
    <>
      {this.header()}
      <DividerLine thickness={8} />
      {posts.map((post, index) => (
        <div key={getPostKey(post)}>
          <DSFeedCard
            post={post}
            kind={this.kind}
            screen="ds_feed_result"
            onTap={() => openPost(post, 'ds_feed_results')}
            onCall={() => callOwner(post, 'ds_result_list')}
          />
          <FeedVideos position={index + 1} screen="ds_feed_result" />
        </div>
      ))}
    </>
  )

  private wayBack() {
    // The feed may not have been loaded before this screen opens. The empty object then leaves
    // both fields undefined, and no strip is drawn.
    const { nextVideoFlag, nextVideoConfig } = feedStore.value.value ?? {}
    return (
      <>
        <div class="flex justify-center bg-white pb-8">
          <RoundButton
            id="btn_back"
            title={getString('goBack').toUpperCase()}
            icon={<ArrowLeft size={20} strokeWidth={1.5} />}
            onTap={this.goBack}
          />
        </div>
        {nextVideoFlag && nextVideoConfig && nextVideoConfig.videoData.length > 0 && (
          <VideoStrip config={nextVideoConfig} screen="ds_feed_success" />
        )}
      </>
    )
  }

  /**
   * LoadStateView is used only while loading or ready. Other states never reach it, so its own
   * notices can't appear under the thanks.
   */
  override getBody() {
    return (
      <>
        {this.thanks()}
        {this.isWithoutMatches ? (
          this.wayBack()
        ) : (
          <LoadStateView source={this.matches} skeleton={<PostCardShimmer />}>
            {this.drawMatches}
          </LoadStateView>
        )}
      </>
    )
  }
}

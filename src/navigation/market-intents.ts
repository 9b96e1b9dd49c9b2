import { signal } from '@preact/signals'
import type { DSListItemModel } from '../backend/market/ds-list-item-model'
import type { FeedFilter, FeedKind } from '../backend/market/feed-filter'
import { Happening } from '../core/happening'
import { codeFetcher } from './fetch-code'
import { type HomeTabProps, homeTabWanted, makeWay } from './home-intents'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** Where a link or a new post leads the trader on the market. */
export type MarketTarget =
  | { to: 'feed'; filter: FeedFilter }
  | { to: 'commodities'; ids: readonly string[] }
  | { to: 'post'; postId: string }
  | { to: 'requirement' }

/** Where the market feed is to lead him: it does so once, as soon as it is in front. */
export const marketTarget = signal<MarketTarget | undefined>(undefined)

/** The tab of the home screen in which a trader finds whom to buy from or sell to. */
export const loadMarketTab = () => import('../features/market/buy-sell-tab').then(({ BuySellTab }) => BuySellTab)

export interface MarketProps extends HomeTabProps {
  /** What the feed shows at first, as a page of its own. */
  commodityIds?: readonly string[]
}

/** The name of the feed as a page of its own. */
const feedPage = 'dsfeed'

/** The same as a page of its own, narrowed to some commodities; their ids are joined by commas. */
export const goToDSFeedModule = (commodityIds: string) =>
  void openScreen<never, MarketProps>(
    loadMarketTab,
    { shownAgain: new Happening(), commodityIds: commodityIds.split(',').filter(Boolean) },
    { name: feedPage },
  )

/** Closes what lies above the market feed, wherever that is, and leads on from there. */
export function goToMarket(target?: MarketTarget) {
  const feed = pageStack.pages.peek().findLastIndex(({ options }) => options.name === feedPage)
  void makeWay(Math.max(feed, 0), () => {
    marketTarget.value = target
    if (feed < 0) homeTabWanted.emit('market')
  })
}

const targets: Readonly<Record<string, (id: string) => MarketTarget>> = {
  ds_commodity_filter: (id) => ({ to: 'commodities', ids: id.split(',').filter(Boolean) }),
  ds_requirement: () => ({ to: 'requirement' }),
  ds_feed_post_details: (postId) => ({ to: 'post', postId }),
}

/** Follows a link to the market, by the name and the id that it carries. */
export const marketLinkIntent = (screenName: string, id = '') => goToMarket(targets[screenName]?.(id))

export interface FeedFilterProps {
  kind: FeedKind
  filter: FeedFilter
}

/** Lets the trader change what narrows the feed; nothing comes back when he leaves it as it was. */
export const dsApplyFilterScreenIntent = (props: FeedFilterProps) =>
  openScreen<FeedFilter, FeedFilterProps>(
    () =>
      import('../features/market/demand-supply-apply-filter').then(
        ({ DemandSupplyApplyFilter }) => DemandSupplyApplyFilter,
      ),
    props,
  ).closed

export interface PostDetailsProps {
  postId: string
  /** The post as a list has it. */
  post?: DSListItemModel | undefined
  /** He has come from another post of the same trader, which lists all his posts: this one doesn't list them again. */
  isOtherPost?: boolean
}

/** Shows one post in full. */
export const dsDetailScreenIntent = (props: PostDetailsProps) =>
  void openScreen<void, PostDetailsProps>(
    () => import('../features/market/ds-details-screen').then(({ DSDetailsScreen }) => DSDetailsScreen),
    props,
    { link: ['ds_feed_post_details', props.postId] },
  )

/** The posts about which the trader has called. */
export const dsContactedListIntent = () =>
  void openScreen(
    () => import('../features/market/contacted-list-screen').then(({ ContactedListScreen }) => ContactedListScreen),
    {},
  )

/** His own posts. */
export const dsMyPostListIntent = () =>
  void openScreen(
    () => import('../features/market/my-post-list-screen').then(({ MyPostListScreen }) => MyPostListScreen),
    {},
  )

/** The form for a post of the trader's own; what he wants or offers follows from his role. */
export const postRequirementIntent = () =>
  void openScreen(
    () => import('../features/posting/new-demand-supply-screen').then((file) => file.NewDemandSupplyScreen),
    {},
  )

export interface PublishedPostProps {
  commodityName: string
  /** "" for a name that he has typed. */
  commodityId: string
}

/** Thanks him for a post, in place of its form, and shows who may answer it. */
export const publishedPostIntent = (props: PublishedPostProps) =>
  void openScreen<never, PublishedPostProps>(
    () => import('../features/market/post-success-screen').then(({ PostSuccessScreen }) => PostSuccessScreen),
    props,
    { way: 'replaceTop' },
  )

export interface PostOrderProps {
  /** With its rate of today. */
  post: DSListItemModel
}

/** Orders on a managed client's post, once its rate is known. */
export const addOrderFormIntent = (props: PostOrderProps) =>
  void openScreen<never, PostOrderProps>(
    () => import('../features/posting/add-order-form-screen').then(({ AddOrderFormScreen }) => AddOrderFormScreen),
    props,
  )

const fetchPostOrder = codeFetcher(() => import('../features/posting/start-post-order'))

/** Lets the trader order on a managed client's post, once he knows what it costs today. */
export const startPostOrder = async (post: DSListItemModel) => (await fetchPostOrder())?.startPostOrder(post)

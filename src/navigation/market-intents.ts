import { signal } from '@preact/signals'
import type { DSListItemModel } from '../backend/market/ds-list-item-model'
import type { FeedFilter } from '../backend/market/feed-filter'
import { homeTabWanted } from './home-intents'
import { pageStack } from './page-stack'

/** Where a link or a new post leads the trader on the market. */
export type MarketTarget =
  | { to: 'feed'; filter: FeedFilter }
  | { to: 'commodities'; ids: readonly string[] }
  | { to: 'post'; postId: string }
  | { to: 'requirement' }

/** Waits for the feed in front, which follows it once. */
export const marketTarget = signal<MarketTarget | undefined>(undefined)

/** The name of the feed as a page of its own. */
const feedPage = 'dsfeed'

/** Closes what lies above the market feed, wherever that is, and leads on from there. */
export function goToMarket(target?: MarketTarget) {
  const pages = pageStack.pages.peek()
  const feed = pages.findLastIndex(({ options }) => options.name === feedPage)
  marketTarget.value = target
  pageStack.remove(pages.slice(Math.max(feed, 0) + 1))
  if (feed < 0) homeTabWanted.emit('market')
}

const targets: Readonly<Record<string, (id: string) => MarketTarget>> = {
  ds_commodity_filter: (id) => ({ to: 'commodities', ids: id.split(',').filter(Boolean) }),
  ds_requirement: () => ({ to: 'requirement' }),
  ds_feed_post_details: (postId) => ({ to: 'post', postId }),
}

/** Follows a link to the market, by the name and the id that it carries. */
export const marketLinkIntent = (screenName: string, id = '') => goToMarket(targets[screenName]?.(id))

/**
 * The form for a post of the trader's own; what he wants or offers follows from his role. Nothing until there is one:
 * so long no button leads to it.
 */
export const postRequirementIntent = undefined as (() => unknown) | undefined

/** Orders on a managed client's post, from the look at its present rate on. Nothing until that can be done. */
export const orderFromPostIntent = undefined as ((post: DSListItemModel) => unknown) | undefined

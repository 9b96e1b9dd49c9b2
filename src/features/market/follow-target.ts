import { effect, untracked } from '@preact/signals'
import { feedStore } from '../../backend/market/feed-store'
import { dsDetailScreenIntent, type MarketTarget, marketTarget } from '../../navigation/market-intents'
import type { AnyPage } from '../../navigation/page-stack'
import type { BarSearch } from '../../ui/pages/bar-search'
import { startPostFromFeed } from './feed-prompts'
import type { MarketFeedController } from './market-feed-controller'

/** The feed that leads on, with its search. */
interface Feed {
  page: AnyPage | undefined
  controller: MarketFeedController
  search: BarSearch
}

function goTo(target: MarketTarget, { controller, search }: Feed) {
  switch (target.to) {
    case 'feed':
    case 'commodities':
      // An open search would hide the filter with which he comes.
      search.cancelSearch()
      return target.to === 'feed' ? controller.applyFilter(target.filter) : controller.showCommodities(target.ids)
    case 'post':
      return dsDetailScreenIntent({ postId: target.postId })
    case 'requirement':
      return startPostFromFeed('ds_feed_list_floating')
  }
}

/**
 * Leads on from the feed to where a link or a new post sends the trader, once. While other pages lie above, that waits
 * for them, and a post for the units of its rate. Returns the way to stop.
 */
export const followMarketTarget = (feed: Feed) =>
  effect(() => {
    const target = marketTarget.value
    const isSetUp = feedStore.value.value !== undefined
    if (!target || !feed.page?.isInFront || !(isSetUp || target.to === 'feed' || target.to === 'commodities')) return
    marketTarget.value = undefined
    untracked(() => goTo(target, feed))
  })

import { effect, type ReadonlySignal, untracked } from '@preact/signals'
import { Component } from 'preact'
import { feedStore } from '../../backend/market/feed-store'
import { dsDetailScreenIntent, type MarketTarget, marketTarget } from '../../navigation/market-intents'
import { type AnyPage, SightContext } from '../../navigation/page-stack'
import { whenInFront } from '../../navigation/when-in-front'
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

/** A post waits for the units of its rate, unless they can't be had. */
const isSetUp = () => feedStore.value.value !== undefined || feedStore.failure.value !== undefined

/**
 * Leads on from the feed to where a link or a new post sends the trader: once, and only while he has the feed before
 * him.
 */
export class FollowTarget extends Component<Feed> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private stop = () => {}

  override componentDidMount() {
    const { page } = this.props
    this.stop = effect(() => {
      const target = marketTarget.value
      const isReady = target && (target.to === 'feed' || target.to === 'commodities' || isSetUp())
      if (!page || !isReady) return undefined
      return untracked(() => whenInFront(page, () => this.follow(target), this.context))
    })
  }

  override componentWillUnmount() {
    this.stop()
  }

  private follow(target: MarketTarget) {
    marketTarget.value = undefined
    goTo(target, this.props)
  }

  override render() {
    return null
  }
}

import { computed, effect, signal, untracked } from '@preact/signals'
import { getCommoditiesList } from '../../backend/commodity-cache'
import {
  type FeedFilter,
  getFeedKind,
  getFeedPage,
  getFeedQuery,
  getFilterCount,
  switches,
} from '../../backend/market/feed-filter'
import { feedStore } from '../../backend/market/feed-store'
import { PostSearch } from '../../backend/market/post-search'
import { uploadSeenPosts } from '../../backend/market/seen-post-log'
import { loadOwnProfile } from '../../backend/own-profile'
import type { CommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import { mapOutcome } from '../../core/outcome'

/** A link may bring anything. */
const readCommodities = (ids: readonly string[]): readonly CommodityPickerModel[] =>
  ids.filter(Number).map((id) => ({ id: Number(id), categoryMap: {}, commodityMap: {}, imageUrl: '' }))

/** The feed of the market: what the other side wants or offers, as the trader narrows and searches it. */
export class MarketFeedController {
  readonly kind = getFeedKind()
  readonly filter = signal<FeedFilter>({})
  readonly filterCount = computed(() => getFilterCount(this.kind, this.filter.value))
  /** Changes only when other posts are asked for, and not when more is known of the same filter. */
  readonly query = computed(() => JSON.stringify(getFeedQuery(this.filter.value)))
  readonly found = new PostSearch((which) => this.load(which), 'ds_feed_list')
  readonly posts = this.found.posts

  /** That of the beginning, which the trader hasn't chosen himself: until he does, it is what he deals in. */
  private preset?: FeedFilter

  /** The latest of all, for whoever finds nothing. */
  readonly otherPosts = new Loadable(async () => {
    const name = switches[this.kind]
    const page = await getFeedPage(this.kind, { [name]: this.filter.peek()[name] }, { page: 1 })
    return mapOutcome(page, ({ results }) => results)
  })

  constructor(private readonly commodityIds: readonly string[] = []) {
    // Were it taken only when the feed is asked for, "Remove Filters" would come under the thumb that taps "Filter".
    if (AppPreferences.dsFeedFilterAB && commodityIds.length === 0) this.takePreset()
  }

  /** At first he sees what he deals in, unless he comes for other commodities. */
  readonly start = async () => {
    if (this.commodityIds.length > 0) this.narrow(readCommodities(this.commodityIds))
    else if (AppPreferences.dsFeedFilterAB && this.filterCount.peek() === 0) {
      await loadOwnProfile()
      // A link may have led him elsewhere meanwhile.
      if (this.filterCount.peek() === 0) this.takePreset()
    }
    await this.refresh()
  }

  /** The ids are enough to ask with. What else the phone knows of the commodities follows from its database. */
  private narrow(commodities: readonly CommodityPickerModel[]) {
    const filter = { commodities }
    this.filter.value = filter
    void getCommoditiesList().then((all) => {
      if (this.filter.peek() !== filter) return
      this.filter.value = { commodities: commodities.map((one) => all.find(({ id }) => id === one.id) ?? one) }
    })
  }

  private takePreset() {
    this.preset = { commodities: UserProfileSingleton.getBusinessItems() }
    this.filter.value = this.preset
  }

  /** Whoever searches for something that he doesn't deal in finds it, unless he has narrowed the feed himself. */
  private async load(which: { page: number; searchValue: string }): ReturnType<typeof getFeedPage> {
    const isPreset = this.filter.peek() === this.preset
    if (isPreset && which.page === 1 && this.preset?.commodities !== UserProfileSingleton.getBusinessItems()) {
      const before = this.query.peek()
      this.takePreset()
      if (this.query.peek() !== before) {
        // Posts of other commodities are another list.
        void this.posts.reload()
        return { status: 'ended' }
      }
    }
    const filter = this.filter.peek()
    return getFeedPage(this.kind, which.searchValue && isPreset ? {} : filter, which)
  }

  /** Brings the feed up to date, with its counts. What is searched for and filtered stays. */
  readonly refresh = async () => {
    void uploadSeenPosts()
    await Promise.all([feedStore.insist(), this.posts.reload({ keepRows: true })])
  }

  /**
   * Call it at each visit, before the feed is in front: then its beginning comes first, and not where he read last. What
   * is on its way already is taken when it comes.
   */
  readonly refreshUnlessAsked = () => {
    void uploadSeenPosts()
    for (const source of [feedStore, this.posts]) {
      source.expire()
      source.keepCurrent()
    }
  }

  /** Whoever narrows the feed anew has searched enough. */
  readonly applyFilter = (filter: FeedFilter) => {
    this.filter.value = filter
    return this.beginAnew()
  }

  private beginAnew() {
    this.found.text.value = ''
    return this.posts.reload()
  }

  /** A link that names none leaves the feed as it is. */
  readonly showCommodities = async (ids: readonly string[]) => {
    const commodities = readCommodities(ids)
    if (commodities.length === 0) return
    this.narrow(commodities)
    await this.beginAnew()
  }

  /** Where nothing is found, other posts are looked for. Returns the way to stop. */
  readonly follow = () =>
    effect(() => {
      if (this.posts.state.value === 'empty') untracked(() => void this.otherPosts.reload())
    })
}

import { computed } from '@preact/signals'
import { type DSListItemModel, getPostKey, mergePosts } from '../../backend/market/ds-list-item-model'
import { getFeedKind } from '../../backend/market/feed-filter'
import { feedStore } from '../../backend/market/feed-store'
import { pageAfter } from '../../backend/records/pages'
import { getDemands, getPost, getSupplies } from '../../backend/rest-client/market'
import { Loadable } from '../../core/loading/loadable'
import { PagedList } from '../../core/loading/paged-list'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import type { PostDetailsProps } from '../../navigation/market-intents'

/** One post of another trader, and what else he wants or offers. */
export class PostDetailsController {
  readonly kind = getFeedKind()
  readonly post = new Loadable(() => this.load())
  readonly otherPosts = new PagedList((page, rowsBefore) => this.loadOthers(page, rowsBefore), {
    firstPage: 1,
    keyOf: getPostKey,
  })

  /** Some learn it from the list, others from the post's own answer. */
  readonly ownerId = computed(() => this.post.value.value?.owner?.userId)

  constructor(private readonly opener: PostDetailsProps) {
    this.post.value.value = opener.post
  }

  private async load(): Promise<Outcome<DSListItemModel>> {
    const { postId, post } = this.opener
    // The units of its rate and quantity appear as soon as they are known.
    if (feedStore.isMissing) void feedStore.insist()
    // A buyer who always buys something may stand in the feed without a post.
    if (post && !postId) return done(post)
    return mapOutcome(await getPost(postId), (answer) => mergePosts(post, answer))
  }

  private async loadOthers(page: number, rowsBefore: number) {
    const { commodityName, owner, isGlobal } = this.post.value.peek()!
    const which = { page, exclude: commodityName, user: owner?.userId ?? '' }
    const outcome = await (this.kind === 'DEMAND'
      ? getDemands({ ...which, guarantee: '0', global: isGlobal ? '1' : '0' })
      : getSupplies({ ...which, images: '0' }))
    return mapOutcome(outcome, pageAfter(rowsBefore))
  }
}

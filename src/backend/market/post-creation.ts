import type { WhenRead } from '../../core/loading/when-seen'
import { type Amount, toAmount } from '../../core/money'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { mapOutcome } from '../../core/outcome'
import { mayBe } from '../records/may-be'
import { findNewest, findRows, pageAfter } from '../records/pages'
import { type FeedPost, getMyPosts, publishDemand, publishSupply } from '../rest-client/market'
import type { DSListItemModel } from './ds-list-item-model'
import type { FeedKind } from './feed-filter'

/** A post that a trader wants to publish. */
export interface PostWish extends FeedPost {
  kind: FeedKind
  /** yyyy-MM-dd. The same on another day is another post. */
  day: string
}

/** All posts that the trader has sent, until he knows what became of them. */
const postWishes = new WishBook<PostWish>('post', { isNameless: true })

const isEqual = (one: Amount, other: Amount) => (toAmount(one) ?? toAmount(0))?.eq(toAmount(other) ?? 0) === true

/** A name that he has typed himself comes back as it is; that of any other commodity comes in the app's language. */
const isSameCommodity = (wish: PostWish, { commodityId, commodityName }: DSListItemModel) =>
  wish.commodity_id
    ? mayBe(commodityId, String(wish.commodity_id))
    : mayBe(commodityName.toLowerCase(), wish.commodity_name.toLowerCase())

/**
 * The place says nothing for certain: it comes in the language that the app has at the time. A post without a price or a
 * quantity says that he has named none.
 */
const looksLike = (wish: PostWish) => (post: DSListItemModel) =>
  isSameCommodity(wish, post) &&
  isEqual(wish.commodity_quantity_value, post.quantity) &&
  isEqual(wish.min_price, post.minPrice) &&
  isEqual(wish.max_price, post.maxPrice)

const loadPosts = async (page: number, rowsBefore: number) =>
  mapOutcome(await getMyPosts({ page }), pageAfter(rowsBefore))

const findEqualPosts = (wish: PostWish, known: readonly string[] = []) =>
  findRows(loadPosts, looksLike(wish), ({ postId }) => known.includes(postId))

/** Hand it to `whenSeen` with his own posts: one that he has published and reads there is settled. */
export const tellSeenPosts = (posts: readonly DSListItemModel[], whenRead?: WhenRead) =>
  postWishes.see((wish) => posts.filter(looksLike(wish)).map(({ postId }) => postId), whenRead)

export type PublishedPost = Pick<DSListItemModel, 'postId'>

/**
 * Publishes one post, once. Only stored photos have an address. `onSending` hears of each attempt; all attempts at one
 * post have the same key.
 */
export const createPostCreation = (getImageUrls: () => readonly string[], onSending?: (key: string) => void) =>
  new Creation<PostWish, PublishedPost>(
    {
      service: 'DS_FEED',
      create: async ({ kind, day: _, ...post }, key) => {
        onSending?.(key)
        const sending =
          kind === 'SUPPLY' ? publishSupply({ ...post, images: getImageUrls() }, key) : publishDemand(post, key)
        // The reply doesn't name it.
        return mapOutcome(await sending, () => ({ postId: '' }))
      },
      list: findEqualPosts,
      listNewest: () => findNewest(loadPosts),
      isPaged: true,
      idOf: ({ postId }) => postId,
      adds: 'post',
    },
    postWishes,
  )

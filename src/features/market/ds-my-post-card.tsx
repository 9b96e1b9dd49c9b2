/*
 * Draws posts in three plainer forms than the feed's card, put together from the same shared
 * facts. The trader's own post is an article that opens nothing, and its photos get no tap handler
 * either. The other two are a single button each, so nothing that can be tapped may be placed
 * inside them. The own post's commodity name is capitalised in a copy made for that one line,
 * which leaves the list's post unchanged. Kind shapes the ids in all three, but the layout only in
 * the own post.
 */
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import { capitalize } from '../../core/text-checks'
import { Pressable } from '../../ui/buttons/pressable'
import { PhotoCarousel } from './photo-carousel'
import { CommodityAndVariety, PostedOn, PostPicture, PostPlace, QuantityRow, RateRow } from './post-facts'

/**
 * What all three cards need. The two that can be tapped add `onTap` in their own signatures, so
 * the own post can't be given a handler by mistake.
 */
interface Props {
  post: DSListItemModel
  kind: FeedKind
}

/**
 * Shared by both layouts of the own post: below the photos for a supply, beside the picture for a
 * demand, where `flex-1` makes it fill the rest of the row. The line for the name is drawn even
 * when the post has no organisation.
 */
const Organisation = ({ post }: { post: DSListItemModel }) => (
  <span class="flex min-w-0 flex-1 flex-col gap-2">
    <span class="h4_20ptBold wrap-anywhere text-ink" data-testid="tv_organization">
      {post.organisation}
    </span>
    <PostPlace post={post} id="tv_location_value" />
  </span>
)

/** One of the trader's own posts, as others see it. */
export const DSMyPostCard = ({ post, kind }: Props) => (
  <article
    class="mb-2 flex flex-col gap-2 bg-white p-4"
    data-testid={`${kind === 'SUPPLY' ? 'cv_supply' : 'cv_demand'}  ${post.postId}`}
  >
    <span class="flex items-center justify-between gap-2">
      <PostedOn post={post} />
      {post.postNumber && (
        <span class="caption12ptMedium text-ink" data-testid="tv_ds_post_id">
          #{post.postNumber}
        </span>
      )}
    </span>
    {kind === 'SUPPLY' ? (
      <>
        {post.images.length > 0 && (
          <PhotoCarousel images={post.images} screen="ds_feed_my_posts" class="aspect-2/1 rounded-lg" />
        )}
        <Organisation post={post} />
      </>
    ) : (
      <span class="flex items-start gap-4">
        <PostPicture post={post} />
        <Organisation post={post} />
      </span>
    )}
    <span data-testid="tv_commodity_with_variety">
      <CommodityAndVariety post={{ ...post, commodityName: capitalize(post.commodityName) }} />
    </span>
    <RateRow post={post} kind={kind} />
    <QuantityRow post={post} />
  </article>
)

/** Another post of the same trader, below the one that is shown. */
export const OtherPostCard = ({ post, kind, onTap }: Props & { onTap: () => unknown }) => (
  <Pressable
    id={`${kind === 'SUPPLY' ? 'cv_supply' : 'cv_demand'}  ${post.postId}`}
    onTap={onTap}
    class="flex w-full flex-col gap-2 border-line border-b bg-white p-4 text-left"
  >
    <PostedOn post={post} />
    <span class="flex items-start gap-4">
      <PostPicture post={post} />
      <span class="flex min-w-0 flex-1 flex-col gap-2">
        <CommodityAndVariety post={post} />
        <PostPlace post={post} id="tv_location_value" />
      </span>
    </span>
    <RateRow post={post} kind={kind} />
    <QuantityRow post={post} />
  </Pressable>
)

/** Something else that a buyer always buys. */
export const OtherCommoditiesCard = ({ post, kind, onTap }: Props & { onTap: () => unknown }) => (
  <Pressable
    id={`${kind === 'SUPPLY' ? 'cv_supply_tap' : 'cv_demand_tap'}  ${post.postId}`}
    onTap={onTap}
    class="flex w-full items-center gap-4 bg-white px-4 py-3 text-left"
  >
    <PostPicture post={post} size={56} />
    <span class="subTitle1_16ptMedium wrap-anywhere text-ink" data-testid="tv_commodity">
      {post.commodityName}
    </span>
  </Pressable>
)

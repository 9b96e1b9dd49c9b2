/*
 * Small pieces that each show one fact of a post, or a few that belong together, for use on cards
 * and pages. The texts come from the post-wording functions, while the pieces add labels, icons
 * and test ids. Where there is no date, place, unit, price or rating, the piece for it draws
 * nothing, label included, so a caller can place it without asking first. None of them holds
 * state: a post that has changed is simply drawn again.
 */
import { MapPin, Star } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import {
  getPerUnit,
  getPostedDate,
  getPostPlace,
  getPrice,
  getQuantityText,
  getRateLabel,
} from '../../backend/market/post-wording'
import { toProperRating } from '../../core/ratings'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'

interface Props {
  post: DSListItemModel
}

/** Tells a post from those around it. */
export const namePost = ({ commodityName, organisation }: DSListItemModel) => `${commodityName}, ${organisation}`

/** What the post is about; the name stands beside it. */
export const PostPicture = ({ post, size = 96 }: Props & { size?: number }) => (
  <CommodityPicture id="iv_commodity" imageUrl={post.commodityImage} size={size} class="rounded-lg" />
)

/**
 * Five stars make one of them worth 20% of the row, which is the factor in RatingStars: a proper
 * rating of 3.5 uncovers 70% of the amber stars. Another number of stars needs another factor.
 */
const stars = [1, 2, 3, 4, 5]

/**
 * RatingStars lays two of these rows over each other, a pale one below and an amber one in a box
 * cut off at the rating's width. The stars must not shrink, or the amber ones would be squeezed
 * into the narrower box and no longer cover the pale ones. Their fill follows the text colour
 * given in the class.
 */
const StarRow = ({ class: look }: { class: string }) => (
  <span class={`flex gap-1.5 ${look}`}>
    {stars.map((star) => (
      <Star key={star} size={16} class="shrink-0 fill-current" />
    ))}
  </span>
)

/** How others have rated a trader; nothing until somebody has. */
export const RatingStars = ({ rating }: { rating: string }) =>
  Number(rating) > 0 && (
    <span class="body2_14ptRegular flex items-center gap-2 text-ink-soft" data-testid="view_ratings">
      <span class="relative shrink-0">
        <StarRow class="text-line-strong" />
        <span class="absolute inset-y-0 left-0 overflow-hidden" style={{ width: `${toProperRating(rating) * 20}%` }}>
          <StarRow class="text-amber-dark" />
        </span>
      </span>
      <b class="font-bold text-ink" data-testid="tv_rating_value">
        {rating.trim()}
      </b>
      <span data-testid="tv_rating">{getString('rating')}</span>
    </span>
  )

/**
 * The last point of the polygon, 12px in at half the height, cuts a notch into the left edge, and
 * the wider padding on that side keeps the star clear of it. The automatic margin pushes the
 * ribbon to the right as long as its parent is a flex row.
 */
export const GuaranteeRibbon = () => (
  <span
    class="subTitle2_14ptMedium ml-auto flex items-center gap-2 bg-blue-dark py-1.5 pr-4 pl-6 text-white [clip-path:polygon(0_0,100%_0,100%_100%,0_100%,12px_50%)]"
    data-testid="view_payment_guarantee_tag"
  >
    <Star size={14} class="shrink-0 fill-white" />
    {getString('paymentGuarantee').toUpperCase()}
  </span>
)

/** When the post was last changed. */
export const PostedOn = ({ post }: Props) => {
  const date = getPostedDate(post)
  return (
    date && (
      <span class="caption12ptRegular text-ink-soft">
        <span data-testid="tv_posted">{getString('posted')}: </span>
        <b class="font-bold" data-testid="tv_posted_date">
          {date}
        </b>
      </span>
    )
  )
}

/**
 * The id can be replaced, so that a page with more than one place can tell them apart.
 */
export const PostPlace = ({ post, id = 'tv_location', class: look = '' }: Props & { id?: string; class?: string }) => {
  const place = getPostPlace(post)
  return (
    place && (
      <TextWithIcon
        id={id}
        title={place}
        icon={<MapPin size={14} class="shrink-0" />}
        class={`caption12ptMedium gap-1.5 text-ink-soft ${look}`}
      />
    )
  )
}

/** "Onion (Nashik Red)" */
export const CommodityAndVariety = ({ post: { commodityName, variety } }: Props) => (
  <span class="subTitle1_16ptBold wrap-anywhere text-ink">
    <span data-testid="tv_commodity">{commodityName}</span>
    {variety && (
      <span class="text-berry" data-testid="tv_variety">
        {' '}
        ({variety})
      </span>
    )}
  </span>
)

/**
 * Adds the colon itself, so labels come without one. A value too long to stand beside its label
 * wraps to the next line.
 */
const FactRow = ({ label, labelId, children }: { label: string; labelId: string; children: ComponentChildren }) => (
  <span class="body2_14ptRegular flex flex-wrap items-baseline justify-between gap-x-3 text-ink-soft">
    <span data-testid={labelId}>{label}:</span>
    <span class="font-bold text-ink">{children}</span>
  </span>
)

/**
 * Keyed by the labels of getRateLabel. A new label needs its entry here: the cast in RateRow keeps
 * the compiler from asking for it, and the row would be drawn without its test id.
 */
const labelIds = { sellingRange: 'tv_selling_range', buyingRange: 'tv_buying_range', buyingRate: 'tv_buying_rate' }

/** "/Quintal", which follows a price. */
export const PerUnit = ({ post }: Props) => {
  // The units come with the feed's config, which may arrive after the post. Until then the price
  // stands without one.
  const unit = getPerUnit(post)
  return unit && <span data-testid="tv_range_rate_unit">{unit}</span>
}

/** At which price; nothing where none is named. */
export const RateRow = ({ post, kind }: Props & { kind: FeedKind }) => {
  // A minPrice of 0 means that no price is named. The comparison yields false, which draws
  // nothing, whereas `post.minPrice &&` would put a bare 0 on the page.
  const label = getRateLabel(kind, post)
  return (
    post.minPrice !== 0 && (
      <FactRow label={getString(label)} labelId={labelIds[label as keyof typeof labelIds]}>
        <span data-testid="tv_min_max_price">{getPrice(post)}</span>
        <PerUnit post={post} />
      </FactRow>
    )
  )
}

/** How much is traded in which time. */
export const QuantityRow = ({ post }: Props) =>
  post.quantity && (
    <FactRow
      label={getString(post.isManagedClient ? 'requiredQuantity' : 'tradeVolume')}
      labelId={post.isManagedClient ? 'tv_req_qty' : 'tv_trade_volume'}
    >
      <span data-testid="tv_qty_unit">{getQuantityText(post)}</span>
    </FactRow>
  )

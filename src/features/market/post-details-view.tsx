/*
 * Lays out the body of a post's page from the guarantee down to the order button. PostDetailsView
 * decides from the kind of feed and from the post's flags which parts appear, and hands the post
 * on to small components that hold no state. A part may lack its data at first, since the page can
 * be drawn from a listed post before the post's own answer has come. Calling and ordering are left
 * to callOwner and AddOrderButton, which both get the same screen name.
 */
import { Building2, Phone } from 'lucide-preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import { getPrice, getRateLabel } from '../../backend/market/post-wording'
import { getRatings } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { CommodityDetails } from '../../ui/cards/commodity-details'
import { Rating } from '../../ui/cards/rating'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { AddOrderButton, canBeOrdered } from './add-order-button'
import { callOwner, canBeCalled } from './call-owner'
import { GuaranteeRibbon, PerUnit, PostedOn, PostPicture, PostPlace, QuantityRow } from './post-facts'

interface Props {
  post: DSListItemModel
  /** The kind of feed that the trader sees. */
  kind: FeedKind
}

export const getPostScreen = ({ isGlobal }: DSListItemModel) => (isGlobal ? 'ds_feed_agent_screen' : 'ds_feed_post')

/** What is traded, and at which price. */
const CommodityAndRate = ({ post, kind }: Props) => (
  <div class="min-w-0 flex-1">
    <h2 class="h3_24ptBold wrap-anywhere text-ink" data-testid="tv_commodity">
      {post.commodityName}
    </h2>
    {post.variety && <p class="subTitle1_16ptMedium text-berry">{post.variety}</p>}
    {post.minPrice !== 0 && !post.isGlobal && (
      <p class="mt-2">
        <span class="caption12ptRegular block text-ink-soft">{getString(getRateLabel(kind, post)).toUpperCase()}</span>
        <span class="h4_20ptBold text-ink">
          <span data-testid="tv_min_max_price">{getPrice(post)}</span>
          <PerUnit post={post} />
        </span>
      </p>
    )}
  </div>
)

/**
 * The rating needs a known owner, and besides that either the role 'ca' or a global post. Where
 * the owner is still missing, the name stands alone, and the rating joins it once an owner has
 * been merged into the post.
 */
const Organisation = ({ post }: Pick<Props, 'post'>) =>
  post.organisation && (
    <div class="flex items-center justify-between gap-3">
      <TextWithIcon
        id="tv_organization"
        title={post.organisation}
        icon={<Building2 size={16} strokeWidth={1.5} class="shrink-0" />}
        class="subTitle1_16ptMedium gap-2 text-ink"
      />
      {post.owner && (getUserRoleEnum() === 'ca' || post.isGlobal) && (
        <Rating rating={getRatings(post.owner, getUserRoleEnum())} class="shrink-0" />
      )}
    </div>
  )

/**
 * A global post gets a picture with the name beside it, any other a single centred line. The
 * caller leaves the whole part out for a managed client.
 */
const ContactPerson = ({ post }: Pick<Props, 'post'>) =>
  post.isGlobal ? (
    <div class="flex items-center gap-3">
      <PersonPicture id="iv_user_profile" imageUrl={post.userProfileImage} size={48} />
      <p class="caption12ptRegular text-ink-soft">
        {getString('contactPerson')}
        <b class="subTitle1_16ptBold block text-ink">{post.contactName}</b>
      </p>
    </div>
  ) : (
    <p class="body2_14ptMedium text-center text-berry">
      {getString('contactPerson')}: {post.contactName}
    </p>
  )

/** All that a post says, with the ways to call its owner and to order. */
export const PostDetailsView = ({ post, kind }: Props) => {
  // Whoever sees supplies is a buyer. His page has the photos or the commodity in its header, so
  // the picture is left out here. For a demand that isn't global the header shows the owner
  // instead, and PostPicture below makes up for it.
  const isForBuyer = kind === 'SUPPLY'
  const screen = getPostScreen(post)
  // False in just one case, a global post in the demand feed: isForBuyer is false and so is
  // !isGlobal. A global supply still gets its row.
  const hasQuantity = isForBuyer || !post.isGlobal
  // The post's number needs a postId too, because a buyer can stand in the feed without a post.
  // The call button stays in its place when the owner can't be called, and is merely disabled. The
  // order button needs two things at once: a post that is global or allows orders, and the consent
  // of canBeOrdered.
  return (
    <article class="bg-white">
      {post.isGuaranteed && (
        <div class="flex pt-4">
          <GuaranteeRibbon />
        </div>
      )}
      {!post.isGlobal && (
        <div class="flex items-center justify-between gap-2 px-4 pt-4">
          <PostedOn post={post} />
          {post.postNumber && post.postId && (
            <span class="caption12ptMedium text-ink" data-testid="tv_ds_post_id">
              #{post.postNumber}
            </span>
          )}
        </div>
      )}
      <div class="flex flex-col gap-4 p-4">
        <div class="flex items-start gap-4">
          {!isForBuyer && !post.isGlobal && <PostPicture post={post} />}
          <CommodityAndRate post={post} kind={kind} />
        </div>
        {hasQuantity && <QuantityRow post={post} />}
        <Organisation post={post} />
        <PostPlace post={post} />
        {!post.isManagedClient && <ContactPerson post={post} />}
        <SecondaryButton
          id={`btn_call ${post.postId}`}
          title={getString('call')}
          icon={<Phone size={20} strokeWidth={1.5} />}
          iconSide="right"
          isEnabled={canBeCalled(post)}
          onTap={() => callOwner(post, screen)}
        />
        {post.isManagedClient && <CommodityDetails html={post.htmlData} class="pt-4" />}
        {(post.isGlobal || post.orderAllowed) && canBeOrdered(post) && <AddOrderButton post={post} screen={screen} />}
      </div>
    </article>
  )
}

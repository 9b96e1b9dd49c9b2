/*
 * Draws a post in a list as a card that can be tapped as a whole and still holds buttons of its
 * own. A button can't contain other buttons, so an empty one is stretched over the card and the
 * contents lie above it, letting taps through except where a part takes them back. The kind
 * chooses the layout: a supply leads with its photos, a demand with a small picture beside the
 * business. The post's flags then decide which facts are left out.
 */
import { Info, Phone } from 'lucide-preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { ManagedClientMark } from '../../ui/cards/party-picker-card'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { AddOrderPill, canBeOrdered } from './add-order-button'
import { canBeCalled } from './call-owner'
import { PhotoCarousel } from './photo-carousel'
import {
  CommodityAndVariety,
  GuaranteeRibbon,
  namePost,
  PostedOn,
  PostPicture,
  PostPlace,
  QuantityRow,
  RateRow,
  RatingStars,
} from './post-facts'

interface Props {
  post: DSListItemModel
  /** The kind of list in which it stands. */
  kind: FeedKind
  /** The list's name in the events. */
  screen: 'ds_feed_list' | 'ds_feed_contacted' | 'ds_feed_result'
  /**
   * Used twice by the card, for the stretched button and for the photos, because the carousel
   * takes taps itself and would otherwise keep them from opening the post.
   */
  onTap: () => unknown
  onCall: () => unknown
}

type PostProps = Pick<Props, 'post'>

/** Who buys or sells, how he is rated, and where. */
const Business = ({ post, kind }: Pick<Props, 'post' | 'kind'>) => (
  <span class="flex min-w-0 flex-1 flex-col gap-2">
    {post.organisation && (
      <span class="h4_20ptBold wrap-anywhere text-ink" data-testid="tv_organization">
        {post.organisation}
      </span>
    )}
    {kind === 'SUPPLY' && <RatingStars rating={post.laRating} />}
    <PostPlace post={post} />
    {kind === 'DEMAND' && post.isManagedClient && (
      <span data-testid="tv_manage_client">
        <ManagedClientMark />
      </span>
    )}
  </span>
)

/**
 * The kind is fixed because the card uses this for demands only. `Business` therefore draws no
 * stars here, and the card puts the buyer's own rating below instead.
 */
const CommodityAndBusiness = ({ post }: PostProps) => (
  <span class="flex items-start gap-4">
    <PostPicture post={post} />
    <Business post={post} kind="DEMAND" />
  </span>
)

/**
 * The kind of list also decides the role given to the picture: 'la' for a supply, 'ca' for a
 * demand. The card leaves this part out for a managed client, who is marked in `Business` instead
 * when the post is a demand.
 */
const ContactPerson = ({ post, kind }: Pick<Props, 'post' | 'kind'>) => (
  <span class="my-2 flex items-center gap-3">
    <PersonPicture
      id="iv_user_profile"
      imageUrl={post.userProfileImage}
      role={kind === 'SUPPLY' ? 'la' : 'ca'}
      size={48}
    />
    <span class="min-w-0 flex-1">
      <span class="caption12ptRegular block text-ink-soft" data-testid="tv_contact_person">
        {getString('contactPerson')}
      </span>
      <span class="subTitle1_16ptBold block wrap-anywhere text-ink" data-testid="tv_contact_person_value">
        {post.contactName}
      </span>
    </span>
  </span>
)

/**
 * The contents of the card ignore taps, so `*:pointer-events-auto` gives them back to the direct
 * children here; a button wrapped in a further element would need that wrapper to pass them on.
 * Calling is disabled when `canBeCalled` finds no number, while the order button is missing
 * altogether unless the post allows orders and `canBeOrdered` agrees. The spoken label names the
 * post, since a list repeats the same button on many cards.
 */
const Buttons = ({ post, screen, onCall }: Pick<Props, 'post' | 'screen' | 'onCall'>) => (
  <div class="relative flex gap-3 pt-2 pb-4 *:pointer-events-auto">
    <RoundButton
      id={`btn_call ${post.postId}`}
      size="medium"
      title={getString('call')}
      label={`${getString('call')}: ${namePost(post)}`}
      icon={<Phone size={20} strokeWidth={1.5} class="shrink-0" />}
      iconSide="right"
      isEnabled={canBeCalled(post)}
      onTap={onCall}
      class="min-w-0 flex-1 border border-green-dark bg-white text-green-dark shadow-none! disabled:opacity-50"
    />
    {post.orderAllowed && canBeOrdered(post) && <AddOrderPill post={post} screen={screen} />}
  </div>
)

/** A post of another trader in a list: what he wants or offers, the way to reach him and to order. */
export const DSFeedCard = ({ post, kind, screen, onTap, onCall }: Props) => {
  // Anything other than 'SUPPLY' is laid out as a demand. The ratings differ too: a supply shows
  // `laRating` inside `Business`, a demand `caRating` below it.
  const isSupply = kind === 'SUPPLY'
  // Begins the test id and the button's id, each followed by two spaces and the post's id: post 7
  // as a supply gives "cv_supply  7" and "cv_supply_tap  7".
  const name = isSupply ? 'cv_supply' : 'cv_demand'
  // The order of the two layers matters. Both are positioned, so the later one is painted on top;
  // with the stretched button last, it would cover the photos and the buttons and take their taps.
  // A supply without images gets no picture at all, and a global post shows neither its date nor
  // its rate and quantity, but a note about a regular buyer.
  return (
    <article class="relative mb-2 bg-white" data-testid={`${name}  ${post.postId}`}>
      <Pressable
        id={`${name}_tap  ${post.postId}`}
        label={namePost(post)}
        onTap={onTap}
        class="absolute! inset-0 size-full"
      >
        {null}
      </Pressable>
      <div class="pointer-events-none relative">
        <div class="flex min-h-4 items-center gap-2 pt-4 pb-3 pl-4">
          {!post.isGlobal && <PostedOn post={post} />}
          {post.isGuaranteed && <GuaranteeRibbon />}
        </div>
        <div class="flex flex-col gap-2 px-4">
          {isSupply && post.images.length > 0 && (
            <div class="pointer-events-auto">
              <PhotoCarousel images={post.images} screen={screen} onTap={onTap} class="aspect-2/1 rounded-lg" />
            </div>
          )}
          {isSupply ? <Business post={post} kind={kind} /> : <CommodityAndBusiness post={post} />}
          {!isSupply && <RatingStars rating={post.caRating} />}
          <CommodityAndVariety post={post} />
          {!post.isGlobal && <RateRow post={post} kind={kind} />}
          {!post.isGlobal && <QuantityRow post={post} />}
          {!post.isManagedClient && <ContactPerson post={post} kind={kind} />}
          {post.isGlobal && (
            <TextWithIcon
              id="tv_regular_buyer"
              title={getString('regular_buyer')}
              icon={<Info size={16} class="shrink-0" />}
              class="subTitle2_14ptMedium justify-center gap-2 text-blue-dark"
            />
          )}
          <Buttons post={post} screen={screen} onCall={onCall} />
        </div>
      </div>
    </article>
  )
}

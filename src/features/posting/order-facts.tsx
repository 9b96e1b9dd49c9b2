import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { getOrderPrice, getPerUnit } from '../../backend/market/post-wording'
import { getSides } from '../../backend/orders/order-sides'
import { getAddressInBrackets } from '../../backend/records/district'
import { getRatings } from '../../backend/records/user-agent-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getPartyRole } from '../../core/app-preferences'
import { getFormattedAmountWithRupeeSymbol, toAmount } from '../../core/money'
import { getString } from '../../texts/localization'
import { NewTag } from '../../ui/cards/option-card'
import { RatedPhoto } from '../../ui/cards/rating'
import { UserDetailCard } from '../../ui/cards/user-detail-card'
import { TimelineRoute } from '../../ui/lists/timeline-route'
import type { PostOrderController } from './post-order-controller'

interface Props {
  controller: PostOrderController
}

/** "Nashik (Maharashtra)" */
const getPlace = ({ district, state }: DSListItemModel) => (state ? `${district} (${state})` : district)

/** Whose post it is. */
export const PostOwnerCard = ({ controller: { post, role } }: Props) => {
  const { organisation, commodityName, userProfileImage, owner } = post.value
  return (
    <UserDetailCard
      name={organisation}
      location={getPlace(post.value)}
      commodities={commodityName}
      photo={
        <RatedPhoto
          imageUrl={userProfileImage}
          rating={owner ? getRatings(owner, role) : '--'}
          role={getPartyRole(role)}
        />
      }
    />
  )
}

/** "₹1,800/Quintal", at which he orders. */
export const OrderRate = ({ post }: { post: DSListItemModel }) => (
  <>
    <span data-testid="tv_min_price">{getOrderPrice(post)}</span>
    <span data-testid="tv_qty_unit">{getPerUnit(post)}</span>
  </>
)

/** How much is ordered, at which rate, and what that costs. */
export const OrderPrice = ({ controller: { post, total, weight, weightUnit, isRateNew } }: Props) => {
  return (
    <dl class="grid grid-cols-2 gap-4 p-4 text-ink tight:grid-cols-1">
      <div>
        <dt class="caption12ptRegular text-ink-soft" data-testid="tv_buying_rate">
          {getString('buyingRate')}
          {isRateNew.value && <NewTag />}
        </dt>
        <dd class="subTitle1_16ptMedium mt-1">
          <OrderRate post={post.value} />
        </dd>
      </div>
      <div class="not-tight:text-right">
        <dt class="caption12ptRegular text-ink-soft" data-testid="tv_total_weight">
          {getString('total_weight')}
        </dt>
        <dd class="subTitle1_16ptMedium mt-1">
          <span data-testid="tv_weight">{toAmount(weight.value)?.toFixed()} </span>
          <span data-testid="tv_unit">{feedStore.unitName(weightUnit.value)}</span>
        </dd>
      </div>
      <div class="col-span-full flex flex-wrap items-baseline justify-between gap-x-4 rounded bg-green-soft px-4 py-3">
        <dt class="subTitle1_16ptRegular" data-testid="tv_total_zorvi_amount">
          {getString('totalZorviAmount')}
        </dt>
        <dd class="h4_20ptBold text-green-dark" data-testid="tv_total_zorvi_amount_value">
          {getFormattedAmountWithRupeeSymbol(total.value)}
        </dd>
      </div>
    </dl>
  )
}

/** The goods go from the supplier to the buyer. */
export const OrderRoute = ({ controller: { post } }: Props) => {
  const home = UserProfileSingleton.userData.value?.district
  const { la: source, ca: destination } = getSides(home ? getAddressInBrackets(home) : '', getPlace(post.value))
  return (
    <div class="pb-4">
      <TimelineRoute source={{ text: source }} destination={{ text: destination }} />
    </div>
  )
}

import { CircleCheck, CircleX, ClipboardList, Clock, Wheat } from 'lucide-preact'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import { getCounterPartyUser } from '../../backend/orders/order-sides'
import { getDisplayAddress } from '../../backend/records/district'
import { getCommoditiesNames, getRatings } from '../../backend/records/user-agent-model'
import { AppPreferences, getPartyRole, getUserRoleEnum } from '../../core/app-preferences'
import { formattedDateFromDateTime, getDateFromString } from '../../core/dates'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { RatedPhoto } from '../../ui/cards/rating'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { UserDetailCard } from '../../ui/cards/user-detail-card'

/** "Order updated on 5 March 2024 at 3:07 PM" */
export const UpdatedOnStrip = ({ order }: { order: Order }) => {
  const moment = getDateFromString(order.orderCreationDate)
  return (
    moment && (
      <TextWithIcon
        id="order_updated_on"
        title={fill(
          getString('order_updated_on'),
          formattedDateFromDateTime(moment, 'd MMMM yyyy'),
          formattedDateFromDateTime(moment, 'h:mm\u00a0a'),
        )}
        icon={<ClipboardList size={16} strokeWidth={1.5} class="shrink-0" />}
        class="caption12ptMedium justify-center gap-2 bg-green-soft px-4 py-2 text-ink"
      />
    )
  )
}

/** Who is on the other side. A managed client is known by his business alone. */
export const CounterpartyCard = ({ order }: { order: Order }) => {
  const party = getCounterPartyUser(order)
  if (!party) return null
  const viewer = getUserRoleEnum()
  const isSoldToManaged = order.isMQOrder && viewer === 'la'
  const trade = getCommoditiesNames(party) || getOrderCommodityName(order)
  return (
    <div class="bg-white">
      <UserDetailCard
        photo={
          <RatedPhoto imageUrl={party.profileImage} rating={getRatings(party, viewer)} role={getPartyRole(viewer)} />
        }
        name={isSoldToManaged ? party.businessName : party.firstName}
        location={party.district ? getDisplayAddress(party.district) : ''}
        phone={AppPreferences.showMobileNoOrder ? party.username : undefined}
        businessName={isSoldToManaged ? trade : party.businessName}
        businessIcon={isSoldToManaged ? <Wheat size={12} class="shrink-0 text-berry" /> : undefined}
      />
    </div>
  )
}

const banners = {
  approved: { text: 'orderApproved', Icon: CircleCheck, colors: 'from-green to-green-dark' },
  rejected: { text: 'orderFailed', Icon: CircleX, colors: 'from-red to-red-dark' },
  cancelled: { text: 'label_cancelled', Icon: CircleX, colors: 'from-red to-red-dark' },
  pending: { text: 'orderPending', Icon: Clock, colors: 'from-amber to-amber-dark' },
} as const

/** What was decided about an order: by the operator's desk for a managed client, or by whoever has called it off. */
export const OrderStatusBanner = ({ order: { status, rejectReason } }: { order: Order }) => {
  const isDecided = status === 'approved' || status === 'rejected' || status === 'cancelled'
  const { text, Icon, colors } = banners[isDecided ? status : 'pending']
  const reason = status === 'rejected' && rejectReason
  return (
    <div
      class={`flex flex-col items-center justify-center bg-linear-to-b px-4 text-white ${colors} ${reason ? 'h-15' : 'h-9'}`}
      data-testid="order_status"
    >
      <TextWithIcon
        title={getString(text).toUpperCase()}
        icon={<Icon size={16} class="shrink-0" />}
        class="subTitle2_14ptBold gap-2"
      />
      {reason && <p class="caption12ptRegular max-w-full truncate">{reason}</p>}
    </div>
  )
}

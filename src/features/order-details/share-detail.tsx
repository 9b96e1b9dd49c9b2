import { Hash, Wheat } from 'lucide-preact'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import { isWithdrawn } from '../../backend/orders/order-standing'
import { getRatings, type UserAgentModel } from '../../backend/records/user-agent-model'
import { getPartyRole } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { DividerLine } from '../../ui/cards/divider'
import { ShareHead, ShareLink, ShareParty } from '../../ui/cards/share-card'
import { ShareFooter } from '../../ui/cards/share-footer'
import { TimelineFact } from '../../ui/lists/timeline-fact'
import { DateRow, RouteRows } from './order-commodity-section'
import { OrderStatusBanner } from './order-head'
import { TruckBookingsSection } from './truck-bookings-section'

const Party = ({ party, side }: { party: UserAgentModel | undefined; side: 'ca' | 'la' }) => (
  <ShareParty
    side={side}
    label={side === 'ca' ? 'labelUserTypeSelectionCA' : 'labelUserTypeSelectionLA'}
    name={party?.firstName ?? ''}
    businessName={party?.businessName}
    imageUrl={party?.profileImage}
    rating={party ? getRatings(party, getPartyRole(side)) : '--'}
  />
)

/** An order as a picture, for whoever isn't in the app. */
export const ShareDetail = ({ order }: { order: Order }) => {
  const truck = order.logisticBookings
  return (
    <article class="bg-white">
      <ShareHead title={getString('OrderDetailsReceipt')} />
      {isWithdrawn(order) && <OrderStatusBanner order={order} />}
      <div class="h-6" />
      <Party party={order.la} side="la" />
      <ShareLink text={getString('OrderAdded')} />
      <Party party={order.ca} side="ca" />
      {truck ? (
        <div class="mt-8 bg-ground py-px">
          <TruckBookingsSection orderNumber={order.orderNumber} truck={truck} isForShare />
        </div>
      ) : (
        <DividerLine class="mt-6 text-line" />
      )}
      <TimelineFact icon={Hash} label={getString('orderId')} text={`#${order.orderNumber}`} hasDottedLine />
      <TimelineFact icon={Wheat} label={getString('commodity')} text={getOrderCommodityName(order)} hasDottedLine />
      <DateRow order={order} />
      <RouteRows order={order} />
      <ShareFooter class="mt-6" />
    </article>
  )
}

import { Building2, Hash, Wheat } from 'lucide-preact'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import { isRejected } from '../../backend/orders/order-standing'
import { getRatings, type UserAgentModel } from '../../backend/records/user-agent-model'
import { getPartyRole } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { DividerLine } from '../../ui/cards/divider'
import { RatedPhoto } from '../../ui/cards/rating'
import { ShareFooter } from '../../ui/cards/share-footer'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { TimelineView } from '../../ui/lists/timeline-view'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'
import { DateRow, FactSign, RouteRows } from './order-commodity-section'
import { OrderStatusBanner } from './order-head'
import { TruckBookingsSection } from './truck-bookings-section'

const Party = ({ party, side }: { party: UserAgentModel | undefined; side: 'ca' | 'la' }) => (
  <div class="flex items-center gap-6 px-4">
    <RatedPhoto
      imageUrl={party?.profileImage}
      rating={party ? getRatings(party, getPartyRole(side)) : '--'}
      role={side}
    />
    <div class="flex min-w-0 flex-col gap-1 text-ink">
      <p class="caption12ptRegular text-ink-soft">
        {getString(side === 'ca' ? 'labelUserTypeSelectionCA' : 'labelUserTypeSelectionLA')}
      </p>
      <p class="subTitle1_16ptBold wrap-anywhere">{party?.firstName}</p>
      {party?.businessName && (
        <TextWithIcon title={party.businessName} icon={<Building2 size={16} class="shrink-0 text-ink-faint" />} />
      )}
    </div>
  </div>
)

const Connector = () => <span class="ml-16 block h-6 w-px bg-blue" />

/** An order as a picture, for whoever isn't in the app. */
export const ShareDetail = ({ order }: { order: Order }) => {
  const truck = order.logisticBookings
  return (
    <article class="bg-white">
      <header class="flex flex-col items-center gap-2 bg-green-dark px-4 pt-8 pb-5 text-white">
        <ZorviMark color="white" size={56} />
        <h1 class="h4_20ptMedium text-center">{getString('OrderDetailsReceipt')}</h1>
      </header>
      {isRejected(order) && <OrderStatusBanner order={order} />}
      <div class="h-6" />
      <Party party={order.la} side="la" />
      <Connector />
      <p class="caption12ptBold ml-8 w-fit rounded-full bg-linear-to-r from-blue to-blue-dark px-4 py-1.5 text-white">
        {getString('OrderAdded')}
      </p>
      <Connector />
      <Party party={order.ca} side="ca" />
      {truck ? (
        <div class="mt-8 bg-ground py-px">
          <TruckBookingsSection orderNumber={order.orderNumber} truck={truck} isForShare />
        </div>
      ) : (
        <DividerLine class="mt-6 text-line" />
      )}
      <TimelineView
        type="NONE"
        icon={<FactSign icon={Hash} />}
        header={getString('orderId')}
        text={`#${order.orderNumber}`}
        hasDottedLine
      />
      <TimelineView
        type="NONE"
        icon={<FactSign icon={Wheat} />}
        header={getString('commodity')}
        text={getOrderCommodityName(order)}
        hasDottedLine
      />
      <DateRow order={order} />
      <RouteRows order={order} />
      <ShareFooter class="mt-6" />
    </article>
  )
}

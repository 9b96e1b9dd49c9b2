import { CalendarDays, Clock, Truck } from 'lucide-preact'
import { getTimeSlotString } from '../../backend/orders/logistic-bookings'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import {
  getArrivalDispatchDateFormatted,
  getCreateOrderDisplayDateLabel,
  getDisplayDestinationLocation,
  getDisplaySourceLocation,
} from '../../backend/orders/order-sides'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { ddMMMyyyy, formattedDateFromDateTime, getDay } from '../../core/dates'
import { getFormattedAmountWithRupeeSymbol, toAmount, withDecimal } from '../../core/money'
import { getString } from '../../texts/localization'
import { DividerDottedLine } from '../../ui/cards/divider'
import { ServerHtml } from '../../ui/cards/server-html'
import { TimelineFact } from '../../ui/lists/timeline-fact'
import { TimelineRoute } from '../../ui/lists/timeline-route'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'

interface Props {
  order: Order
}

const CommodityRow = ({ order }: Props) => (
  <div class="flex gap-6 pr-4 pl-2">
    <CommodityPicture imageUrl={order.commodity?.url} size={64} isCircular />
    <div class="min-w-0 flex-1 pt-1">
      <p class="caption12ptRegular text-ink-soft">{getString('commodity')}</p>
      <p class="subTitle1_16ptMedium mt-1 truncate text-ink" data-testid="tv_commodity">
        {getOrderCommodityName(order)}
      </p>
      <p class="caption12ptMedium text-berry">{order.variety}</p>
      <DividerDottedLine kind="dashes" class="mt-5 text-ink-faint" />
    </div>
  </div>
)

/** Where the goods set out and where they arrive, with the truck's own addresses. */
export const RouteRows = ({ order }: Props) => (
  <div class="pt-4">
    <TimelineRoute
      source={{ text: getDisplaySourceLocation(order), subtitle: order.logisticBookings?.sourceAddress }}
      destination={{ text: getDisplayDestinationLocation(order), subtitle: order.logisticBookings?.destinationAddress }}
      hasDottedLine
    />
  </div>
)

/** By the arrival of the goods or by their dispatch, as whoever recorded the order has dated it. */
export const DateRow = ({ order }: Props) => (
  <TimelineFact
    icon={CalendarDays}
    label={getString(getCreateOrderDisplayDateLabel(order.creatorRole))}
    text={getArrivalDispatchDateFormatted(order)}
    hasDottedLine
  />
)

const TruckRows = ({ truck }: { truck: NonNullable<Order['logisticBookings']> }) => {
  const day = getDay(truck.dispatchDate)
  return (
    <>
      <TimelineFact
        icon={Clock}
        label={getString('date_time_truck_label')}
        text={`${day ? formattedDateFromDateTime(day, ddMMMyyyy) : ''} \u00a0 ${getTimeSlotString(truck)}`}
      />
      <TimelineFact
        icon={Truck}
        label={getString('truck_weight')}
        text={`${truck.weight ? withDecimal(truck.weight) : ''} ${truck.weightUnit}`}
      />
    </>
  )
}

/** What is traded, when, and which way it goes. */
export const CommoditySection = ({ order }: Props) => (
  <section class="bg-white py-4">
    <CommodityRow order={order} />
    {!order.isMQOrder && <DateRow order={order} />}
    <RouteRows order={order} />
    {order.logisticBookings && <TruckRows truck={order.logisticBookings} />}
  </section>
)

/** What the post said on which a managed client has ordered. */
export const CommodityDetailSection = ({ order: { commodityDetails } }: Props) =>
  commodityDetails ? (
    <section class="bg-white p-4">
      <p class="overLine10ptRegular mb-2 text-ink-soft">{getString('commodityDetails')}</p>
      <ServerHtml html={commodityDetails} mayQuoteTrader class="body2_14ptRegular text-ink" />
    </section>
  ) : null

const unitName = (id: string) =>
  UserConfigSingleton.userData.value?.quantityUnits.findLast((unit) => String(unit.id) === id.trim())?.value ?? ''

/** Price, weight and charges of a managed client's order, as far as they are known. */
export const CommodityRateSection = ({ order }: Props) => {
  const { buyingRate, buyingRateUnit, quantityUnit, miscellaneousCharges } = order
  const quantity = Number(order.quantity) || 0
  const hasCharges = order.status === 'approved' && toAmount(miscellaneousCharges)?.gt(0)
  if (!buyingRate && !quantity && !hasCharges) return null
  return (
    <dl class="grid grid-cols-[auto_auto] items-baseline justify-between gap-x-4 gap-y-4 bg-white p-4 text-ink [&>dd]:text-right">
      {buyingRate && (
        <>
          <dt class="h4_20ptBold">{getString('buyingRate')}:</dt>
          <dd class="h4_20ptRegular">
            <span class="text-berry">{getFormattedAmountWithRupeeSymbol(buyingRate)}</span>
            {buyingRateUnit && `/${unitName(buyingRateUnit)}`}
          </dd>
        </>
      )}
      {quantity !== 0 && (
        <>
          <dt class="subTitle1_16ptRegular text-ink-soft">{getString('total_weight')}:</dt>
          <dd class="subTitle1_16ptBold">
            {withDecimal(quantity)} {unitName(quantityUnit)}
          </dd>
        </>
      )}
      {hasCharges && (
        <>
          <dt class="subTitle1_16ptRegular text-ink-soft">{getString('labelMiscellaneousCharges')}</dt>
          <dd class="subTitle1_16ptBold">{getFormattedAmountWithRupeeSymbol(miscellaneousCharges)}</dd>
        </>
      )}
    </dl>
  )
}

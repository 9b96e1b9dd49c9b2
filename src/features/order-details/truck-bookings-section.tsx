import { ChevronDown } from 'lucide-preact'
import { Component } from 'preact'
import { getOrderNumber, type Order } from '../../backend/orders/order'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { ServerHtml } from '../../ui/cards/server-html'
import { TruckCard, TruckCardLine, TruckHelp } from '../../ui/cards/truck-card'

interface Props {
  orderNumber: number
  truck: NonNullable<Order['logisticBookings']>
  /** On a picture nothing can be unfolded. */
  isForShare?: boolean
}

/** How the truck stands that was booked for an order. */
export class TruckBookingsSection extends Component<Props, { isExpanded: boolean }> {
  override state = { isExpanded: this.props.isForShare === true }

  private readonly toggle = () => this.setState({ isExpanded: !this.state.isExpanded })

  private details() {
    const { truck, isForShare } = this.props
    const { isExpanded } = this.state
    return (
      <>
        <TruckCardLine />
        {isExpanded && <ServerHtml html={truck.htmlData} mayQuoteTrader class="body2_14ptRegular text-ink" />}
        {!isForShare && (
          <SecondaryButton
            id="truck_details"
            title={getString(isExpanded ? 'show_less' : 'show_more')}
            icon={<ChevronDown size={20} class={isExpanded ? 'rotate-180' : ''} />}
            iconSide="right"
            onTap={this.toggle}
            class="mt-3 border border-green-dark text-green-dark"
          />
        )}
      </>
    )
  }

  override render({ orderNumber, truck }: Props) {
    return (
      <TruckCard
        title={fill(getString('truck_booking_label'), getOrderNumber({ orderNumber }))}
        status={truck.status}
        note={fill(getString('booking_id'), truck.displayId)}
        help={<TruckHelp screen="order_detail" status={truck.status} />}
      >
        {truck.status === 'rejected' && truck.rejectionReason && (
          <>
            <TruckCardLine />
            <p class="subTitle2_14ptMedium text-ink">{truck.rejectionReason}</p>
          </>
        )}
        {truck.status === 'approved' && truck.htmlData && this.details()}
      </TruckCard>
    )
  }
}

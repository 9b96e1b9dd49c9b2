import { ChevronDown, Phone, Truck } from 'lucide-preact'
import { Component } from 'preact'
import type { Order } from '../../backend/orders/order'
import { getOrderStanding } from '../../backend/orders/order-standing'
import { sendGlobalEvent } from '../../platform/analytics'
import { fillTokens } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerDottedLine } from '../../ui/cards/divider'
import { ServerHtml } from '../../ui/cards/server-html'
import { StatusPill } from '../../ui/cards/status-pill'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { openPhoneDialog } from '../../ui/overlays/phone-dialog'

interface Props {
  orderNumber: number
  truck: NonNullable<Order['logisticBookings']>
  /** On a picture nothing can be unfolded. */
  isForShare?: boolean
}

const cancelled = { kind: 'bad', text: 'label_cancelled' } as const

const Dashes = () => <DividerDottedLine kind="dashes" class="my-3 text-ink-faint" />

/** How the truck stands that was booked for an order. */
export class TruckBookingsSection extends Component<Props, { isExpanded: boolean }> {
  override state = { isExpanded: this.props.isForShare === true }

  private readonly askForHelp = () => {
    const truckStatus = { truck_status: this.props.truck.status }
    sendGlobalEvent('app_help', 'CLICK', { screen: 'order_detail', ...truckStatus })
    openPhoneDialog('order_detail', truckStatus)
  }

  private readonly toggle = () => this.setState({ isExpanded: !this.state.isExpanded })

  private details() {
    const { truck, isForShare } = this.props
    const { isExpanded } = this.state
    return (
      <>
        <Dashes />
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
    const { kind, text } = getOrderStanding(truck.status) ?? cancelled
    return (
      <section class="m-4 overflow-hidden rounded-lg bg-white shadow-lg shadow-shadow" data-testid="truck_card">
        <TextWithIcon
          title={fillTokens(getString('truck_booking_label'), { '%1$s': `#${orderNumber}` })}
          icon={<Truck size={24} strokeWidth={1.5} class="shrink-0" />}
          class="subTitle1_16ptMedium min-h-13 gap-3 bg-blue px-4 py-2 text-white"
        />
        <div class="p-4">
          <p class="caption12ptRegular mb-1 text-ink-soft">{getString('status')}</p>
          <div class="flex items-center gap-2">
            <div class="flex min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1">
              <StatusPill kind={kind} text={getString(text)} />
              <p class="caption12ptRegular wrap-anywhere text-ink-soft">
                {fillTokens(getString('booking_id'), { '%1$s': truck.displayId })}
              </p>
            </div>
            <Pressable
              id="help"
              onTap={this.askForHelp}
              class="flex h-9 shrink-0 items-center rounded-full bg-white px-3 shadow-sm shadow-shadow"
            >
              <TextWithIcon
                title={getString('contactUs')}
                icon={<Phone size={16} class="shrink-0" />}
                class="subTitle2_14ptBold gap-1.5 text-green-dark"
              />
            </Pressable>
          </div>
          {truck.status === 'rejected' && truck.rejectionReason && (
            <>
              <Dashes />
              <p class="subTitle2_14ptMedium text-ink">{truck.rejectionReason}</p>
            </>
          )}
          {truck.status === 'approved' && truck.htmlData && this.details()}
        </div>
      </section>
    )
  }
}

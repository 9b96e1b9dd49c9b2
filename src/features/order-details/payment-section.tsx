import { Component, createRef } from 'preact'
import { isBalancePending, type Order } from '../../backend/orders/order'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getToldAmount } from '../../core/money'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { ReminderButton } from '../../ui/buttons/reminder-button'
import type { OrderDetailsController } from './order-details-controller'

interface Props {
  order: Order
  controller: OrderDetailsController
}

interface PaymentProps extends Props {
  /** A buyer pays, a supplier records what he got. */
  onPay: () => unknown
  /** Told whether any part of the buyer's button is in sight. */
  onSight: (isSeen: boolean) => unknown
}

export const ZorviAmountLabel = ({ amount, class: look = '' }: { amount: string; class?: string }) => (
  <div class={`flex items-baseline justify-between gap-4 bg-primary px-4 py-3.5 text-white ${look}`}>
    <span class="h4_20ptRegular min-w-0">{getString('orderItemAmountLabel')}</span>
    <span class="h4_20ptBold shrink-0" data-testid="tv_total_amount">
      {getToldAmount(amount)}
    </span>
  </div>
)

function remind({ order, controller }: Props) {
  sendGlobalEvent('app_payment_reminder', 'CLICK', { screen: 'order_detail', order_id: order.orderId })
  return controller.remind(order)
}

type ButtonProps = Pick<PaymentProps, 'onPay' | 'onSight'>

class MakePaymentButton extends Component<ButtonProps> {
  private readonly place = createRef<HTMLDivElement>()
  private readonly observer = new IntersectionObserver((entries) =>
    this.props.onSight(entries.at(-1)?.isIntersecting ?? false),
  )

  override componentDidMount() {
    this.observer.observe(this.place.current!)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
  }

  override render({ onPay }: ButtonProps) {
    return (
      <div ref={this.place}>
        <PrimaryButton id="make_payment" title={getString('makePayment')} onTap={onPay} />
      </div>
    )
  }
}

const PaymentActions = ({ order, controller, onPay, onSight }: PaymentProps) =>
  getUserRoleEnum() === 'ca' ? (
    <MakePaymentButton onPay={onPay} onSight={onSight} />
  ) : (
    <>
      <ReminderButton reminder={controller.reminder} onTap={() => remind({ order, controller })} />
      {!order.isMQOrder && (
        <SecondaryButton id="record_payment" title={getString('labelRecordPayment')} onTap={onPay} />
      )}
    </>
  )

/** What of an order is paid and what is due, and what the trader can do about it. */
export const PaymentSection = (props: PaymentProps) => {
  const { order } = props
  const { totalAmount, paidAmount, balanceAmount } = order
  return (
    <section>
      <ZorviAmountLabel amount={totalAmount} class="pb-21.5" />
      <div class="relative mx-4 -mt-18 rounded bg-white p-4 shadow-md shadow-shadow">
        <dl class="grid grid-flow-col grid-rows-[auto_auto] justify-between gap-x-4 gap-y-1 *:nth-[n+3]:text-right">
          <dt class="caption12ptRegular text-ink-soft">{getString('amount_paid')}</dt>
          <dd class="subTitle1_16ptBold text-ink" data-testid="tv_paid_amount">
            {getToldAmount(paidAmount)}
          </dd>
          <dt class="caption12ptRegular text-ink-soft">{getString('balance_pending')}</dt>
          <dd class="subTitle1_16ptBold text-ink" data-testid="tv_balance_amount">
            {getToldAmount(balanceAmount)}
          </dd>
        </dl>
        {isBalancePending(order) && (
          <div class="mt-7 flex flex-col gap-4">
            <PaymentActions {...props} />
          </div>
        )}
      </div>
    </section>
  )
}

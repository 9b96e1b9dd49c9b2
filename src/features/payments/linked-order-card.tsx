/*
 * Shows the order behind a payment: its total, the balance still due, a date and a button that
 * opens it. Without a related order it draws nothing, so a caller can place the card
 * unconditionally. The operator's config gives only the look of the button; the tap itself records
 * an event and then goes through openLinkedOrder.
 */
import { Eye } from 'lucide-preact'
import type { Order } from '../../backend/orders/order'
import { getOwnDate } from '../../backend/orders/order-sides'
import { orderClickEvent } from '../../backend/payments/payment-events'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { convertDate, ddMMMMyyyyNoHyphen } from '../../core/dates'
import { getToldAmount } from '../../core/money'
import { orderDetailsIntent } from '../../navigation/order-intents'
import { getString } from '../../texts/localization'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { DetailAction, DetailActions, SectionTitle } from './detail-actions'
import { Fact, Facts } from './facts'

/**
 * Takes the whole order but passes on just two fields: the id to find it by, and the number as an
 * extra.
 */
export const openLinkedOrder = ({ orderId, orderNumber }: Order) => orderDetailsIntent(orderId, { orderNumber })

/** The order for which a payment was made, and what of it is still due. */
export const LinkedOrderCard = ({ payment, config }: PaymentDetails) => {
  const order = payment.relatedOrder
  // Everything below reads the order without further checks, except its commodity, which may be
  // absent by itself.
  if (!order) return null
  // The date's label hangs on who created the order: 'la' gives the dispatch label, while 'ca' or
  // a missing role gives the arrival label. The date comes separately from getOwnDate, so a change
  // to one choice must be matched in the other.
  return (
    <section class="bg-white">
      <SectionTitle title="paymentDetailsTxtOrderDetails" />
      <div class="flex items-center gap-4 p-4">
        <CommodityPicture imageUrl={order.commodity?.url} size={48} />
        <div>
          <p class="caption12ptRegular text-ink-soft">{getString('paymentDetailsZorviAmount')}</p>
          <p class="h4_20ptBold text-ink" data-testid="tvTotalOrderAmount">
            {getToldAmount(order.totalAmount)}
          </p>
        </div>
      </div>
      <Facts>
        <Fact
          label="paymentDetailsOrderPendingAmount"
          value={getToldAmount(order.balanceAmount)}
          id="tvBalanceOrderAmount"
          class="text-red"
        />
        <Fact
          label={order.creatorRole === 'la' ? 'paymentDetailsOrderDispatchDate' : 'paymentDetailsOrderArrivalDate'}
          value={convertDate(getOwnDate(order), ddMMMMyyyyNoHyphen)}
          id="tvOrderDate"
        />
      </Facts>
      <div class="px-4">
        <DetailActions>
          <DetailAction
            id="btnViewOrderDetails"
            title="paymentDetailsViewOrderDetails"
            isUpperCase
            icon={Eye}
            iconUrl={config.orderBottomIcon}
            color={config.orderBottomIconTextColor}
            onTap={() => {
              // Recorded before the order opens, and with the payment rather than the order as its
              // subject.
              orderClickEvent(payment, 'payment_order')
              return openLinkedOrder(order)
            }}
          />
        </DetailActions>
      </div>
    </section>
  )
}

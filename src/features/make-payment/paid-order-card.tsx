import { getOrderCommodityName, getOrderNumber } from '../../backend/orders/order'
import { getOrderDate } from '../../backend/orders/order-sides'
import { getToldAmount } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import type { NewPayment } from './new-payment'

const pictureSize = 68

const OrderNewTag = () => (
  <span class="caption12ptBold rounded-full border-2 border-white bg-linear-to-b from-blue to-blue-dark px-2.5 py-0.5 text-white shadow-sm shadow-shadow">
    {getString('newOrder')}
  </span>
)

const Amount = ({ label, amount }: { label: TextKey; amount: number | undefined }) => (
  <div class="flex flex-wrap items-baseline justify-between gap-x-2">
    <dt class="caption12ptRegular text-ink-soft">{getString(label)}</dt>
    <dd class="subTitle2_14ptBold text-ink">{getToldAmount(amount)}</dd>
  </div>
)

/** He may have typed the amount yesterday. */
const Warning = ({ payment: { isSent, due, amount, getMistake } }: { payment: NewPayment }) => {
  const text = due === 0 ? getString('103_MP_CA_no_pending_payment') : getMistake(amount.value)
  return text && !isSent.value ? <p class="body2_14ptMedium text-red">{text}</p> : null
}

/** What of the order is paid and due, on the last step of its payment. */
export const OrderDues = ({ payment }: { payment: NewPayment }) => (
  <LoadStateView source={payment.latestOrder}>
    {() => (
      <div class="flex flex-col gap-1 px-4 pt-1 pb-2.5" data-testid="paid_order">
        <Warning payment={payment} />
        <dl>
          <Amount label="txt_amount_paid_till_now" amount={payment.paid} />
          <Amount label="balance_pending" amount={payment.toldDue} />
        </dl>
      </div>
    )}
  </LoadStateView>
)

interface Props {
  payment: NewPayment
  /** What of it is paid, or is still to be paid. */
  label: TextKey
  amount: number | undefined
}

/** For which order a payment is, and how it stands. */
export const PaidOrderCard = ({ payment, label, amount }: Props) => {
  const { order } = payment
  return (
    <LoadStateView source={payment.latestOrder}>
      {() => (
        <section class="rounded bg-green-soft p-3" data-testid="paid_order">
          <div class="flex flex-wrap items-center justify-between gap-2">
            <span class="subTitle2_14ptMedium flex items-center gap-2 text-ink">
              {getOrderNumber(order)}
              {order.isNew && <OrderNewTag />}
            </span>
            <span class="caption12ptRegular text-ink-soft">{getOrderDate(order)}</span>
          </div>
          <div class="mt-3 flex items-center gap-3">
            <CommodityPicture imageUrl={order.commodity?.url} size={pictureSize} fit="cover" class="rounded-lg" />
            <div class="min-w-0 flex-1">
              <p class="subTitle1_16ptMedium mb-1 wrap-anywhere text-ink">{getOrderCommodityName(order)}</p>
              <dl class="flex flex-col gap-1">
                <Amount label="totalZorviAmount" amount={payment.total} />
                <Amount label={label} amount={amount} />
              </dl>
              {payment.due === 0 && <Warning payment={payment} />}
            </div>
          </div>
        </section>
      )}
    </LoadStateView>
  )
}

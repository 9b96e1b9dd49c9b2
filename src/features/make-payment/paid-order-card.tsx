import { getOrderCommodityName, getOrderNumber } from '../../backend/orders/order'
import { getOrderDate } from '../../backend/orders/order-sides'
import { getToldAmount } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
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

interface Props {
  payment: NewPayment
  /** What of it is paid, or is still to be paid. */
  label: TextKey
  amount: number | undefined
}

/** For which order a payment is, and how it stands. */
export const PaidOrderCard = ({ payment: { order, total }, label, amount }: Props) => (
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
          <Amount label="totalZorviAmount" amount={total} />
          <Amount label={label} amount={amount} />
        </dl>
      </div>
    </div>
  </section>
)
